using System.Numerics;

namespace Platform;

/// <summary>A glyph to paint. Its origin, on the baseline, counts from the upper left corner of the text's box, down.</summary>
public readonly record struct TextGlyph(Typeface Typeface, ushort Id, Vector2 Origin, float Size, Colour? Colour);

/// <summary>
/// A text broken into lines and placed in a box, in canvas units. What is measured here is what is drawn. Places count from the upper left
/// corner of the box, down.
/// </summary>
public sealed class TextLayout
{
    const float CapHeight = 0.727f;
    const float LineHeight = 1.28f;
    const float SmallestFit = 0.55f;

    /// <summary>The size down to which a single word may go, such as a name: it can't be broken, and would cover what stands beside it.</summary>
    const float SmallestWord = 18;

    /// <summary>The part of its box's height that a text meant for one line may take when it has to be broken.</summary>
    const float BrokenHeight = 0.75f;

    const float FitStep = 0.05f;
    const float BalanceStep = 0.05f;

    /// <summary>Absorbs rounding, so that a text fits the width that was measured for it.</summary>
    const float Slack = 0.01f;

    /// <summary>A line with the index of its first character among the visible ones.</summary>
    public readonly record struct Line(int First, float Top, float Height, float Left, float Width);

    /// <summary>The place of a visible character on its line.</summary>
    public readonly record struct Character(float X, float Width);

    readonly TextWords words;

    TextLayout(TextWords words, Vector2 box, Alignment alignment, TextOptions options)
    {
        this.words = words;
        var rows = ChooseRows(box, options);
        Characters = new Character[words.Characters];
        Lines = new Line[rows.Count];
        Preferred = new Vector2(MathF.Ceiling(rows.Max(row => row.Width) * Fit), MathF.Ceiling(rows.Sum(row => row.Size) * LineHeight * Fit));
        Overflows = rows.Max(row => row.Width) * Fit > box.X + 1 || Height(rows) * Fit > box.Y + 1;
        Glyphs = Place(rows, box, alignment);
        FillGaps();
    }

    /// <summary>The room that the lines need.</summary>
    public Vector2 Preferred { get; }

    /// <summary>Whether the text reaches beyond its box, even at the size that it was given.</summary>
    public bool Overflows { get; }

    public Line[] Lines { get; }
    public Character[] Characters { get; }
    public TextGlyph[] Glyphs { get; }

    /// <summary>The number of characters without tags.</summary>
    public int Visible => Characters.Length;

    /// <summary>The factor by which the text was made smaller to fit.</summary>
    public float Fit { get; private set; } = 1;

    /// <summary>The top of the capitals of a size, seen from their baseline.</summary>
    public static float CapTop(float size) => -size * CapHeight;

    public static TextLayout Create(string text, TextStyle style, Vector2 box, Alignment alignment = Alignment.TopLeft, TextOptions options = TextOptions.None)
    {
        var runs = options.HasFlag(TextOptions.Literal) ? [new TextRun(text, style.Size, null)] : TextMarkup.Read(text, style.Size);
        return new TextLayout(new TextWords(runs, style), box, alignment, options);
    }

    /// <summary>Tries out smaller sizes and narrower lines until the text stands well in its box.</summary>
    List<TextWords.Row> ChooseRows(Vector2 box, TextOptions options)
    {
        var (wraps, shrinks) = (options.HasFlag(TextOptions.Wraps), options.HasFlag(TextOptions.Shrinks));
        var rows = words.Break(Limit());
        while (shrinks && !Fits(rows) && Fit - FitStep >= SmallestFit - Slack)
        {
            Fit -= FitStep;
            rows = words.Break(Limit());
        }
        if (shrinks && !wraps && !Fits(rows))
        {
            // What can't be made small enough on one line is broken into several.
            if (words.All.Count > 1)
            {
                Fit = 1;
                return ChooseRows(box with { Y = box.Y * BrokenHeight }, options | TextOptions.Wraps | TextOptions.Balances);
            }
            Fit = Math.Min(Fit, Math.Max(box.X / rows[0].Width, SmallestWord / rows[0].Size));
        }
        if (wraps && words.SplitWide(Limit()))
            rows = words.Break(Limit());
        return wraps && options.HasFlag(TextOptions.Balances) ? Balanced(rows, Limit()) : rows;

        float Limit() => wraps ? box.X / Fit + Slack : float.MaxValue;

        bool Fits(List<TextWords.Row> rows) => rows.Max(row => row.Width) * Fit <= box.X + Slack && Height(rows) * Fit <= box.Y + Slack;
    }

    /// <summary>Makes the lines as narrow as they can be without becoming more.</summary>
    List<TextWords.Row> Balanced(List<TextWords.Row> rows, float limit)
    {
        for (var part = 1 - BalanceStep; rows.Count > 1 && part > 0; part -= BalanceStep)
        {
            var narrower = words.Break(limit * part);
            if (narrower.Count > rows.Count || narrower.Max(row => row.Width) > limit * part)
                break;
            rows = narrower;
        }
        return rows;
    }

    /// <summary>From the top of the first line's capitals to the last baseline.</summary>
    static float Height(List<TextWords.Row> rows) => CapHeight * rows[0].Size + rows.Skip(1).Sum(row => row.Size * LineHeight);

    TextGlyph[] Place(List<TextWords.Row> rows, Vector2 box, Alignment alignment)
    {
        var glyphs = new List<TextGlyph>(words.Characters);
        // A box that is exactly as high as its lines shows them with equal room above and below the capitals.
        var spare = box.Y - Height(rows) * Fit;
        var margin = (LineHeight - CapHeight) / 2 * rows[0].Size * Fit;
        var baseline = alignment.Down() switch { 0 => margin, 1 => spare - margin, _ => spare / 2 } + CapHeight * rows[0].Size * Fit;
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i];
            var height = row.Size * LineHeight * Fit;
            baseline += i > 0 ? height : 0;
            var left = (box.X - row.Width * Fit) * alignment.Across();
            var top = baseline - row.Size * Fit * (CapHeight + LineHeight) / 2;
            Lines[i] = new Line(words.All[row.First].Character, top, height, left, row.Width * Fit);
            PlaceRow(row, left, baseline, glyphs);
        }
        return [.. glyphs];
    }

    void PlaceRow(TextWords.Row row, float left, float baseline, List<TextGlyph> glyphs)
    {
        var (x, previous) = (left + words.Indent(row.First) * Fit, -1);
        foreach (var index in words.VisualOrder(row))
        {
            // The gap belongs to the word that is read later, whichever stands on the left.
            x += previous < 0 ? 0 : words.All[Math.Max(index, previous)].Gap * Fit;
            previous = index;
            for (var p = words.All[index].First; p < words.All[index].End; p++)
            {
                PlacePiece(words.Pieces[p], x, baseline, glyphs);
                x += words.Pieces[p].Width * Fit;
            }
        }
    }

    void PlacePiece(in TextWords.Piece piece, float x, float baseline, List<TextGlyph> glyphs)
    {
        var (size, tracking) = (piece.Size * Fit, piece.Tracking * Fit);
        for (var i = piece.From; i < piece.To; i++)
        {
            var glyph = piece.Shape.Glyphs[i];
            var at = x + (glyph.X - piece.Start) * size + tracking * (i - piece.From);
            glyphs.Add(new TextGlyph(glyph.Typeface, glyph.Id, new Vector2(at, baseline + glyph.Y * size), size, piece.Colour));
            Characters[piece.FirstCharacter + glyph.Character] = new Character(at, (piece.EndOf(i) - glyph.X) * size + tracking);
        }
    }

    /// <summary>Spaces fill the room up to the next letter; letters that joined the one before them stand at its end.</summary>
    void FillGaps()
    {
        for (var line = 0; line < Lines.Length; line++)
        {
            var end = line + 1 < Lines.Length ? Lines[line + 1].First : Characters.Length;
            var x = Lines[line].Left;
            for (var i = Lines[line].First; i < end; i++)
            {
                if (Characters[i].Width == 0)
                    Characters[i] = new Character(x, i + 1 < end && Characters[i + 1].Width > 0 ? Math.Max(0, Characters[i + 1].X - x) : 0);
                x = Characters[i].X + Characters[i].Width;
            }
        }
    }
}
