namespace Platform.Models;

/// <summary>How a part of a figure looks, apart from its shape.</summary>
/// <param name="Tone">Its row of the palette, or the first one of its gradient.</param>
public sealed record PartStyle(int Tone)
{
    /// <summary>Whether the colour runs through <see cref="Palette.GradientRows"/> rows from the top to the foot.</summary>
    public bool IsGradient { get; init; }

    /// <summary>The width of the dark line, as a share of the usual one.</summary>
    public float Line { get; init; } = 1;

    /// <summary>How bright the spot is in which it mirrors the sun, from 0 to 1.</summary>
    public float Gloss { get; init; }

    /// <summary>Whether each triangle is lit as one flat face.</summary>
    public bool IsFaceted { get; init; }

    /// <summary>Paint lies on the solid part before it, and over earlier paint.</summary>
    public bool IsPaint { get; init; }

    /// <summary>The moods in which it shows.</summary>
    public Moods Moods { get; init; } = Moods.Any;
}
