using Game.Social;
using Platform;
using Settings.Game;

namespace Game.UI.Views;

/// <summary>What the places of the player's league pay.</summary>
public abstract class RewardsTab<TController, TRow> : ATab where TController : CompetitionController where TRow : RewardListItem, new()
{
    [Inject] readonly TController competition = null!;

    public override void UpdateView() => MakeBindReadyAndRebindAll();

    protected virtual int NumberOf(int index, PlaceReward reward) => reward.PlaceFrom;

    protected override void Build(UiRect root) => root.AddScrollColumn(12).BindList(
        () => competition.GetRewards().Index(),
        (TRow row, (int Index, PlaceReward Reward) it) => row.Init(competition, NumberOf(it.Index, it.Reward), competition.GetLoot(it.Reward.Bundle)));

    protected override void OnLifetimeInitialized() => competition.OnTournamentRewardChanged.Subscribe(Lifetime!, RebindAll);
}

public sealed class ClanTournamentRewardsTab : RewardsTab<UserClanTournamentsController, CompetitionRewardListItem>;

public sealed class PvpTournamentRewardsTab : RewardsTab<PvpTournamentsController, PvpRewardListItem>;

public sealed class LadderRewardsTab : RewardsTab<LadderController, LadderRewardListItem>
{
    protected override int NumberOf(int index, PlaceReward reward) => index + 1;
}
