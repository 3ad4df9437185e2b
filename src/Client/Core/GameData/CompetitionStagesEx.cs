using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.Extensions;

public static class CvcDescriptorTimerEx
{
    /// <summary>The time from the beginning of the competition to the end of a stage.</summary>
    public static TimeSpan GetDurationForStage(this CvcDescriptor descriptor, CvcStage stage) => StageDurations.Until((int)stage,
        descriptor.UpcomingDuration, descriptor.QualificationDuration, descriptor.MatchmakingDuration,
        descriptor.StageDuration, descriptor.StageDuration, descriptor.StageDuration, descriptor.FinishedDuration);
}

public static class PvpDescriptorTimerEx
{
    /// <inheritdoc cref="CvcDescriptorTimerEx.GetDurationForStage"/>
    public static TimeSpan GetDurationForStage(this PvpDescriptor descriptor, PvpStage stage) => StageDurations.Until((int)stage,
        descriptor.UpcomingDuration, descriptor.MatchmakingDuration,
        descriptor.StageDuration, descriptor.StageDuration, descriptor.StageDuration, descriptor.FinishedDuration);
}

public static class LadderDescriptorTimerEx
{
    /// <inheritdoc cref="CvcDescriptorTimerEx.GetDurationForStage"/>
    public static TimeSpan GetDurationForStage(this LadderDescriptor descriptor, LadderStage stage) => StageDurations.Until((int)stage,
        descriptor.UpcomingDuration, descriptor.MatchmakingDuration, descriptor.ActiveDuration, descriptor.FinishedDuration);
}

static class StageDurations
{
    /// <summary>The sum up to and including a stage; the sum of all durations for a stage that doesn't exist.</summary>
    public static TimeSpan Until(int stage, params ReadOnlySpan<TimeSpan> durations)
    {
        var sum = TimeSpan.Zero;
        for (var i = 0; i < durations.Length; i++)
        {
            sum += durations[i];
            if (i == stage)
                break;
        }

        return sum;
    }
}
