using Game.Analytics;
using Game.Social;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Dtos;

namespace Game.UI.Views;

/// <summary>What one final place pays, or on the ladder one range of places; the row of the player's own has the button that claims it.</summary>
public abstract class RewardListItem : APropertyBindableBehaviour
{
    [Inject] readonly EquipmentMovementAnalyticsController analytics = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;

    LootCells lootCells = null!;
    bool hasAskedStatus, isClaiming, hasClaimed;

    public int NumberDigit { get; private set; }
    public bool CanClaimReward => IsOver && IsMyPlace && !Competition.IsNewClanMember;
    public bool IsNotMyPrize => IsOver && !IsMyPlace;
    public bool IsClaimed => IsMyPlace && (hasClaimed || Competition.TournamentReward.Taken);

    public string RewardHint =>
        IsClaimed ? ScriptLocalization.RewardAlreadyClaimed
        : CanClaimReward ? ScriptLocalization.competition_finished_can_claim_rewards
        : ScriptLocalization.ShopReward;

    public virtual string NameText => NumberDigit switch
    {
        1 => ScriptLocalization.competition_gold,
        2 => ScriptLocalization.competition_silver,
        3 => ScriptLocalization.competition_bronze,
        _ => ScriptLocalization.competition_nowins,
    };

    public virtual string DescriptionText => NumberDigit switch
    {
        1 => ScriptLocalization.competition_gold_wins,
        2 => ScriptLocalization.competition_silver_wins,
        3 => ScriptLocalization.competition_bronze_wins,
        _ => ScriptLocalization.competition_noWins_wins,
    };

    protected CompetitionController Competition { get; private set; } = null!;
    protected virtual int GainedPlace => Competition.MyPlace;
    protected virtual bool RevealsEquipment => true;

    bool IsOver => Competition.HaveActiveTournament && Competition.IsFinished;
    bool IsMyPlace => NumberDigit == GainedPlace;
    RowState ButtonState => IsClaimed ? RowState.Done : isClaiming ? RowState.Plain : RowState.Ready;
    RowState RowState => IsNotMyPrize ? RowState.Done : !CanClaimReward ? RowState.Plain : IsClaimed ? RowState.Own : RowState.Ready;

    public void Init(CompetitionController competition, int place, List<LootDescriptor> rewards)
    {
        Competition = competition;
        NumberDigit = place;
        lootCells.Show(rewards, shines: !IsNotMyPrize, isMuted: IsClaimed);
        MakeBindReadyAndRebindAll();

        // Only once: the answer has the tab fill its rows again.
        if (!IsMyPlace || hasAskedStatus)
            return;

        hasAskedStatus = true;
        competition.GetTournamentRewardStatus(competition.Tournament!.Id);
    }

    public void ClaimReward()
    {
        if (isClaiming || Competition.Tournament is not { } tournament)
            return;

        isClaiming = true;
        RebindAll();
        Competition.ClaimTournamentReward(tournament.Id).Subscribe(result =>
        {
            isClaiming = false;
            hasClaimed = result.IsSuccess;
            if (result.Result?.InventoryDelta is { } delta)
            {
                if (RevealsEquipment)
                    equipmentRewards.ShowCreated(delta);
                Report(analytics, delta);
            }

            RebindAll();
        });
    }

    protected abstract void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta);

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => RowState, height: 156);
        var trophy = row.AddPicture(() => CompetitionPieces.TrophyOf(NumberDigit)).PreferredSize(124, 124).Rect;
        trophy.AddText(() => $"{NumberDigit}", Theme.Heading).Anchor(Alignment.Centre, 0, -18, 80, 60);

        row.AddRowTitle(() => NameText).AddText(() => CanClaimReward ? RewardHint : DescriptionText, Theme.Note, Alignment.Left).PreferredSize(height: 40);
        lootCells = new LootCells(row.AddRow(10), count: 3, size: 118);
        row.AddClaimButton(() => ButtonState, ClaimReward).PreferredSize(210).ShowIf(() => CanClaimReward);
    }
}

public sealed class CompetitionRewardListItem : RewardListItem
{
    protected override bool RevealsEquipment => false;

    protected override void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta) =>
        reporter.OnCvcTournamentRewardClaim(delta, Competition.League, NumberDigit, EquipmentMovementAnalyticsController.FromCompetition);
}

public sealed class PvpRewardListItem : RewardListItem
{
    protected override void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta) =>
        reporter.OnPvpTournamentRewardClaim(delta, Competition.League, NumberDigit, EquipmentMovementAnalyticsController.FromCompetition);
}

/// <summary>Its number is that of a reward group, not a place.</summary>
public sealed class LadderRewardListItem : RewardListItem
{
    [Inject] readonly LadderController ladder = null!;

    public override string NameText => NumberDigit <= 3 ? base.NameText : ScriptLocalization.competition_4_10;

    /// <summary>Taking part alone wins nothing here.</summary>
    public override string DescriptionText => NumberDigit <= 3 ? base.DescriptionText : ScriptLocalization.competition_nowins;

    protected override int GainedPlace => ladder.GetMyRewardGroup();

    protected override void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta) =>
        reporter.OnLadderTournamentRewardClaim(delta, Competition.League, NumberDigit, EquipmentMovementAnalyticsController.FromCompetition);
}
