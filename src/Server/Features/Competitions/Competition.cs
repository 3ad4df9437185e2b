using Server.Players;
using Settings.Game;
using Settings.Game.Entity;

namespace Server.Features.Competitions;

/// <summary>One of the three competitions, with its numbers from the settings.</summary>
sealed class Competition
{
    const int BracketSize = 8;

    /// <summary>A Monday; the start offsets count from it.</summary>
    static readonly DateTime Epoch = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public required CompetitionType Type { get; init; }

    /// <summary>The descriptors take turns, without a gap.</summary>
    public required IReadOnlyList<CompetitionRules> Editions { get; init; }

    public required TimeSpan StartOffset { get; init; }

    /// <summary>How much experience, gold and crystals make one completion of their tasks.</summary>
    public required (int Xp, int Gold, int Crystals) PerTask { get; init; }

    /// <summary>Players who have been away for longer are not drawn.</summary>
    public required TimeSpan RequiredActivity { get; init; }

    public (int Chapter, int Mission)? RequiredMission { get; init; }
    public int Capacity { get; init; } = BracketSize;

    public bool IsForClans => Type == CompetitionType.Cvc;
    public bool IsKnockout => Type != CompetitionType.Ladder;

    /// <summary>In the order of <see cref="CompetitionType"/>.</summary>
    public static Competition[] All(GameSettings settings)
    {
        var constants = settings.Constants;
        return
        [
            new()
            {
                Type = CompetitionType.Cvc,
                Editions = settings.CvcDescriptors.ConvertAll(it => CompetitionRules.Of(settings, it)),
                StartOffset = constants.CvcStartOffset,
                PerTask = (constants.CvcEarnedXpPerTask, constants.CvcSpendGoldPerTask, constants.CvcSpendCrystalsPerTask),
                RequiredActivity = TimeSpan.FromDays(7),
            },
            new()
            {
                Type = CompetitionType.Pvp,
                Editions = settings.PvpDescriptors.ConvertAll(it => CompetitionRules.Of(settings, it)),
                StartOffset = constants.PvpStartOffset,
                PerTask = (constants.PvpEarnedXpPerTask, constants.PvpSpendGoldPerTask, constants.PvpSpendCrystalsPerTask),
                RequiredActivity = constants.PvpRequiredLastActivityTimeSpan,
                RequiredMission = (constants.PvpRequiredChapter, constants.PvpRequiredMission),
            },
            new()
            {
                Type = CompetitionType.Ladder,
                Editions = settings.LadderDescriptors.ConvertAll(it => CompetitionRules.Of(settings, it)),
                StartOffset = constants.LadderStartOffset,
                PerTask = (constants.LadderEarnedXpPerTask, constants.LadderSpendGoldPerTask, constants.LadderSpendCrystalsPerTask),
                RequiredActivity = constants.LadderRequiredLastActivityTimeSpan,
                RequiredMission = (constants.LadderRequiredChapter, constants.LadderRequiredMission),
                Capacity = constants.LadderCapacity,
            },
        ];
    }

    /// <summary>The edition that runs at this time, to which its last instant still belongs; null when the settings have none.</summary>
    public Edition? EditionAt(DateTime time)
    {
        var cycle = Editions.Sum(rules => rules.Duration.Ticks);
        if (cycle <= 0)
            return null;

        var first = Epoch + StartOffset;
        var begin = first.AddTicks(((time - first).Ticks - 1) / cycle * cycle);
        foreach (var rules in Editions)
        {
            if (time <= begin + rules.Duration)
                return new Edition(this, rules, begin);
            begin += rules.Duration;
        }

        return null;
    }

    public bool Admits(Player player) => RequiredMission is not var (chapter, mission) || player.HasWon(chapter, mission);

    /// <summary>The amount that counts as one completion of a task.</summary>
    public int UnitOf(CompetitionTaskDescriptor task) => Math.Max(1, task.Type switch
    {
        CompetitionTaskType.XpEarned => PerTask.Xp,
        CompetitionTaskType.SpentGold => PerTask.Gold,
        CompetitionTaskType.SpentCrystals => PerTask.Crystals,
        _ => 1,
    });

    // The protocol numbers the codes, flags and mails of the three kinds alike, block after block. These turn the clans' value into this kind's.
    public Refusal Refusal(ErrorCode ofClans) => new(ofClans + (int)Type * (ErrorCode.PvpTournamentNotFound - ErrorCode.CvcTournamentNotFound));
    public NotifyFlags Flags(NotifyFlags ofClans) => (NotifyFlags)((long)ofClans << (5 * (int)Type));
    public MailType Mail(MailType ofClans) => ofClans + (int)Type * (MailType.PvpTournamentFinished - MailType.CvcTournamentFinished);
    public MailParam MailParameter(MailParam ofClans) => ofClans + (int)Type * (MailParam.PvpPlace - MailParam.CvcPlace);
}
