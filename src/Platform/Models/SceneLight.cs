using System.Numerics;

namespace Platform.Models;

/// <summary>The light and the air of a place.</summary>
public sealed record SceneLight
{
    /// <summary>What the scene is drawn with now.</summary>
    public static SceneLight Current { get; set; } = new();

    /// <summary>The way to the sun.</summary>
    public Vector3 Sun { get; init; } = Vector3.Normalize(new Vector3(-0.45f, 1, -0.35f));

    public Vector3 Sunlight { get; init; } = Vector3.One;

    /// <summary>What remains of the ground's colour in a shadow.</summary>
    public Vector3 Shade { get; init; } = new(0.50f, 0.52f, 0.78f);

    /// <summary>The light on the upper edges of things.</summary>
    public Vector3 Rim { get; init; } = new(0.22f, 0.2f, 0.12f);

    /// <summary>The light line round the dark outline of figures that move, so that no two melt into one on dark ground; black for none.</summary>
    public Vector3 Halo { get; init; }

    public Vector3 Haze { get; init; } = new(0.55f, 0.75f, 0.85f);

    /// <summary>Distances along z at which the haze begins and is full, and how much of the colours it then takes.</summary>
    public Vector3 HazeRange { get; init; } = new(14, 34, 0.55f);

    /// <summary>How dark the corners of the picture are.</summary>
    public float Corners { get; init; } = 0.12f;
}
