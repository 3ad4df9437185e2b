using System.Reflection;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Views;
using Game.UI.Views.Overlay;

namespace Game.UI;

/// <summary>Every view that the game can show, with its template and its layer. To open one, take it from here.</summary>
public sealed class UIConfig(UIRoots roots)
{
    public IUIInfo<InfoPopup, InfoPopupData> InfoPopup { get; } =
        new UIInfo<InfoPopup, InfoPopupData>(Views.InfoPopup.Path, roots.Popups);

    public IUIInfo<InputJoystickView> InputJoystickView { get; } =
        new UIInfo<InputJoystickView>(Views.InputJoystickView.Path, roots.Menu);

    public IUIInfo<MainMenu> MainMenu { get; } =
        new UIInfo<MainMenu>(Views.MainMenu.Path, roots.Menu);

    public IUIInfo<BlockerTouchOverlay, BlockerTouchOverlayData> BlockerTouch { get; } =
        new UIInfo<BlockerTouchOverlay, BlockerTouchOverlayData>(BlockerTouchOverlay.Path, roots.Overlay);

    public IUIInfo<ToastNotification, NotificationData> ToastNotification { get; } =
        new UIInfo<ToastNotification, NotificationData>(Views.Overlay.ToastNotification.Path, roots.Overlay);

    public IUIInfo<CheckServerConnection> CheckServerConnection { get; } =
        new UIInfo<CheckServerConnection>(Views.Overlay.CheckServerConnection.Path, roots.Overlay);

    /// <summary>All of the above.</summary>
    internal IEnumerable<UIInfo> Entries() =>
        typeof(UIConfig).GetProperties(BindingFlags.Instance | BindingFlags.Public).Select(property => (UIInfo)property.GetValue(this)!);
}
