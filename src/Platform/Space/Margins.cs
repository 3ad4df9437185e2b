namespace Platform;

/// <summary>Widths that a picture keeps on its four sides when it is stretched, or the free space inside a frame.</summary>
public readonly record struct Margins(float Left, float Top, float Right, float Bottom)
{
    public Margins(float all) : this(all, all, all, all) { }

    public float Across => Left + Right;
    public float Down => Top + Bottom;
}
