using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>A reward of a competition that was not claimed there.</summary>
public abstract class CompetitionRewardMailMessage : InfoMailMessageWithReward
{
    public override string MessageTitle => ScriptLocalization.MailCompetitionReward_Title;
}

/// <summary>The reward for a final place; the equipment in it is revealed.</summary>
public abstract class FinalRewardMailMessage(MailParam placeKey) : CompetitionRewardMailMessage
{
    const int LastPlace = 8;

    [Inject] readonly EquipmentRewardController equipmentRewards = null!;

    public override string MessageText => string.Format(ScriptLocalization.MailPvPCompetitionWinner_Text, Place);
    public int Place => PlaceOf(Mail.MailDto);

    protected override string Emblem => "mail/cup";
    protected override string EmblemText => $"{Place}";

    protected int PlaceOf(MailDto mail) => mail.GetPlace(placeKey) ?? LastPlace;

    protected override void OnClaimed(MailDto mail, InventoryDeltaDto? delta) => equipmentRewards.ShowCreated(delta);
}

public sealed class TournamentRewardMailMessage() : FinalRewardMailMessage(MailParam.CvcPlace)
{
    public override string MessageText => ScriptLocalization.MailCompetitionRewardWinCup_Text;
}

public sealed class PvpTournamentRewardMailMessage() : FinalRewardMailMessage(MailParam.PvpPlace);

public sealed class LadderRewardMailMessage() : FinalRewardMailMessage(MailParam.LadderPlace);

public sealed class StageRewardMailMessage : CompetitionRewardMailMessage
{
    public override string MessageText => ScriptLocalization.MailCompetitionReward_Text;
}

public sealed class PvpStageRewardMailMessage : CompetitionRewardMailMessage
{
    public override string MessageText => ScriptLocalization.MailPersonalCompetitionReward_Text;
}

public sealed class LadderStageRewardMailMessage : CompetitionRewardMailMessage
{
    public override string MessageText => ScriptLocalization.MailPersonalCompetitionReward_Text;
}
