using Game.Analytics;
using Shared.Types.Dtos;
using Shared.Types.Enums;
using static Game.Analytics.EquipmentMovementAnalyticsController;

namespace Game.UI.Views;

/// <summary>A reward of a competition that was not claimed there.</summary>
public abstract class CompetitionRewardMailMessage : InfoMailMessageWithReward
{
    [Inject] protected readonly EquipmentMovementAnalyticsController analytics = null!;

    public override string MessageTitle => ScriptLocalization.MailCompetitionReward_Title;

    protected override string DateText => $"{Mail.MailDto.GetCompetitionName()} · {TimeText}";
}

/// <summary>The reward for a final place; the equipment in it is revealed.</summary>
public abstract class FinalRewardMailMessage(MailParam placeKey) : CompetitionRewardMailMessage
{
    const int LastPlace = 8;

    [Inject] readonly EquipmentRewardController equipmentRewards = null!;

    public override string MessageText => string.Format(ScriptLocalization.MailPvPCompetitionWinner_Text, Place);
    public int Place => PlaceOf(Mail.MailDto);

    protected override string Emblem => CompetitionMails.EmblemOf(Place);
    protected override string EmblemText => $"{Place}";

    protected abstract void Report(InventoryDeltaDto? delta, int place);

    protected override void OnClaimed(MailDto mail, InventoryDeltaDto? delta)
    {
        Report(delta, PlaceOf(mail));
        equipmentRewards.ShowCreated(delta);
    }

    int PlaceOf(MailDto mail) => mail.GetPlace(placeKey) ?? LastPlace;
}

public sealed class TournamentRewardMailMessage() : FinalRewardMailMessage(MailParam.CvcPlace)
{
    public override string MessageText => ScriptLocalization.MailCompetitionRewardWinCup_Text;

    protected override void Report(InventoryDeltaDto? delta, int place) => analytics.OnCvcTournamentRewardClaim(delta, LeagueType.Copper, place, FromMail);
}

public sealed class PvpTournamentRewardMailMessage() : FinalRewardMailMessage(MailParam.PvpPlace)
{
    protected override void Report(InventoryDeltaDto? delta, int place) => analytics.OnPvpTournamentRewardClaim(delta, LeagueType.Copper, place, FromMail);
}

public sealed class LadderRewardMailMessage() : FinalRewardMailMessage(MailParam.LadderPlace)
{
    protected override void Report(InventoryDeltaDto? delta, int place) => analytics.OnLadderTournamentRewardClaim(delta, LeagueType.Copper, place, FromMail);
}

public sealed class StageRewardMailMessage : CompetitionRewardMailMessage
{
    public override string MessageText => ScriptLocalization.MailCompetitionReward_Text;

    protected override void OnClaimed(MailDto mail, InventoryDeltaDto? delta) =>
        analytics.OnCvcMilestoneRewardClaim(delta, LeagueType.Copper, CvcStage.Stage1, CvcMilestone.Milestone1, FromMail);
}

public sealed class PvpStageRewardMailMessage : CompetitionRewardMailMessage
{
    public override string MessageText => ScriptLocalization.MailPersonalCompetitionReward_Text;

    protected override void OnClaimed(MailDto mail, InventoryDeltaDto? delta) =>
        analytics.OnPvpMilestoneRewardClaim(delta, LeagueType.Copper, PvpStage.Stage1, PvpMilestone.Milestone1, FromMail);
}

public sealed class LadderStageRewardMailMessage : CompetitionRewardMailMessage
{
    public override string MessageText => ScriptLocalization.MailPersonalCompetitionReward_Text;

    protected override void OnClaimed(MailDto mail, InventoryDeltaDto? delta) =>
        analytics.OnLadderMilestoneRewardClaim(delta, LeagueType.Copper, LadderMilestone.Milestone1, FromMail);
}
