using Game.Analytics;
using Game.Social;
using Platform;

namespace Game.UI.Views;

public sealed class MailHudButton : HudButton
{
    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly SocialButtonBubbleModel bubble = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool ShowMailsNotification => mailbox.HaveNewMail || bubble.ShouldShow && SettingsHelper.HasSocialLinks;
    public string NewMailsCount => mailbox.UnreadMailsCount > 0 ? $"{mailbox.UnreadMailsCount}" : "!";

    public override void OnButtonClick()
    {
        uiConfig.MailWindow.Open(new MailWindowData(mailbox.Mails));
        Report(AnalyticsButtonKind.InboxMail);
    }

    protected override void Watch(Lifetime lifetime)
    {
        mailbox.OnMailChange.Subscribe(lifetime, UpdateView);
        bubble.SubscribeOnViewed(lifetime, UpdateView);
    }

    protected override void Build(UiRect root) =>
        AddTile(root, "menu/mail", () => ScriptLocalization.Hud_Mail).WithBadge(() => ShowMailsNotification ? NewMailsCount : null, EButtonColor.Red);
}
