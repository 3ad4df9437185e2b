using Game.UI;
using Game.UI.Views;

namespace Game.Shop;

/// <summary>Shows late goods in the menu, also while the other popups wait. Those that come while the player fights are shown in the next menu.</summary>
public sealed class LateGoodsAnnouncer : Controller
{
    [Inject] readonly LateGoodsController lateGoods = null!;
    [Inject] readonly UIViewQueueController lobbyQueue = null!;
    [Inject] readonly UIConfig views = null!;

    protected override void OnInitialize()
    {
        lateGoods.OnArrived.Subscribe(Lifetime, () => lobbyQueue.RunOnceInMenu(Show));
        lobbyQueue.RunOnceInMenu(Show);
    }

    void Show()
    {
        while (lateGoods.Take(out var goods))
            views.LateGoodsPopup.Open(new LateGoodsPopupData(goods));
    }
}
