using Platform.Models;

namespace Platform.Effects;

/// <summary>
/// When a sprite or a line changes: once after a delay, again and again, or, without seconds, never. A
/// timed one follows its effect's countdown.
/// </summary>
sealed record Timing(float Seconds, float Delay, bool Loops, bool IsTimed)
{
    public static readonly string[] Options = ["seconds", "delay"];

    public float Lasts => Loops || Seconds == 0 ? float.PositiveInfinity : Delay + Seconds;

    public static Timing Read(ScriptLine line) =>
        new(line.AtLeast(0, "seconds", 0), line.AtLeast(0, "delay", 0), line.Take("loop"), line.Take("timed"));

    /// <summary>From 0 to 1 while it changes; below 0 before that, and above 1 when it is over.</summary>
    public float ShareAt(float time, float countdown) => IsTimed && countdown > 0 ? MathF.Min(time / countdown, 1)
        : Seconds == 0 ? 0 : Loops ? (time - Delay) / Seconds % 1 : (time - Delay) / Seconds;

    /// <summary>Nothing shows before or after its time.</summary>
    public static Colour ColourAt(Colour[] colours, float share) => share is < 0 or > 1 ? Colour.Clear : Colour.Along(colours, share);
}
