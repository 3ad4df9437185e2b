using Game.UI.Base.Components;
using Platform;

namespace Game.UI;

/// <summary>For a window that carries its own copy of the top bar: opens it for exactly as long as the window is shown.</summary>
public sealed class UIWindowHudLinkerComponent : Component
{
    public UIView? MenuHud { get; init; }

    public void Init(Lifetime.Definition view, Lifetime.Definition history, IInjector injector)
    {
        if (MenuHud.Live() is not { } hud)
            return;

        injector.Inject(hud);
        hud.OpenInternal(view, history, null);
    }
}
