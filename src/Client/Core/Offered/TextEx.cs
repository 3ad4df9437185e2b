using System.Globalization;
using System.Numerics;
using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>
/// Offered to authors: finds what lies under a place in a text that is laid out. Places count from the upper left corner of its box, down.
/// </summary>
public static class TextEx
{
    /// <summary>The boundary between characters that is nearest to the pointer.</summary>
    public static int GetCharacterIndex(this Label label, PointerInfo pointer)
    {
        var point = label.Rect.FromScreen(pointer.Position);
        var area = label.Rect.Local;
        return label.Measure(label.Text, area.Size).GetCharacterIndexFromPosition(new Vector2(point.X - area.Left, area.Top - point.Y));
    }

    public static int GetCharacterIndexFromPosition(this TextLayout layout, Vector2 position)
    {
        var line = layout.GetUnclampedCharacterLineFromPosition(position);
        if (layout.Lines.Length == 0 || line < 0)
            return 0;
        if (line >= layout.Lines.Length)
            return layout.Visible;

        var end = layout.GetLineEndPosition(line);
        for (var i = layout.Lines[line].First; i < end; i++)
            if (position.X < layout.Characters[i].X + layout.Characters[i].Width / 2)
                return i;

        return end;
    }

    /// <summary>The line at a place; -1 above the text and the number of lines below it. In a gap the nearer line counts.</summary>
    public static int GetUnclampedCharacterLineFromPosition(this TextLayout layout, Vector2 position)
    {
        var bottomBefore = 0f;
        for (var i = 0; i < layout.Lines.Length; i++)
        {
            var line = layout.Lines[i];
            if (position.Y < line.Top)
                return position.Y < (line.Top + bottomBefore) / 2 ? i - 1 : i;

            bottomBefore = line.Top + line.Height;
            if (position.Y < bottomBefore)
                return i;
        }

        return layout.Lines.Length;
    }

    /// <summary>Where a line ends: before the last character of it when another line follows.</summary>
    public static int GetLineEndPosition(this TextLayout layout, int line)
    {
        var next = Math.Max(line, 0) + 1;
        return next < layout.Lines.Length ? layout.Lines[next].First - 1 : layout.Visible;
    }

    /// <summary>Reads "RRGGBB". <see cref="StringEx.HexToColor"/> is the one for texts with a "#".</summary>
    public static Colour HexToColor(string text)
    {
        return new Colour(Part(0), Part(2), Part(4));

        float Part(int at) => byte.Parse(text.AsSpan(at, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
    }
}
