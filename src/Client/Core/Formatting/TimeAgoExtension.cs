namespace Game.Utils.ExtensionMethods;

public static class TimeAgoExtension
{
    /// <summary>How long ago a moment was, seen from another one: "3 min ago".</summary>
    public static string TimeAgo(this DateTime from, DateTime to)
    {
        var span = to - from;
        return span.TotalSeconds < 60 ? ScriptLocalization.TimePassedNow
            : span.TotalMinutes < 60 ? $"{from.TimeAgoValue(to)} {ScriptLocalization.TimePassedMinutes}"
            : span.TotalHours < 24 ? $"{from.TimeAgoValue(to)} {ScriptLocalization.TimePassedHours}"
            : $"{from.TimeAgoValue(to)} {ScriptLocalization.TimePassedDays}";
    }

    /// <summary>The number in <see cref="TimeAgo"/>, rounded; 0 below a minute.</summary>
    public static int TimeAgoValue(this DateTime from, DateTime to)
    {
        var span = to - from;
        return span.TotalSeconds < 60 ? 0
            : span.TotalMinutes < 60 ? (int)Math.Round(span.TotalMinutes)
            : span.TotalHours < 24 ? (int)Math.Round(span.TotalHours)
            : (int)Math.Round(span.TotalDays);
    }
}
