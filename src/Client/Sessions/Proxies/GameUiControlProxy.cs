using Game.UI;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;

namespace Game.Sessions;

/// <summary>What a battle knows of the interface, which starts later and whose windows come and go.</summary>
public interface IUiControl
{
    ISignalSubsribe OnOpenWindow { get; }
    ISignalSubsribe OnCloseWindow { get; }

    /// <summary>Fires with whether any window is open.</summary>
    ISignalSubsribe<bool> OnActiveWindowsChanged { get; }

    /// <summary>Fires when it is time to choose the ability of this level.</summary>
    ISignalSubsribe<int> OnLevelUp { get; }

    /// <summary>Fires a second before <see cref="OnLevelUp"/>.</summary>
    ISignalSubsribe<int> OnPlayerLevelUpAnimation { get; }

    bool HasOpenWindows { get; }

    /// <summary>Fired by the battle: true holds back the effects of its display, false lets them run.</summary>
    Signal<bool> OnBlockHudEffects { get; }

    bool HasOpenFullScreenWindows { get; }

    void TriggerPlayerLevelUpAnimation(int level);
    void TriggerLevelUp(int level);
}

public sealed class GameUiControlProxy : Controller, IUiControl
{
    [Inject] readonly UIContext uiContext = null!;

    UIOpenWindowsHandler? windows;
    Signal onOpenWindow = null!, onCloseWindow = null!;
    Signal<bool> onActiveWindowsChanged = null!;
    Signal<int> onLevelUp = null!, onPlayerLevelUpAnimation = null!;

    public ISignalSubsribe OnOpenWindow => onOpenWindow;
    public ISignalSubsribe OnCloseWindow => onCloseWindow;
    public ISignalSubsribe<bool> OnActiveWindowsChanged => onActiveWindowsChanged;
    public ISignalSubsribe<int> OnLevelUp => onLevelUp;
    public ISignalSubsribe<int> OnPlayerLevelUpAnimation => onPlayerLevelUpAnimation;
    public Signal<bool> OnBlockHudEffects { get; private set; } = null!;

    public bool HasOpenWindows => windows is { HasOpenWindows: true };
    public bool HasOpenFullScreenWindows => windows?.HasOpenWindowsOfWindowType(WindowType.FullScreen) == true;

    public void TriggerPlayerLevelUpAnimation(int level) => onPlayerLevelUpAnimation.Fire(level);

    public void TriggerLevelUp(int level) => onLevelUp.Fire(level);

    protected override void OnPreinitialize()
    {
        onOpenWindow = new(Lifetime);
        onCloseWindow = new(Lifetime);
        onActiveWindowsChanged = new(Lifetime);
        onLevelUp = new(Lifetime);
        onPlayerLevelUpAnimation = new(Lifetime);
        OnBlockHudEffects = new(Lifetime);
    }

    protected override void OnInitialize() => uiContext.ExecuteOnReady(Lifetime, () =>
    {
        windows = uiContext.Resolve<UIOpenWindowsHandler>()!;
        windows.OnOpen.Subscribe(Lifetime, onOpenWindow.Fire);
        windows.OnClose.Subscribe(Lifetime, onCloseWindow.Fire);
        windows.OnActiveWindowsChanged.Subscribe(Lifetime, change => onActiveWindowsChanged.Fire(change.hasOpenWindows));
    });
}
