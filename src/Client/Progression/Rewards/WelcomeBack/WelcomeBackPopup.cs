using Game.Net;
using Game.UI.Base.Components;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby;

namespace Game.UI.Views;

/// <summary>The gift for a player who has been away for long. Every way of leaving claims it.</summary>
public sealed class WelcomeBackPopup : UIView
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly RpcController rpc = null!;

    bool isClaimed;

    public List<LootDescriptor>? LootCollection => settingsCache.GetLootByBundle(settings.Constants.ReturnRewardBundleId);

    public void ClaimReward()
    {
        SendClaimRequest();
        CloseSelf();
    }

    public override void OnBackPress() => ClaimReward();

    public void SendClaimRequest()
    {
        if (!isClaimed)
            rpc.RequestUntilAnswered(new ClaimReturnRewardRequest { IsRewardClaimed = true });
        isClaimed = true;
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.WelcomeBack_Title, emblem: "link/lantern", banner: EButtonColor.Gold).Body;
        body.AddGifts(this, () => LootCollection);
        body.AddPaper(() => ScriptLocalization.WelcomeBack_Text);
        body.AddButtonRow().AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Claim, ClaimReward);
    }

    protected override void OnOpen() => Object.Get<UICloseSignalsComponent>()!.SubscribeOnBackClick(Lifetime, SendClaimRequest);
}
