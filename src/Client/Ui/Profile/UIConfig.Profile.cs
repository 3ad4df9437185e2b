using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<UserProfileWindow> UserProfileWindow { get; } = new("Prefabs/Windows/ProfileAvatarsWindow/ProfileAvatarsWindow", roots.MenuWindows);
    public UIInfo<ProfileWindow, ProfileWindowData> ProfileWindow { get; } = new("Prefabs/Windows/ProfileWindow", roots.Popups);
    public UIInfo<ProfileStatisticWindow, ProfileStatisticWindowData> ProfileStatisticWindow { get; } = new(
        "Prefabs/Windows/ProfileStatsWindow", roots.MenuWindows);
    public UIInfo<ChangeNamePopup, ChangeNameData> ChangeNamePopup { get; } = new("Prefabs/Popups/ChangeNamePopup", roots.Popups);
}
