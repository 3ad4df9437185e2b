using System.Reflection;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Views;
using Game.UI.Views.Overlay;

namespace Game.UI;

/// <summary>
/// Every view that the game can show, with the name of its template and its layer. To open one, take it from here. Each feature
/// lists its views in a part of this class in its own folder; nothing else needs to know of them.
/// </summary>
public sealed partial class UIConfig(UIRoots roots)
{
    public UIInfo<InfoPopup, InfoPopupData> InfoPopup { get; } = new("Prefabs/Popups/InfoPopup", roots.Popups);
    public UIInfo<BubbleHintPopUp, BubbleHintPopUpData> BubbleHintPopUp { get; } = new("Prefabs/Popups/BubbleHintPopUp", roots.Popups);
    public UIInfo<RateUsStarsPopup, RateUsStarsPopupData> RateUsStarsPopup { get; } = new("Prefabs/Popups/RateUsPopups/RateUsStarsPopup", roots.Popups);
    public UIInfo<MaintenancePreparePopup> MaintenancePreparePopup { get; } = new("Prefabs/Popups/MaintenancePreparePopup", roots.Popups);
    public UIInfo<InputJoystickView> InputJoystickView { get; } = new("Prefabs/InputJoystickView", roots.Menu);
    public UIInfo<BlockerTouchOverlay, BlockerTouchOverlayData> BlockerTouch { get; } = new("Prefabs/Overlay/BlockerTouch", roots.Overlay);
    public UIInfo<ToastNotification, NotificationData> ToastNotification { get; } = new("Prefabs/Overlay/ToastNotification", roots.Overlay);
    public UIInfo<CheckServerConnection> CheckServerConnection { get; } = new("Prefabs/Overlay/CheckServerConnection", roots.Overlay);

    internal IEnumerable<UIInfo> Entries() =>
        typeof(UIConfig).GetProperties(BindingFlags.Instance | BindingFlags.Public).Select(property => (UIInfo)property.GetValue(this)!);
}
