using System.Numerics;
using Game.Presets;
using Game.UI;
using Game.Worlds.Components;
using Platform;

namespace Game.Worlds;

/// <summary>An actor with health, and a bar over its head that shows it.</summary>
public abstract class LivingActor : Actor
{
    [Inject] readonly SessionHealthController sessionHealth = null!;
    [Inject] IHealthBar? healthBar = null;

    Signal<int>? onHealthChanged, onHealthDelta;
    Signal<int, int>? onTotalHealthChanged;

    /// <summary>0 names no bar.</summary>
    int lifeBarId;

    public int Health
    {
        get;
        set
        {
            if (field == value) return;
            var delta = value - field;
            field = value;
            onHealthDelta?.Fire(delta);
            onHealthChanged?.Fire(value);
        }
    }

    /// <summary>Signals also when it is set to what it was.</summary>
    public int TotalHealth
    {
        get;
        set
        {
            field = value;
            onTotalHealthChanged?.Fire(Health, value);
        }
    }

    /// <summary>The hero's health before all that she gains in a battle.</summary>
    public int TotalHealthBase { get; set; }

    public bool IsAlive => Health > 0;

    /// <summary>The new health less the old one.</summary>
    public ISignalSubsribe<int> OnHelthDeltaChange => onHealthDelta!;

    [field: Inject] protected World World { get; } = null!;
    [field: Inject] protected WorldTimeController Time { get; } = null!;
    [field: Inject] protected MiscWorldEffectsPreset MiscEffects { get; } = null!;
    [field: Inject] protected VFXPreset Effects { get; } = null!;
    [field: Inject] protected IInjector Injector { get; } = null!;
    [field: Inject] protected CheatSettingModel? Cheats { get; }

    protected sealed override void OnInitialized()
    {
        onHealthChanged = new Signal<int>(Lifetime);
        onHealthDelta = new Signal<int>(Lifetime);
        onTotalHealthChanged = new Signal<int, int>(Lifetime);
        OnLivingActorInitialized();
    }

    protected abstract void OnLivingActorInitialized();

    protected override void OnHealthChanged(int current, int total)
    {
        Health = Math.Max(current, 0);
        TotalHealth = total;
    }

    protected override void OnTakeExtraHealth(int count)
    {
        Health = Math.Min(TotalHealth, Health + count);
        BattleSounds.Play(AudioId.HpAdded);
    }

    protected override void OnShow() => healthBar?.SetVisible(lifeBarId, true);

    protected override void OnHide() => healthBar?.SetVisible(lifeBarId, false);

    protected override void OnDeath() => healthBar?.SetVisible(lifeBarId, false);

    /// <param name="followed">What the bar hangs over.</param>
    protected void CreateLifeBar(bool isPlayerLifeBar, Transform followed)
    {
        if (TotalHealth == 0 || healthBar is not { } bars) return;

        var baseHealth = isPlayerLifeBar ? sessionHealth.BaseHealth : 0;
        lifeBarId = bars.CreateLifeBar(Lifetime, baseHealth, TotalHealth, Health, followed, Roots.CurrentCamera, isPlayerLifeBar);
        if (lifeBarId < 0)
        {
            healthBar = null;
            return;
        }

        Lifetime.AddAction(() => bars.Destroy(lifeBarId));
        onHealthChanged!.Subscribe(Lifetime, health => bars.ChangeHealth(lifeBarId, health));
        onTotalHealthChanged!.Subscribe(Lifetime, (health, total) => bars.CustomHealthChange(lifeBarId, health, total));
    }

    /// <summary>Plays an effect that moves with the actor's view; none when there is no view or no such effect.</summary>
    protected LevelEffectComponent? ShowEffect(VisualEffects kind)
    {
        if (ActorComponent is not { } view || !Effects.TryGetObject(kind, out var template)) return null;
        var effect = Factory.Instantiate(template, view.Transform.Position with { Y = template.PositionY }, Quaternion.Identity, view.Transform);
        effect.Dispose(effect.Duration);
        return effect;
    }
}
