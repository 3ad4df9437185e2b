using System.Globalization;
using Platform;

namespace Desktop;

/// <summary>What the command line asks for.</summary>
/// <param name="Seconds">After how long the program ends by itself.</param>
/// <param name="Picture">Where its last frame is saved then.</param>
/// <param name="HasSize">The window's size was given, and does not follow the monitor.</param>
sealed record Launch(Options Options, double? Seconds = null, string? Picture = null, bool HasSize = false)
{
    public const string Usage = """
        --data FOLDER     where the game keeps its files
        --device KIND     what the machine passes for: Android, Apple or Desktop
        --size WxH        the window's size in pixels, such as 720x1280
        --debug           passes for a developer's build, which logs everything
        --seconds N       ends after N seconds, with status 2 if the log has an error
        --picture FILE    saves the last frame before that end
        """;

    /// <exception cref="FormatException">An argument is not understood.</exception>
    public static Launch Read(ReadOnlySpan<string> arguments, Launch? soFar = null)
    {
        var launch = soFar ?? new Launch(new Options());
        return arguments switch
        {
            [] => launch,
            ["--data", not "" and var folder, .. var rest] => Read(rest, launch with { Options = launch.Options with { DataFolder = folder } }),
            ["--device", var kind, .. var rest] => Read(rest, launch with { Options = launch.Options with { Device = KindOf(kind) } }),
            ["--size", var size, .. var rest] => Read(rest, launch with { Options = WithSize(launch.Options, size), HasSize = true }),
            ["--debug", .. var rest] => Read(rest, launch with { Options = launch.Options with { DebugBuild = true } }),
            ["--seconds", var number, .. var rest] => Read(rest, launch with { Seconds = SecondsOf(number) }),
            ["--picture", var file, .. var rest] => Read(rest, launch with { Picture = file }),
            _ => throw new FormatException($"\"{arguments[0]}\" is not an option, or its value is missing."),
        };
    }

    static Options WithSize(Options options, string text) =>
        text.Split('x') is [var first, var second] && int.TryParse(first, out var width) && int.TryParse(second, out var height)
            && width is >= Window.MinWidth and <= 16384 && height is >= Window.MinHeight and <= 16384
            ? options with { Width = width, Height = height }
            : throw new FormatException($"\"{text}\" is not a window's size; the smallest is {Window.MinWidth}x{Window.MinHeight}.");

    static DeviceKind KindOf(string text) =>
        Enum.TryParse<DeviceKind>(text, ignoreCase: true, out var kind)
            ? kind
            : throw new FormatException($"\"{text}\" is not a kind of device; there are Android, Apple and Desktop.");

    static double SecondsOf(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out var seconds) ? seconds : throw new FormatException($"\"{text}\" is not a number of seconds.");
}
