namespace Desktop.Gpu;

/// <summary>A texture and the part of it that shows something; all from 0 to 1, with the first pixel row at 0.</summary>
readonly record struct Picture(uint Texture, float Left, float Top, float Right, float Bottom)
{
    /// <summary>A part of the picture; each side from 0 to 1, y up.</summary>
    public Picture Part(Platform.Rect part) => this with
    {
        Left = Left + (Right - Left) * part.Left,
        Right = Left + (Right - Left) * part.Right,
        Top = Bottom + (Top - Bottom) * part.Top,
        Bottom = Bottom + (Top - Bottom) * part.Bottom,
    };
}
