using Game.Social;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class ShowInfoMails : LobbyStep
{
    [Inject] readonly MailController mailbox = null!;

    public override void Run(Action onReady)
    {
        var show = Queue.WhileInMenu(() => base.Run(onReady));
        mailbox.CheckMails().Subscribe(_ => show());
    }

    protected override void Show()
    {
        var unread = mailbox.Mails.FindAll(mail => mail.MailDto is { Type: MailType.Information, Read: false });
        if (unread.Count > 0)
            Queue.Insert(Views.NewsPopup, new NewsPopupData { Mails = unread });
    }
}
