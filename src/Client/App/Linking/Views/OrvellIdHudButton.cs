using Game.Analytics;
using Game.Social;
using Platform;

namespace Game.UI.Views;

/// <summary>Leads to the gift for linking the maker's account, until that has been taken.</summary>
public sealed class OrvellIdHudButton : HudButton
{
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly MailController mail = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool ShowNotification => OrvellIdRewardPopup.UnclaimedReward(mail) != null;
    public bool ShowOrvellIdRegistration => !authorization.OrvellIdLinkRewardSent.Current || ShowNotification;

    protected override bool IsShown => ShowOrvellIdRegistration;

    public override void OnButtonClick()
    {
        uiConfig.OrvellIdRewardPopup.OpenOnce();
        Report(AnalyticsButtonKind.OrvellBtn);
    }

    protected override void Watch(Lifetime lifetime)
    {
        authorization.OrvellIdLinkRewardSent.SubscribeOnChange(lifetime, _ => UpdateView());
        mail.OnMailChange.Subscribe(lifetime, UpdateView);
    }

    protected override void Build(UiRect root) => AddTile(root, "link/Orvell", () => ScriptLocalization.Hud_Account).WithBadge(() => ShowNotification);
}
