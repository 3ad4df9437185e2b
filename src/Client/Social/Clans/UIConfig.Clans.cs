using Game.Social;
using Game.UI.Base.Other;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<ClanInviteWindow, ClanInviteWindowData> ClanInviteWindow { get; } = new("Prefabs/Windows/ClanInviteWindow", roots.MenuWindows);
    public UIInfo<ClanEditPopup, ClanEditData> ClanEditPopup { get; } = new("Prefabs/Windows/ClanEditWindow", roots.MenuWindows);
    public UIInfo<ConstructorFlagWindow, ConstructorFlagWindowData> ConstructorFlagWindow { get; } = new(
        "Prefabs/Windows/ConstructorFlagWindow", roots.MenuWindows);
    public UIInfo<ReplicaGameModeWindow, ReplicaGameModeData> ReplicaGameModeWindow { get; } = new("Prefabs/Windows/ReplicaGameModeWindow", roots.MenuWindows);
    public UIInfo<RegionChangePopUp, RegionChangeData> RegionChangePopUp { get; } = new("Prefabs/Popups/RegionChangePopUp", roots.Popups);
    public UIInfo<ClanMemberActionPopup, ClanMemberActionPopupData> ClanMemberActionPopup { get; } = new("Prefabs/Popups/ClanMemberActionPopup", roots.Popups);
}
