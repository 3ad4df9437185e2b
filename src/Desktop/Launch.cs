using System.Globalization;
using Platform;

namespace Desktop;

/// <summary>What the command line asks for.</summary>
/// <param name="Seconds">After how long the program ends by itself.</param>
/// <param name="Picture">Where its last frame is saved then.</param>
sealed record Launch(Options Options, double? Seconds = null, string? Picture = null)
{
    public const string Usage = """
        --data FOLDER     where the game keeps its files
        --device KIND     what the machine passes for: Android, Apple or Desktop
        --debug           passes for a developer's build, which logs everything
        --seconds N       ends after so long, with status 2 if the log has an error
        --picture FILE    saves the last frame then
        """;

    /// <exception cref="FormatException">An argument is not understood.</exception>
    public static Launch Read(ReadOnlySpan<string> arguments, Launch? soFar = null)
    {
        var launch = soFar ?? new Launch(new Options());
        return arguments switch
        {
            [] => launch,
            ["--data", var folder, .. var rest] => Read(rest, launch with { Options = launch.Options with { DataFolder = folder } }),
            ["--device", var kind, .. var rest] => Read(rest, launch with { Options = launch.Options with { Device = KindOf(kind) } }),
            ["--debug", .. var rest] => Read(rest, launch with { Options = launch.Options with { DebugBuild = true } }),
            ["--seconds", var number, .. var rest] => Read(rest, launch with { Seconds = SecondsOf(number) }),
            ["--picture", var file, .. var rest] => Read(rest, launch with { Picture = file }),
            _ => throw new FormatException($"\"{arguments[0]}\" is no option, or its value is missing."),
        };
    }

    static DeviceKind KindOf(string text) =>
        Enum.TryParse<DeviceKind>(text, ignoreCase: true, out var kind) ? kind : throw new FormatException($"\"{text}\" is no kind of device.");

    static double SecondsOf(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out var seconds) ? seconds : throw new FormatException($"\"{text}\" is no number of seconds.");
}
