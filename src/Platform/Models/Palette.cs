using System.Numerics;

namespace Platform.Models;

/// <summary>The colours of figures and rooms. Each has four tones: in the light, its own, in the shade, and the line round it.</summary>
public sealed class Palette
{
    /// <summary>A gradient between two colours takes this many rows.</summary>
    public const int GradientRows = 6;

    readonly Dictionary<string, int> rows = [];
    readonly Dictionary<(int, int), int> gradients = [];
    readonly List<Tones> tones = [];

    public readonly record struct Tones(Vector3 Light, Vector3 Base, Vector3 Shade, Vector3 Line);

    /// <summary>All tones; figures name them by their index.</summary>
    public IReadOnlyList<Tones> Rows => tones;

    /// <summary>Grows when a known colour changes.</summary>
    public int Version { get; private set; }

    public bool Has(string name) => rows.ContainsKey(name);

    /// <summary>Reads "material NAME LIGHT BASE SHADE LINE", or one colour for a material that glows.</summary>
    public void Read(ScriptLine line)
    {
        var name = line.Word("the material's name");
        var colours = new List<Vector3>();
        while (line.HasMore)
            colours.Add(Tone(line, line.Word("a colour")));
        line.End();
        Add(name, colours.Count switch
        {
            1 => Glowing(colours[0]),
            4 => new Tones(colours[0], colours[1], colours[2], colours[3]),
            _ => throw line.Error("a material has four colours, or one if it glows"),
        });
    }

    public int Row(ScriptLine line, string name) =>
        rows.TryGetValue(name, out var row) ? row : throw line.Error($"there is no material '{name}'");

    public int Row(string name) => rows.TryGetValue(name, out var row) ? row : throw new ArgumentException($"There is no material \"{name}\".");

    /// <summary>The first of the rows that lead from one colour to another.</summary>
    public int Gradient(int from, int to)
    {
        if (gradients.TryGetValue((from, to), out var first))
            return first;

        first = tones.Count;
        gradients[(from, to)] = first;
        tones.AddRange(new Tones[GradientRows]);
        Blend(from, to, first);
        return first;
    }

    void Blend(int from, int to, int first)
    {
        var (a, b) = (tones[from], tones[to]);
        for (var step = 0; step < GradientRows; step++)
        {
            var t = step / (GradientRows - 1f);
            tones[first + step] = new Tones(
                Vector3.Lerp(a.Light, b.Light, t), Vector3.Lerp(a.Base, b.Base, t), Vector3.Lerp(a.Shade, b.Shade, t), Vector3.Lerp(a.Line, b.Line, t));
        }
    }

    void Add(string name, Tones added)
    {
        if (rows.TryAdd(name, tones.Count))
        {
            tones.Add(added);
            return;
        }
        tones[rows[name]] = added;
        foreach (var ((from, to), first) in gradients)
            Blend(from, to, first);
        Version++;
    }

    /// <summary>A colour that glows is hardly darker in the shade.</summary>
    static Tones Glowing(Vector3 colour) =>
        new(Vector3.Lerp(colour, Vector3.One, 0.35f), colour, colour * new Vector3(0.95f, 0.87f, 0.88f), colour * new Vector3(0.42f, 0.25f, 0.3f));

    public static Vector3 Tone(ScriptLine line, string text) =>
        Colour.TryParse(text, out var colour) ? new Vector3(colour.R, colour.G, colour.B) : throw line.Error($"'{text}' is no colour");
}
