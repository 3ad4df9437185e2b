namespace Platform;

/// <summary>
/// How a text looks, in canvas units. The face runs from the top colour to the bottom colour. Text with an outline is set
/// fatter and rounder.
/// </summary>
public sealed record TextStyle(
    FontWeight Weight, float Size, Colour Top, Colour Bottom, float Outline = 0, Colour OutlineColour = default)
{
    public TextStyle(FontWeight weight, float size, Colour colour) : this(weight, size, colour, colour) { }

    /// <summary>How much wider an outlined letter is drawn, as a part of its size.</summary>
    public float Fatness => Outline > 0 ? 0.035f : 0;
}

[Flags]
public enum TextOptions
{
    None = 0,
    /// <summary>Breaks lines at the width of the box.</summary>
    Wraps = 1,
    /// <summary>Makes the text smaller when it does not fit the box, down to 55 %.</summary>
    Shrinks = 2,
    /// <summary>Breaks into lines of about equal length.</summary>
    Balances = 4,
    /// <summary>Shows tags as they are written, for text by other players.</summary>
    Literal = 8,
}
