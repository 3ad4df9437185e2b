using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<GameEntryGiftsPopup, GameEntryGiftsPopupData> GameEntryGiftsPopup { get; } =
        new("Prefabs/Popups/GameEntryGiftsPopup/GameEntryGiftsPopup", roots.MenuWindows);

    public UIInfo<TimeProgressPupup> TimeProgressPupup { get; } = new("Prefabs/Popups/TimeProgressPupup", roots.MenuWindows);
}
