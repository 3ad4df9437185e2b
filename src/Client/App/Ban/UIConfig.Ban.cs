using Game.UI.Base.Other;
using Game.UI.Views;

namespace Game.UI;

public sealed partial class UIConfig
{
    public UIInfo<BanPermanentPopup> BanPermanentPopup { get; } = new("Prefabs/Popups/BanPermanentPopup", roots.Popups);
}
