using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<LinkAccountActionPopup> LinkAccountActionPopup { get; } = new("Prefabs/Popups/LinkAccountActionPopup", roots.Popups);
    public UIInfo<LinkActionTypePopup, LinkActionTypePopupData> LinkActionTypePopup { get; } = new("Prefabs/Popups/LinkActionTypePopup", roots.Popups);
    public UIInfo<LinkAccountConflictPopup, LinkAccountConflictData> LinkAccountConflictPopup { get; } = new(
        "Prefabs/Popups/LinkAccountConflictPopUp", roots.Popups);
    public UIInfo<LinkAccountFoundPopup, LinkAccountFoundData> LinkAccountFoundPopup { get; } = new("Prefabs/Popups/LinkAccountFoundPopUp", roots.Popups);
    public UIInfo<OrvellIdRewardPopup> OrvellIdRewardPopup { get; } = new("Prefabs/Popups/OrvellIdRewardPopup", roots.Popups);
}
