using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Views;
using Game.UI.Views.Overlay;

namespace Game.UI;

/// <summary>Every view that the game can show, with its template and its layer. To open one, take it from here.</summary>
public sealed class UIConfig(UIRoots roots)
{
    public IUIInfo<InputJoystickView> InputJoystickView { get; } = new UIInfo<InputJoystickView>("Prefabs/InputJoystickView", roots.Menu);

    public IUIInfo<MainMenu> MainMenu { get; } = new UIInfo<MainMenu>("Prefabs/Menu/MainMenu", roots.Menu);

    public IUIInfo<BlockerTouchOverlay, BlockerTouchOverlayData> BlockerTouch { get; } =
        new UIInfo<BlockerTouchOverlay, BlockerTouchOverlayData>("Prefabs/Overlay/BlockerTouch", roots.Overlay);

    public IUIInfo<ToastNotification, NotificationData> ToastNotification { get; } =
        new UIInfo<ToastNotification, NotificationData>("Prefabs/Overlay/ToastNotification", roots.Overlay);

    public IUIInfo<CheckServerConnection> CheckServerConnection { get; } =
        new UIInfo<CheckServerConnection>("Prefabs/Overlay/CheckServerConnection", roots.Overlay);
}
