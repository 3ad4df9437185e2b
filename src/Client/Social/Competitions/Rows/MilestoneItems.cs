using Game.Analytics;
using Game.Social;
using Platform;
using Settings.Game;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

public enum MilestoneState { Active = 0, CanClaim = 1, Claimed = 2, Lose = 3 }

/// <summary>One threshold of the present stage with its reward.</summary>
public abstract class MilestoneItem : APropertyBindableBehaviour
{
    [Inject] readonly EquipmentMovementAnalyticsController analytics = null!;

    CompetitionController competition = null!;
    CompetitionMilestone milestone = null!;
    MilestoneStatus? status;
    LootCells rewardItems = null!;
    bool isClaiming;

    public string Name => ScriptLocalization.Get($"CompetitionMilestone{milestone.Index + 1}_Name");
    public bool ClaimButtonIsEnable => MilestoneState == MilestoneState.CanClaim && !isClaiming;

    public MilestoneState MilestoneState => status?.Reward switch
    {
        null => MilestoneState.Active,
        { Taken: true } => MilestoneState.Claimed,
        { Available: true } => MilestoneState.CanClaim,
        _ => competition.IsMyClanLose ? MilestoneState.Lose : MilestoneState.Active,
    };

    /// <summary>The way from the milestone before; above 1 while the server has not yet said that this one is reached.</summary>
    public float MilestoneProgress
    {
        get
        {
            if (status == null || competition.IsNewClanMember)
                return 0;
            if (status.Reward.Available)
                return 1;

            var previous = competition.GetMilestones().FirstOrDefault(it => it.Index == milestone.Index - 1)?.Points ?? 0;
            return Math.Max(competition.GetEarnedPoints() - previous, 0) / (float)(milestone.Points - previous);
        }
    }

    RowState RowState => MilestoneState switch
    {
        MilestoneState.CanClaim => RowState.Ready,
        MilestoneState.Active => RowState.Plain,
        _ => RowState.Done,
    };

    public void Init(CompetitionController owner, CompetitionMilestone shown)
    {
        competition = owner;
        milestone = shown;
        status = owner.MilestoneRewardsDtos.Find(it => it.Stage == owner.Stage && it.Milestone == shown.Index);
        Refresh();
    }

    public void ClaimReward()
    {
        if (!ClaimButtonIsEnable || competition.Tournament is not { } tournament)
            return;

        var claimed = status!;
        isClaiming = true;
        RebindAll();
        competition.ClaimMilestoneReward(claimed.Milestone, claimed.Stage, tournament.Id).Subscribe(result =>
        {
            isClaiming = false;
            if (result.Result?.InventoryDelta is { } delta)
                Report(analytics, delta, competition.League, claimed.Stage, claimed.Milestone);

            // The old status would offer the reward again until the new one has come.
            if (result.IsSuccess && status == claimed)
                status = claimed with { Reward = new(Available: true, Taken: true) };
            if (this.Live() != null)
                Refresh();
        });
    }

    protected abstract void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta, LeagueType league, int stage, int index);

    protected override void Build(UiRect root)
    {
        var row = root.AsListRow(() => RowState, height: 164);
        var text = row.AddRowTitle(() => Name);
        var bar = text.AddBar("gold").DefaultSize(300, 50).Bind(() => Math.Min(MilestoneProgress, 1));
        bar.Filled.Object.Get<Image>()!.Bind(() => Sprite.Of(MilestoneProgress >= 1 ? "bar/fill-green" : "bar/fill-gold"));
        ((UiRect)bar.Transform).AddPoints(() => milestone.Points, Theme.Mark, Alignment.Centre).Fill();
        rewardItems = new LootCells(row.AddRow(10), count: 2, size: 118);

        // A row that is lost has neither button nor tick; one whose claim is on its way, a grey button.
        var claim = row.AddPart("Place").PreferredSize(220, 104);
        claim.AddClaimButton(() => isClaiming ? RowState.Plain : RowState, ClaimReward).Fill().ShowIf(() => MilestoneState != MilestoneState.Lose);
        claim.AddPicture("mark/lock").Anchor(Alignment.Centre, 0, 0, 76, 76).ShowIf(() => MilestoneState == MilestoneState.Lose);
    }

    void Refresh()
    {
        rewardItems.Show(competition.GetLoot(milestone.Bundle), isMuted: RowState == RowState.Done);
        MakeBindReadyAndRebindAll();
    }
}

public sealed class ClanTournamentMilestoneItem : MilestoneItem
{
    protected override void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta, LeagueType league, int stage, int index) =>
        reporter.OnCvcMilestoneRewardClaim(delta, league, (CvcStage)stage, (CvcMilestone)index, EquipmentMovementAnalyticsController.FromCompetition);
}

public sealed class PvpTournamentMilestoneItem : MilestoneItem
{
    protected override void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta, LeagueType league, int stage, int index) =>
        reporter.OnPvpMilestoneRewardClaim(delta, league, (PvpStage)stage, (PvpMilestone)index, EquipmentMovementAnalyticsController.FromCompetition);
}

public sealed class LadderMilestoneItem : MilestoneItem
{
    protected override void Report(EquipmentMovementAnalyticsController reporter, InventoryDeltaDto delta, LeagueType league, int stage, int index) =>
        reporter.OnLadderMilestoneRewardClaim(delta, league, (LadderMilestone)index, EquipmentMovementAnalyticsController.FromCompetition);
}
