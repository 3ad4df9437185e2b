using System.Globalization;
using Material.Icons;
using SkiaSharp;

namespace Platform;

/// <summary>Reads the words, numbers and shapes of sprite descriptions.</summary>
static class ShapeReader
{
    /// <summary>The width of the grid on which the Material icons are drawn.</summary>
    const float GlyphGrid = 24;

    public static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Words of the form "name" or "name=value", where only some names are known.</summary>
    public static Dictionary<string, string> Options(string[] words, params ReadOnlySpan<string> known)
    {
        Dictionary<string, string> options = [];
        foreach (var parts in words.Select(word => word.Split('=', 2)))
        {
            if (!known.Contains(parts[0]))
                throw new FormatException($"there is no option '{parts[0]}' here");
            if (!options.TryAdd(parts[0], parts.Length > 1 ? parts[1] : ""))
                throw new FormatException($"the option '{parts[0]}' is given twice");
        }
        return options;
    }

    public static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var number)
        ? number : throw new FormatException($"'{text}' is no number");

    public static float[] Numbers(string text, char separator = ',') =>
        [.. text.Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    /// <summary>A shape, with those options applied that change its outline.</summary>
    public static SKPath Read(string shape, Dictionary<string, string> options, SKSize size)
    {
        var path = ReadShape(shape);
        if (options.ContainsKey("half"))
            path = JoinMirrored(path, size.Width);
        if (options.TryGetValue("pen", out var width))
            path = Stroked(path, Number(width));
        if (options.TryGetValue("round", out var radius))
            path = Rounded(path, Number(radius));
        if (options.TryGetValue("turn", out var angle))
            path = Moved(path, SKMatrix.CreateRotationDegrees(Number(angle), size.Width / 2, size.Height / 2));
        return path;
    }

    public static SKMatrix Mirror(float width) => new(-1, 0, width, 0, 1, 0, 0, 0, 1);

    public static SKPath Moved(SKPath path, SKMatrix matrix)
    {
        var moved = new SKPath();
        path.Transform(in matrix, moved);
        return moved;
    }

    static SKPath ReadShape(string text)
    {
        if (text == "")
            throw new FormatException("the layer has no shape");
        if (char.IsUpper(text[0]))
            return SKPath.ParseSvgPathData(text) ?? throw new FormatException($"'{text}' is no path");

        var words = Words(text);
        if (words[0] == "glyph")
            return Glyph(words[1], Number(words[2]), Number(words[3]), Number(words[4]));

        var n = Numbers(text[words[0].Length..], ' ');
        using var builder = new SKPathBuilder();
        switch (words[0])
        {
            case "box":
                builder.AddRoundRect(SKRect.Create(n[0], n[1], n[2], n[3]), n[4], n[4]);
                break;
            case "oval":
                builder.AddOval(new SKRect(n[0] - n[2], n[1] - n[3], n[0] + n[2], n[1] + n[3]));
                break;
            case "star":
                builder.AddPoly(StarPoints(n[0], n[1], n[2], n[3], (int)n[4]), true);
                break;
            default:
                throw new FormatException($"'{words[0]}' is no shape");
        }
        return builder.Detach();
    }

    /// <summary>A shape of the Material icon set.</summary>
    static SKPath Glyph(string name, float x, float y, float size)
    {
        if (!Enum.TryParse<MaterialIconKind>(name, ignoreCase: true, out var kind))
            throw new FormatException($"there is no Material icon '{name}'");
        using var path = SKPath.ParseSvgPathData(MaterialIconDataProvider.GetData(kind));
        return Moved(path, SKMatrix.CreateScaleTranslation(size / GlyphGrid, size / GlyphGrid, x, y));
    }

    static SKPoint[] StarPoints(float x, float y, float outer, float inner, int points) =>
        [.. Enumerable.Range(0, points * 2).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / points);
            var radius = i % 2 == 0 ? outer : inner;
            return new SKPoint(x + radius * sin, y - radius * cos);
        })];

    /// <summary>Completes an outline whose left half runs from the top to the bottom of the middle axis.</summary>
    static SKPath JoinMirrored(SKPath half, float width)
    {
        using var mirrored = Moved(half, Mirror(width));
        using var reversed = new SKPathBuilder();
        reversed.ReverseAddPath(mirrored);
        using var back = reversed.Detach();
        using var whole = new SKPathBuilder();
        whole.AddPath(half, SKPathAddMode.Append);
        whole.AddPath(back, SKPathAddMode.Extend);
        whole.Close();
        return whole.Detach();
    }

    /// <summary>The area that a round pen covers on its way along the path.</summary>
    static SKPath Stroked(SKPath path, float width)
    {
        using var pen = new SKPaint
        {
            Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
        };
        using var outline = pen.GetFillPath(path, 4f);
        return outline.Simplify();
    }

    static SKPath Rounded(SKPath path, float radius)
    {
        using var pen = new SKPaint { PathEffect = SKPathEffect.CreateCorner(radius) };
        return pen.GetFillPath(path, 4f);
    }
}
