using System.Runtime.CompilerServices;
using Game.Analytics;
using Platform;

namespace Game.UI.Views;

/// <summary>Something on the top bar or the play page that its host injects and starts.</summary>
public interface IHudComponent
{
    /// <summary>Follows its feature for the lifetime, and shows how that stands now.</summary>
    void Initialize(Lifetime lifetime);

    void UpdateView();
}

/// <summary>The way into a feature: it watches the feature's controller, shows its badge or timer, and opens its window.</summary>
public abstract class HudButton : APropertyBindableBehaviour, IHudComponent
{
    const float Width = 124, Height = 140;

    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    /// <summary>A button that is not shown goes on watching, and comes back by itself.</summary>
    protected virtual bool IsShown => true;

    public static List<IHudComponent> AllBelow(Component host)
    {
        List<IHudComponent> all = [];
        host.Object.GetAll(all, Find.Children | Find.Inactive);
        return all;
    }

    public void Initialize(Lifetime lifetime)
    {
        Watch(lifetime);
        UpdateView();
    }

    public void UpdateView()
    {
        Object.Active = IsShown;
        MakeBindReadyAndRebindAll();
    }

    public abstract void OnButtonClick();

    /// <summary>Subscribes <see cref="UpdateView"/> to the feature's signals.</summary>
    protected virtual void Watch(Lifetime lifetime) { }

    protected void Report(AnalyticsButtonKind button) => analytics.SendUiButtonStatusEvent(button, "");

    /// <summary>Makes the root a tile with a picture and a name, and returns the tile for a badge.</summary>
    protected UiRect AddTile(UiRect root, string icon, Func<string?> name, [CallerArgumentExpression(nameof(name))] string code = "")
    {
        root.DefaultSize(Width, Height).OnTap(OnButtonClick);
        var tile = root.AddPicture("panel/tile").Place(0, 0, Width, Width).Rect;
        tile.AddIcon(icon, Width / 2, 54, 104);
        root.AddText(name, Theme.Label, code: code).Place(-22, 92, Width + 44, 50);
        return tile;
    }
}
