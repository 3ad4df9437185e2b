using Game.Extensions;
using Settings.Game;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The notice that a competition is over. One without a prize place and without an attachment never unfolds.</summary>
public abstract class FinishedMailMessage(MailParam placeKey) : MailMessage
{
    public override string MessageTitle => ScriptLocalization.MailCompetitionFinished_Title;
    public override string MessageText => string.Format(IsWin ? WinText : LooseText, Place);

    /// <summary>0 when the mail names none.</summary>
    public int Place => Mail.MailDto.GetPlace(placeKey) ?? 0;

    public virtual bool IsWin => Place is >= 1 and <= 3;
    public bool NoReward => Mail.MailDto.Attachment == null && !IsWin;

    public abstract string WinText { get; }
    public abstract string LooseText { get; }

    protected override string DateText => NoReward ? MessageText : $"{Mail.MailDto.GetCompetitionName()} · {TimeText}";
    protected override bool CanBeFolded => !NoReward;
    protected override string Emblem => CompetitionMails.EmblemOf(Place);
    protected override string EmblemText => Place > 0 ? $"{Place}" : "";

    public override void OnClick()
    {
        MarkRead();
        if (NoReward)
            RebindAll();
        else
            base.OnClick();
    }
}

public sealed class TournamentFinishedMailMessage() : FinishedMailMessage(MailParam.CvcPlace)
{
    public override string WinText => ScriptLocalization.MailCompetitionFinishedWinner_Text;
    public override string LooseText => ScriptLocalization.MailCompetitionFinishedLooser_Text;
}

public sealed class PvpTournamentFinishedMailMessage() : FinishedMailMessage(MailParam.PvpPlace)
{
    public override string WinText => ScriptLocalization.MailPvPCompetitionWinner_Text;
    public override string LooseText => ScriptLocalization.MailPvPCompetitionLooser_Text;
}

public sealed class LadderFinishedMailMessage() : FinishedMailMessage(MailParam.LadderPlace)
{
    [Inject] readonly GameSettings settings = null!;

    public override bool IsWin => settings.LadderRewards.Exists(row => row.PlaceFrom <= Place && Place <= row.PlaceTo);
    public override string WinText => ScriptLocalization.MailPersonalCompetitionWinner_Text;
    public override string LooseText => ScriptLocalization.MailPersonalCompetitionLooser_Text;
}

static class CompetitionMails
{
    /// <summary>The place that a competition's mail names, written as "3" or as "Place3".</summary>
    public static int? GetPlace(this MailDto mail, MailParam key) =>
        Enum.TryParse<PvpPlace>(mail.GetParameterValue(key), out var place) ? (int)place : null;

    /// <summary>The first three places have the cups of the competitions' windows.</summary>
    public static string EmblemOf(int place) => CompetitionPieces.MetalOf(place) is { } metal ? $"competition/cup-{metal}" : "mail/medal";

    /// <summary>Letters of all three look alike, and may wait side by side for weeks.</summary>
    public static string GetCompetitionName(this MailDto mail) => mail.Type switch
    {
        >= MailType.LadderTournamentFinished => CompetitionLook.Ladder.Name(),
        >= MailType.PvpTournamentFinished => CompetitionLook.Pvp.Name(),
        _ => CompetitionLook.Clans.Name(),
    };
}
