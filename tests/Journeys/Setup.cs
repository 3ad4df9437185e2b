using Platform;

namespace Journeys;

/// <summary>Where and how a journey is played.</summary>
public sealed record Setup
{
    /// <summary>What journeys use; the program that saves pictures sets another.</summary>
    public static Setup Current { get; set; } = new();

    /// <summary>Without a window unless another one is given.</summary>
    public Host Host { get; init; } = new();

    public int Width { get; init; } = 540;
    public int Height { get; init; } = 960;
    public string Language { get; init; } = "English";

    /// <summary>What the paths of pictures begin with; null saves none.</summary>
    public string? PicturePrefix { get; init; }
}
