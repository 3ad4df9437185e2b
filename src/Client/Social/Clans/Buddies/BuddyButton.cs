using Game.UI;
using Game.UI.Views;
using Platform;

namespace Game.Social;

/// <summary>The blue button beside Play, which leads to the choice of a companion. It is there while the player is in a clan.</summary>
public sealed class BuddyButton : APropertyBindableBehaviour, IHudComponent
{
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public void Initialize(Lifetime lifetime)
    {
        clans.OnSetClanInfo.Subscribe(lifetime, _ => UpdateView());
        UpdateView();
    }

    public void UpdateView() => MakeBindReadyAndRebindAll();

    public void OnOpenReplicaGameModePopup() =>
        uiConfig.ReplicaGameModeWindow.Open(new ReplicaGameModeData(campaign.CurrentChapterId, campaign.CurrentMissionId));

    protected override void Build(UiRect root) =>
        root.AddIconButton(EButtonColor.Blue, "menu/friends", OnOpenReplicaGameModePopup).Named("With a companion").Fill().ShowIf(() => clans.InClan);
}
