using Game.Analytics;
using Game.Social;
using Game.UI.Base.Components;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>Offers a gift for linking the maker's account, and hands it over once its mail has come.</summary>
public sealed class OrvellIdRewardPopup : UIView
{
    [Inject] readonly SocialController social = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly MailController mail = null!;

    public string Description => RewardMail != null ? ScriptLocalization.OV_Linked_Desc : ScriptLocalization.OV_Reward_Desc;
    public bool IsLinked => authorization.OrvellIdLinkRewardSent.Current || RewardMail != null;
    public List<LootDescriptor>? LootCollection => settingsCache.GetLootWithCoefficientByBundle(settings.Constants.OrvellIdLinkRewardBundleId);

    MailDto? RewardMail => UnclaimedReward(mail);

    public static MailDto? UnclaimedReward(MailController mail) =>
        mail.Mails.Find(held => held.MailDto is { Type: MailType.OrvellLinkReward, Claimed: false })?.MailDto;

    public override void UpdateView() => RebindAll();

    public void Link()
    {
        social.ProceedOrvellIdConnect();
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.SocialLinkBtn, "LinkOV");
    }

    public void ClaimReward()
    {
        if (RewardMail is not { } reward || !HasContent)
            return;

        mail.ClaimMailReward(reward.Id);
        CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.OV_Title, emblem: "link/Orvell", banner: EButtonColor.Violet).Body;
        body.AddGifts(this, () => LootCollection);
        body.AddPaper(() => Description);
        var buttons = body.AddButtonRow();
        buttons.AddButton(EButtonColor.Green, () => ScriptLocalization.service_link, Link).ShowIf(() => !IsLinked);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Claim, ClaimReward).ShowIf(() => IsLinked).EnableIf(() => RewardMail != null);
    }

    protected override void OnOpen()
    {
        authorization.OrvellIdLinkRewardSent.SubscribeOnChange(Lifetime, _ => UpdateView());
        mail.OnMailChange.Subscribe(Lifetime, UpdateView);
    }
}
