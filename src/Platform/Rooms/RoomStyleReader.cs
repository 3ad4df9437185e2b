using System.Numerics;
using Platform.Effects;
using Platform.Models;

namespace Platform.Rooms;

/// <summary>Makes a style of the lines of a chapter. Every name in them is looked up here, so that a mistake has its file and line.</summary>
sealed class RoomStyleReader(ScriptLine heading, List<ScriptLine> lines)
{
    public static readonly string[] GateClips = ["Close", "Open"];

    const float ShortestStep = 0.2f;

    static readonly string[] kinds = ["light", "liquid", "air", "land", "floor", "path", "bank", "blocks", "gate", "detail", "row", "landmark", "lamp"];

    readonly ILookup<string, ScriptLine> byKind = lines.ToLookup(static line => line.Word("what is described"));

    public RoomStyle Read()
    {
        var name = heading.Word("the chapter's name");
        heading.End();
        if (byKind.FirstOrDefault(kind => !kinds.Contains(kind.Key)) is { } unknown)
            throw unknown.First().Error($"'{unknown.Key}' is none of {string.Join(", ", kinds)}");
        return new RoomStyle
        {
            Name = name,
            Light = One("light", ReadLight, "sun", "colour", "shade", "rim", "halo", "haze", "from", "to", "strength", "corners"),
            Liquid = One("liquid", ReadLiquid, "glow", "mesh", "speed", "seams", "plates"),
            Air = One("air", ReadAir),
            Coast = One("land", ReadCoast, "aside", "before", "behind", "rough"),
            Floor = One("floor", ReadFloor),
            Path = One("path", ReadPath, "width", "step", "size", "stray"),
            Bank = One("bank", ReadBank, "lip", "abyss", "joints"),
            Blocks = One("blocks", ReadBlocks, "lone", "joint"),
            Gate = One("gate", ReadGate),
            Details = All("detail", ReadScatter, "size"),
            Rows = All("row", ReadRow, "distance", "step", "size", "islet"),
            Landmarks = All("landmark", ReadLandmark, "size", "islet"),
            Lamps = All("lamp", ReadLamp, "effect"),
        };
    }

    T One<T>(string kind, Func<ScriptLine, T> read, params string[] options) => All(kind, read, options) switch
    {
        [] => throw heading.Error($"this chapter has no line '{kind}'"),
        [var one] => one,
        _ => throw byKind[kind].Last().Error($"there is a line '{kind}' already"),
    };

    List<T> All<T>(string kind, Func<ScriptLine, T> read, params string[] options)
    {
        var all = new List<T>();
        foreach (var line in byKind[kind])
        {
            all.Add(read(line));
            line.End(options);
        }
        return all;
    }

    static SceneLight ReadLight(ScriptLine line)
    {
        var usual = new SceneLight();
        var sun = line.Option("sun", usual.Sun);
        var haze = new Vector3(line.Option("from", 0), line.Option("to", 20), line.Option("strength", usual.HazeRange.Z));
        if (sun.Y <= 0)
            throw line.Error("the sun must stand above the ground");
        if (haze.Y <= haze.X)
            throw line.Error("the haze must be full farther away than it begins");
        return new SceneLight
        {
            Sun = Vector3.Normalize(sun), Sunlight = Tone("colour", usual.Sunlight), Shade = Tone("shade", usual.Shade), Rim = Tone("rim", usual.Rim),
            Halo = Tone("halo", usual.Halo), Haze = Tone("haze", usual.Haze), HazeRange = haze, Corners = line.Option("corners", usual.Corners),
        };

        Vector3 Tone(string option, Vector3 missing) => line.Options.TryGetValue(option, out var text) ? Palette.Tone(line, text) : missing;
    }

    static Liquid ReadLiquid(ScriptLine line) => new(
        line.Colour(), line.Colour(), line.Colour(), line.Colour(), line.Colour("glow", "#00000000"),
        line.AtLeast(ShortestStep, "mesh", 1), line.Option("speed", 1), line.Option("seams", 0.2f), line.Option("plates", 0.7f));

    static string ReadAir(ScriptLine line) => Effect(line, line.Word("the effect"));

    static Coast ReadCoast(ScriptLine line) =>
        new(line.Colour(), line.Option("aside", 1), line.Option("before", 1), line.Option("behind", 5), line.Option("rough", 0));

    static Flooring ReadFloor(ScriptLine line) => new(line.Colour(), line.Colour(), Sprites(line), Sprites(line));

    static Track ReadPath(ScriptLine line) => new(
        line.Colour(), line.Colour(), line.AtLeast(ShortestStep, "width", 1.4f),
        Sprites(line), line.AtLeast(ShortestStep, "step", 1), line.Option("size", 1), line.Option("stray", 0));

    static Bank ReadBank(ScriptLine line) =>
        new([line.Colour(), line.Colour(), line.Colour()], line.Colour("lip", "#FFFFFF"), line.Colour("abyss", "#1C1338"), line.Option("joints", 0));

    static Blocks ReadBlocks(ScriptLine line)
    {
        var joined = Models(line);
        var lone = line.Options.TryGetValue("lone", out var names) ? Models(line.Part(names)) : joined;
        return new Blocks(joined, lone, Model(line.Part(line.Option("joint", ""))));
    }

    static string ReadGate(ScriptLine line)
    {
        var name = Model(line);
        return GateClips.Except(ModelBook.Standard.ClipsOf(name)).FirstOrDefault() is { } missing
            ? throw line.Error($"the gate '{name}' has no clip '{missing}'")
            : name;
    }

    static Scatter ReadScatter(ScriptLine line) =>
        new(Sprites(line), line.Float("the number of them"), line.Option("size", 1), line.HasMore ? line.Choice<Zone>() : Zone.Floor);

    static EdgeRow ReadRow(ScriptLine line) => new(
        line.Choice<Edge>(), Models(line), line.Option("distance", 0.8f), line.AtLeast(ShortestStep, "step", 1.2f), line.Option("size", 1),
        line.Take("built"), line.Option("islet", 0));

    static Landmark ReadLandmark(ScriptLine line) => new(
        line.Choice<Edge>() is var edge and (Edge.Far or Edge.Near) ? edge : throw line.Error("a landmark stands far or near"),
        Model(line), new Vector2(line.Float("how far to the right"), line.Float("how far out")), line.Option("size", 1), line.Option("islet", 0));

    static Lamp ReadLamp(ScriptLine line) => new(
        Model(line), line.Colour(), line.Float("the radius"), line.Options.TryGetValue("effect", out var effect) ? Effect(line, effect) : null);

    static string Effect(ScriptLine line, string name) => EffectBook.Standard.Has(name) ? name : throw line.Error($"there is no effect '{name}'");

    static string Model(ScriptLine line) => Models(line) is [var one] ? one : throw line.Error("only one model can stand here");

    static string[] Models(ScriptLine line) => Names(line, "model", ModelBook.Standard.Has);

    static string[] Sprites(ScriptLine line) => Names(line, "sprite", static name => SpriteBook.Standard.Find(name) != null);

    static string[] Names(ScriptLine line, string kind, Func<string, bool> exists)
    {
        var names = line.Word($"the {kind}").Split(',');
        return names.FirstOrDefault(name => !exists(name)) is { } unknown ? throw line.Error($"there is no {kind} '{unknown}'") : names;
    }
}
