using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Settings.Game;

// Where a competition stands, worked out from its beginning and the durations of its descriptor. A stage lasts until and including its end,
// so the exact moment of a change still belongs to the earlier one. The last stage goes on for ever; its duration only counts in the total length.
public static partial class GameSettingsExtensions
{
    public static TimeSpan GetCvcTournamentDuration(this CvcDescriptor descriptor) => Last(Lengths(descriptor)) + descriptor.FinishedDuration;
    public static TimeSpan GetPvpTournamentDuration(this PvpDescriptor descriptor) => Last(Lengths(descriptor)) + descriptor.FinishedDuration;
    public static TimeSpan GetLadderTournamentDuration(this LadderDescriptor descriptor) => Last(Lengths(descriptor)) + descriptor.FinishedDuration;

    public static CvcStage GetCvcTournamentStage(this CvcDescriptor descriptor, DateTime created, DateTime now) =>
        (CvcStage)Stage(Lengths(descriptor), now - created);

    public static PvpStage GetPvpTournamentStage(this PvpDescriptor descriptor, DateTime created, DateTime now) =>
        (PvpStage)Stage(Lengths(descriptor), now - created);

    public static LadderStage GetLadderTournamentStage(this LadderDescriptor descriptor, DateTime created, DateTime now) =>
        (LadderStage)Stage(Lengths(descriptor), now - created);

    /// <summary>The time until a stage begins; negative once it has.</summary>
    public static TimeSpan GetCvcStageDelay(this CvcDescriptor descriptor, CvcStage stage, DateTime created, DateTime now) =>
        Delay(Lengths(descriptor), (int)stage, created, now);

    /// <inheritdoc cref="GetCvcStageDelay"/>
    public static TimeSpan GetPvpStageDelay(this PvpDescriptor descriptor, PvpStage stage, DateTime created, DateTime now) =>
        Delay(Lengths(descriptor), (int)stage, created, now);

    /// <inheritdoc cref="GetCvcStageDelay"/>
    public static TimeSpan GetLadderStageDelay(this LadderDescriptor descriptor, LadderStage stage, DateTime created, DateTime now) =>
        Delay(Lengths(descriptor), (int)stage, created, now);

    static TimeSpan[] Lengths(CvcDescriptor it) =>
        [it.UpcomingDuration, it.QualificationDuration, it.MatchmakingDuration, it.StageDuration, it.StageDuration, it.StageDuration];

    static TimeSpan[] Lengths(PvpDescriptor it) => [it.UpcomingDuration, it.MatchmakingDuration, it.StageDuration, it.StageDuration, it.StageDuration];
    static TimeSpan[] Lengths(LadderDescriptor it) => [it.UpcomingDuration, it.MatchmakingDuration, it.ActiveDuration];

    static TimeSpan Last(TimeSpan[] lengths) => Start(lengths, lengths.Length);

    static TimeSpan Start(TimeSpan[] lengths, int stage) => lengths.Take(stage).Aggregate(TimeSpan.Zero, (sum, length) => sum + length);

    static int Stage(TimeSpan[] lengths, TimeSpan age)
    {
        var stage = 0;
        while (stage < lengths.Length && age > Start(lengths, stage + 1))
            stage++;
        return stage;
    }

    static TimeSpan Delay(TimeSpan[] lengths, int stage, DateTime created, DateTime now) =>
        stage < 0 || stage > lengths.Length ? TimeSpan.Zero : created + Start(lengths, stage) - now;
}
