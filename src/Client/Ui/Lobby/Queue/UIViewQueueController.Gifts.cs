using Game.Social;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed partial class UIViewQueueController
{
    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly GameEntryGiftsController gifts = null!;

    void ShowInfoMails(Action onReady)
    {
        var show = WhileInMenu(() => Now(ShowNews)(onReady));
        mailbox.CheckMails().Subscribe(_ => show());
    }

    void ShowNews()
    {
        var unread = mailbox.Mails.FindAll(mail => mail.MailDto is { Type: MailType.Information, Read: false });
        if (unread.Count > 0) Insert(uiConfig.NewsPopup, new NewsPopupData { Mails = unread });
    }

    /// <summary>Gifts may be claimed in the popup before, so they are counted when that has closed.</summary>
    void ShowRewards()
    {
        if (historyItem is not { Lifetime.IsTerminated: false })
        {
            ShowRewardsPopup();
            return;
        }

        historyItem.Lifetime.AddAction(WhileInMenu(() =>
        {
            // The popup before also ends when the queue is cleared.
            if (historyItem != null) ShowRewardsPopup();
        }));
    }

    void ShowRewardsPopup()
    {
        gifts.Refresh();
        if (gifts.ItemDatas.Count > 0) historyItem = uiConfig.GameEntryGiftsPopup.Open(new GameEntryGiftsPopupData());
    }
}
