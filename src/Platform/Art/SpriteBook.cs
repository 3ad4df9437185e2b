using Platform.Models;
using SkiaSharp;

namespace Platform;

/// <summary>
/// All sprites that are written as text, in the form that content/interface/icons.txt explains. Each is built when it is
/// first asked for, so the order of files and blocks doesn't matter. Faults name the file and the line.
/// </summary>
public sealed class SpriteBook
{
    /// <summary>A sprite's lines; the variant is the word that stands for each $ in them.</summary>
    sealed record Block(string File, int Line, string Variant, Dictionary<string, string> Options, string[] Layers);

    static readonly Lazy<SpriteBook> standard = new(LoadStandard);

    readonly Dictionary<string, Tones> materials = [];
    readonly Dictionary<string, Block> blocks = [];
    readonly Dictionary<string, SpriteArt?> built = [];

    /// <summary>The sprites that come with the program.</summary>
    public static SpriteBook Standard => standard.Value;

    /// <summary>The names of all sprites in the order of the files.</summary>
    public IEnumerable<string> Names => blocks.Keys;

    public SpriteArt this[string name] => Find(name) ?? throw new ArgumentException($"there is no sprite '{name}'");

    public SpriteArt? Find(string name)
    {
        if (built.TryGetValue(name, out var known))
            return known ?? throw new FormatException($"the sprite '{name}' uses itself");
        if (!blocks.TryGetValue(name, out var block))
            return null;

        built[name] = null;
        try
        {
            return built[name] = Build(name, block);
        }
        finally
        {
            if (built[name] == null)
                built.Remove(name);
        }
    }

    static SpriteBook LoadStandard()
    {
        var book = new SpriteBook();
        foreach (var (file, text) in ContentTexts.In("interface"))
            book.Read(file, text);
        return book;
    }

    /// <summary>Adds the materials and sprites of a text. A later sprite replaces one of the same name.</summary>
    public void Read(string file, string text)
    {
        var lines = text.ReplaceLineEndings("\n").Split('\n');
        for (var first = 0; first < lines.Length;)
        {
            var end = first + 1;
            while (end < lines.Length && lines[end].StartsWith(' '))
                end++;
            if (lines[first] != "" && lines[first][0] != '#')
            {
                var heading = ShapeReader.Words(lines[first]);
                var layers = lines[(first + 1)..end];
                var line = first + 1;
                At(file, line, () => ReadBlock(file, line, heading, layers));
            }
            first = end;
        }
    }

    void ReadBlock(string file, int line, string[] heading, string[] layers)
    {
        if (heading[0] == "material")
        {
            var tones = heading[2..].Select(word => Colour.Parse(word).ToSkia()).ToArray();
            materials[heading[1]] = tones.Length == 1
                ? new Tones(tones[0], tones[0], tones[0], tones[0], IsFlat: true)
                : new Tones(tones[0], tones[1], tones[2], tones[3], IsFlat: false);
            return;
        }
        if (heading[0] != "sprite")
            throw new FormatException($"'{heading[0]}' begins neither a material nor a sprite");
        if (layers.Length == 0)
            throw new FormatException($"'{heading[1]}' has no layers");

        var options = ShapeReader.Options(heading[2..], "size", "turn", "line", "drop", "cut", "for");
        foreach (var variant in options.GetValueOrDefault("for", "").Split(','))
        {
            var name = heading[1].Replace("$", variant);
            blocks[name] = new Block(file, line, variant, options, layers);
            built.Remove(name);
        }
    }

    SpriteArt Build(string name, Block block)
    {
        var size = new SKSize(100, 100);
        var margins = new Margins();
        var outline = 4f;
        var drop = 3f;
        var turn = SKMatrix.Identity;
        At(block.File, block.Line, () =>
        {
            var options = block.Options;
            var sides = ShapeReader.Numbers(options.GetValueOrDefault("size", "100,100"));
            var cut = ShapeReader.Numbers(options.GetValueOrDefault("cut", "0,0,0,0"));
            size = new SKSize(sides[0], sides[1]);
            margins = new Margins(cut[0], cut[1], cut[2], cut[3]);
            outline = ShapeReader.Number(options.GetValueOrDefault("line", "4"));
            drop = ShapeReader.Number(options.GetValueOrDefault("drop", "3"));
            turn = SKMatrix.CreateRotationDegrees(ShapeReader.Number(options.GetValueOrDefault("turn", "0")), size.Width / 2, size.Height / 2);
        });

        var layers = new List<ArtLayer>();
        for (var i = 0; i < block.Layers.Length; i++)
        {
            var line = block.Layers[i].Replace("$", block.Variant);
            At(block.File, block.Line + 1 + i, () => ReadLayer(line, size, turn, layers));
        }
        return new SpriteArt(name, size, margins, outline, drop, layers);
    }

    void ReadLayer(string line, SKSize size, SKMatrix turn, List<ArtLayer> into)
    {
        var parts = line.Split('|');
        var words = ShapeReader.Words(parts[0]);
        if (words[0] == "use")
        {
            into.AddRange(UseLayers(this[words[1]], ShapeReader.Options(words[2..], "at", "size", "turn"), turn));
            return;
        }
        if (parts.Length != 2)
            throw new FormatException("a layer needs one '|' before its shape");
        if (!materials.TryGetValue(words[0], out var tones))
            throw new FormatException($"there is no material '{words[0]}'");

        var options = ShapeReader.Options(words[1..], "in", "half", "twin", "pen", "round", "turn", "blur");
        var path = ShapeReader.Read(parts[1].Trim(), options, size);
        var blur = ShapeReader.Number(options.GetValueOrDefault("blur", "0"));
        var layer = new ArtLayer(tones, ShapeReader.Moved(path, turn), options.ContainsKey("in"), blur);
        into.Add(layer);
        if (options.ContainsKey("twin"))
            into.Add(layer with { Path = ShapeReader.Moved(path, ShapeReader.Mirror(size.Width).PostConcat(turn)) });
    }

    /// <summary>The layers of another sprite, scaled to a size, turned and moved to a centre.</summary>
    static IEnumerable<ArtLayer> UseLayers(SpriteArt used, Dictionary<string, string> options, SKMatrix turn)
    {
        var at = ShapeReader.Numbers(options.GetValueOrDefault("at", "50,50"));
        var scale = ShapeReader.Number(options.GetValueOrDefault("size", "100")) / used.Width;
        var matrix = SKMatrix.CreateTranslation(-used.Width / 2, -used.Height / 2)
            .PostConcat(SKMatrix.CreateScale(scale, scale))
            .PostConcat(SKMatrix.CreateRotationDegrees(ShapeReader.Number(options.GetValueOrDefault("turn", "0"))))
            .PostConcat(SKMatrix.CreateTranslation(at[0], at[1]))
            .PostConcat(turn);
        return used.Layers.Select(layer => layer with { Path = ShapeReader.Moved(layer.Path, matrix) });
    }

    /// <summary>Gives a fault in the text its place; one that already has a place (in a used sprite) keeps it.</summary>
    static void At(string file, int line, Action read)
    {
        try
        {
            read();
        }
        catch (Exception e) when (e is FormatException or ArgumentException or IndexOutOfRangeException && e is not ContentFault)
        {
            throw new ContentFault(file, line, e is IndexOutOfRangeException ? "a word or number is missing" : e.Message, e);
        }
    }
}
