using Game.Presets;
using Game.UI.Base.Components;
using Game.UI.Components;
using Platform;

namespace Game.UI;

/// <summary>Keeps the life bars of a battle on the lowest layer of the interface. A bar lives until it is destroyed by its id.</summary>
public sealed class GameUIHealthBarProxy : Controller, IHealthBar
{
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly MiscWorldEffectsPreset miscWorldEffectsPreset = null!;

    readonly Dictionary<int, HealthComponent> allHealthBars = [];
    readonly List<Transform> threats = [];
    int lastId;

    public void ChangeHealth(int id, int count) => Find(id)?.ChangeHealth(count);
    public void CustomHealthChange(int id, int current, int total) => Find(id)?.OnCustomHealthChanged(current, total);
    public void SetVisible(int id, bool show) => Find(id)?.Object.Active = show;

    public void KeepUncovered(Lifetime lifetime, Transform threat)
    {
        threats.Add(threat);
        lifetime.AddAction(() => threats.Remove(threat));
    }

    public void Destroy(int id)
    {
        Find(id)?.Destroy();
        allHealthBars.Remove(id);
    }

    public int CreateLifeBar(Lifetime lifetime, int totalBase, int totalCurrent, int current, Transform target, Camera worldCamera, bool showLines)
    {
        if (totalCurrent < 1 || current < 1 || !miscWorldEffectsPreset.TryGetObject(MiscWorldEffectKind.ActorLifeBar, out var template))
            return -1;

        // Below all that shows over a battle; the hero's, which comes first, stays above the others.
        var bar = (HealthComponent)Scene.Create(template, uiRoots.Menu);
        bar.Transform.Index = 0;
        bar.Init(lifetime, target, worldCamera, totalCurrent, current, showLines);
        if (showLines)
            bar.Threats = threats;
        allHealthBars[++lastId] = bar;
        return lastId;
    }

    HealthComponent? Find(int id) => allHealthBars.GetValueOrDefault(id).Live();
}
