using System.Numerics;
using Platform.Models;
using SkiaSharp;

namespace Platform.Rooms;

/// <summary>What a row of things along the edges of a room consists of.</summary>
/// <param name="Distance">How far outside the room it stands.</param>
/// <param name="Step">From one to the next.</param>
public sealed record EdgeRow(string Model, float Distance, float Step, float Size);

/// <summary>A painted detail of the ground or a small thing that stands on it, scattered over the free cells.</summary>
public sealed record Scatter(string Name, int Count, float Size);

/// <summary>How the rooms of a chapter look. content/chapters/meadow.txt explains how one is written.</summary>
public sealed class RoomStyle
{
    const string ResourceFolder = "chapters/";

    static readonly Lazy<Dictionary<string, RoomStyle>> standard = new(LoadStandard);

    public required string Name { get; init; }
    public SceneLight Light { get; private set; } = new();

    /// <summary>The two tones of the floor, the ground outside, and what lies beyond it.</summary>
    internal SKColor[] Floor { get; private set; } = [];

    /// <summary>The two tones of the worn path.</summary>
    internal SKColor[] Path { get; private set; } = [];
    internal float PathWidth { get; private set; } = 1.6f;

    /// <summary>Surface, depth, foam and bank.</summary>
    internal SKColor[] Water { get; private set; } = [];

    public string WallMaterial { get; private set; } = "rock";
    public string CapMaterial { get; private set; } = "moss";
    public float WallHeight { get; private set; } = 0.8f;
    public bool HasFacets { get; private set; }
    public string Gate { get; private set; } = "";
    public List<Scatter> Details { get; } = [];
    public List<Scatter> Props { get; } = [];
    public List<EdgeRow> Sides { get; } = [];
    public List<EdgeRow> Far { get; } = [];

    /// <summary>The styles that come with the program, by their names.</summary>
    public static Dictionary<string, RoomStyle> Standard => standard.Value;

    static Dictionary<string, RoomStyle> LoadStandard()
    {
        var all = new Dictionary<string, RoomStyle>();
        var assembly = typeof(RoomStyle).Assembly;
        foreach (var file in assembly.GetManifestResourceNames().Where(name => name.StartsWith(ResourceFolder, StringComparison.Ordinal)).Order(StringComparer.Ordinal))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            Read(file, reader.ReadToEnd(), all);
        }
        return all;
    }

    /// <summary>Adds the styles of a text; later ones replace earlier ones of the same name.</summary>
    public static void Read(string file, string text, Dictionary<string, RoomStyle> into)
    {
        RoomStyle? style = null;
        foreach (var line in ScriptLine.Split(file, text))
            if (!line.IsIndented)
            {
                if (!line.Take("chapter"))
                    throw line.Error($"'{line.Peek}' begins no chapter");
                style = new RoomStyle { Name = line.Word("the chapter's name") };
                line.End();
                into[style.Name] = style;
            }
            else
                (style ?? throw line.Error("this line belongs to no chapter")).Read(line);
    }

    void Read(ScriptLine line)
    {
        var kind = line.Word("what is described");
        switch (kind)
        {
            case "light":
                Light = new SceneLight
                {
                    Sun = Vector3.Normalize(line.Option("sun", new Vector3(-0.45f, 1, -0.35f))), Sunlight = Tone(line, "colour", "#FFFFFF"),
                    Shade = Tone(line, "shade", "#8085C7"), Rim = Tone(line, "rim", "#38331E"), Haze = Tone(line, "haze", "#8CBFD9"),
                    HazeRange = new Vector3(line.Option("from", 14), line.Option("to", 34), line.Option("strength", 0.5f)), Corners = line.Option("corners", 0.12f),
                };
                line.End("sun", "colour", "shade", "rim", "haze", "from", "to", "strength", "corners");
                break;
            case "floor":
                Floor = Colours(line, 4);
                line.End();
                break;
            case "path":
                Path = Colours(line, 2);
                PathWidth = line.Option("width", 1.6f);
                line.End("width");
                break;
            case "water":
                Water = Colours(line, 4);
                line.End();
                break;
            case "wall":
                (WallMaterial, CapMaterial) = (line.Word("the material"), line.Option("cap", ""));
                (WallHeight, HasFacets) = (line.Option("height", 0.8f), line.Take("facets"));
                line.End("cap", "height");
                break;
            case "gate":
                Gate = line.Word("the model");
                line.End();
                break;
            case "detail" or "prop":
                (kind == "detail" ? Details : Props).Add(new Scatter(line.Word("the name"), (int)line.Float("the number of them"), line.Option("size", 1)));
                line.End("size");
                break;
            case "side" or "far":
                (kind == "side" ? Sides : Far).Add(
                    new EdgeRow(line.Word("the model"), line.Option("distance", 0.8f), MathF.Max(line.Option("step", 1.2f), 0.3f), line.Option("size", 1)));
                line.End("distance", "step", "size");
                break;
            default:
                throw line.Error($"'{kind}' is none of light, floor, path, water, wall, gate, detail, prop, side, far");
        }
    }

    static Vector3 Tone(ScriptLine line, string option, string missing) => Palette.Tone(line, line.Option(option, missing));

    static SKColor[] Colours(ScriptLine line, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => Palette.Tone(line, line.Word("a colour")) * 255).Select(c => new SKColor((byte)c.X, (byte)c.Y, (byte)c.Z))];
}
