using Shared.Types.Dtos;
using Shared.Types.Enums;
using static Game.Analytics.ReceiveTriggerSourceId;

namespace Game.Analytics;

// The rewards of the three competitions, with the currencies that come with them. The flag says where the reward was claimed.
public sealed partial class EquipmentMovementAnalyticsController
{
    public const int FromCompetition = 0, FromMail = 1;

    const int MilestonesPerStage = 3;

    [Inject] readonly ProductMovementAnalyticsController products = null!;

    public void OnCvcMilestoneRewardClaim(InventoryDeltaDto? delta, LeagueType league, CvcStage stage, CvcMilestone milestone, int flag)
    {
        var number = stage is >= CvcStage.Stage1 and <= CvcStage.Stage3 ? GetMilestoneNumber(stage - CvcStage.Stage1, (int)milestone) : 0;
        SendReward(delta, competition, MilestoneTrigger(league, number, flag));
    }

    public void OnPvpMilestoneRewardClaim(InventoryDeltaDto? delta, LeagueType league, PvpStage stage, PvpMilestone milestone, int flag)
    {
        var number = stage is PvpStage.Upcoming or PvpStage.Finished ? 0 : GetMilestoneNumber(Math.Max(stage - PvpStage.Stage1, 0), (int)milestone);
        SendReward(delta, pvp_x8_competition, MilestoneTrigger(league, number, flag));
    }

    public void OnLadderMilestoneRewardClaim(InventoryDeltaDto? delta, LeagueType league, LadderMilestone milestone, int flag) =>
        SendReward(delta, pvp_ladder_competition, MilestoneTrigger(league, GetMilestoneNumber(0, (int)milestone), flag));

    public void OnCvcTournamentRewardClaim(InventoryDeltaDto? delta, LeagueType league, int place, int flag) =>
        SendReward(delta, competition, FinalTrigger(league, place, flag));

    public void OnPvpTournamentRewardClaim(InventoryDeltaDto? delta, LeagueType league, int place, int flag) =>
        SendReward(delta, pvp_x8_competition, FinalTrigger(league, place, flag));

    public void OnLadderTournamentRewardClaim(InventoryDeltaDto? delta, LeagueType league, int place, int flag) =>
        SendReward(delta, pvp_ladder_competition, FinalTrigger(league, place, flag));

    /// <summary>Milestones are numbered from 1, through all stages.</summary>
    static int GetMilestoneNumber(int stagesBefore, int milestone) =>
        milestone is >= 0 and < MilestonesPerStage ? stagesBefore * MilestonesPerStage + milestone + 1 : 0;

    static string MilestoneTrigger(LeagueType league, int number, int flag) =>
        $"MileStone_L{UnlessMail((int)league + 1, flag)}_N{UnlessMail(number, flag)}_M{flag}";
    static string FinalTrigger(LeagueType league, int place, int flag) => $"final_L{UnlessMail((int)league + 1, flag)}_P{place}_M{flag}";

    /// <summary>A mail tells neither league nor milestone.</summary>
    static string UnlessMail(int number, int flag) => flag == FromMail ? "Mail" : $"{number}";

    void SendReward(InventoryDeltaDto? delta, ReceiveTriggerSourceId source, string triggerId)
    {
        if (delta == null)
            return;

        SendEach(delta, $"{source}", triggerId);
        products.ParseInventoryDtoOnReceive(delta, source, triggerId, AnMovementAction.received);
    }
}
