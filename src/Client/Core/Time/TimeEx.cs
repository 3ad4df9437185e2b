using System.Text;

namespace Game.Core;

/// <summary>The largest unit in a text that tells a duration.</summary>
public enum TypeFormatTime { Second = 0, Minute = 1, Hours = 2, Days = 3 }

public static class TimeEx
{
    public static long ToGameTime(this TimeSpan span) => span.Ticks / TimeSpan.TicksPerMillisecond;
    public static DateTime ToGameDateTime(this TimeSpan span) => span.ToGameTime().ToGameDateTime();

    /// <summary>
    /// A duration such as "1d 2h 3m ". Seconds appear only when there are no full hours, and then the text does not end with a blank.
    /// </summary>
    public static string ToTimeString(this TimeSpan span, TypeFormatTime type) => type switch
    {
        TypeFormatTime.Days => (span.Days == 0 ? "" : Days(span) + " ") + span.ToTimeString(TypeFormatTime.Hours),
        TypeFormatTime.Hours => (span.Days == 0 && span.Hours == 0 ? "" : Hours(span) + " ") + span.ToTimeString(TypeFormatTime.Minute),
        TypeFormatTime.Minute => (span.Hours == 0 && span.Minutes == 0 ? "" : Minutes(span) + " ") + span.ToTimeString(TypeFormatTime.Second),
        TypeFormatTime.Second => span.Hours == 0 ? Seconds(span) : "",
        _ => "0" + ScriptLocalization.s,
    };

    /// <summary>The largest units of a duration, <paramref name="maxParts"/> of them; days always come with hours.</summary>
    public static string ToTimeStringShort(this TimeSpan span, TypeFormatTime type, int maxParts)
    {
        if (maxParts < 0)
            return "";

        var text = new StringBuilder();
        Add(span.Days >= 1, Days(span));
        Add(text.Length > 0 || span.Hours >= 1, Hours(span));
        Add(maxParts >= 1 && (text.Length > 0 || span.Minutes >= 1), Minutes(span));
        Add(maxParts >= 1 && (text.Length > 0 || span.Seconds >= 1), Seconds(span));
        return text.ToString().Trim();

        void Add(bool wanted, string piece)
        {
            if (!wanted)
                return;

            text.Append(' ').Append(piece);
            maxParts--;
        }
    }

    static string Days(TimeSpan span) => span.Days + ScriptLocalization.d;
    static string Hours(TimeSpan span) => span.Hours + ScriptLocalization.h;
    static string Minutes(TimeSpan span) => span.Minutes + ScriptLocalization.m;
    static string Seconds(TimeSpan span) => span.Seconds + ScriptLocalization.s;
}
