namespace Game.UI.Views;

/// <summary>The gifts that wait. Some may be claimed in the popup before, so they are counted when that has closed.</summary>
public sealed class ShowRewards : LobbyStep
{
    [Inject] readonly GameEntryGiftsController gifts = null!;

    protected override void Show()
    {
        if (Queue.Last is not { Lifetime.IsTerminated: false } before)
        {
            ShowRewardsPopup();
            return;
        }

        before.Lifetime.AddAction(Queue.WhileInMenu(() =>
        {
            // A session's result closes the popup before too, and comes in place of all other steps.
            if (Queue.Last != null)
                ShowRewardsPopup();
        }));
    }

    void ShowRewardsPopup()
    {
        gifts.Refresh();
        if (gifts.ItemDatas.Count > 0)
            Queue.Last = Views.GameEntryGiftsPopup.Open(new GameEntryGiftsPopupData());
    }
}
