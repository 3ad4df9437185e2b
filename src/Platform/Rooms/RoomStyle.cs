using System.Numerics;
using Platform.Models;

namespace Platform.Rooms;

/// <summary>How the rooms of a chapter look. content/chapters/README.md explains how one is written.</summary>
public sealed class RoomStyle
{
    /// <summary>The bool of a gate's animator that opens and closes it.</summary>
    public const string Opened = "Opened";

    static readonly Lazy<Dictionary<string, RoomStyle>> standard = new(() =>
    {
        var all = new Dictionary<string, RoomStyle>();
        foreach (var (file, text) in ContentTexts.In("chapters"))
            Read(file, text, all);
        return all;
    });

    /// <summary>The styles that come with the program, by their names.</summary>
    public static Dictionary<string, RoomStyle> Standard => standard.Value;

    public required string Name { get; init; }

    /// <summary>The distances of its haze count from the far edge of a room.</summary>
    public required SceneLight Light { get; init; }
    public required Liquid Liquid { get; init; }

    /// <summary>The effect that drifts over the room; its particles begin in a box that is to be given the room's size.</summary>
    public required string Air { get; init; }

    internal Coast Coast { get; init; } = null!;
    internal Flooring Floor { get; init; } = null!;
    internal Track Path { get; init; } = null!;
    internal Bank Bank { get; init; } = null!;
    internal Blocks Blocks { get; init; } = null!;
    internal string Gate { get; init; } = "";

    internal List<Scatter> Details { get; init; } = [];
    internal List<EdgeRow> Rows { get; init; } = [];
    internal List<Landmark> Landmarks { get; init; } = [];
    internal List<Lamp> Lamps { get; init; } = [];

    /// <summary>Adds the styles of a text; later ones replace earlier ones of the same name.</summary>
    public static void Read(string file, string text, Dictionary<string, RoomStyle> into)
    {
        foreach (var (heading, lines) in ContentTexts.Blocks(file, text, "chapter"))
        {
            var style = new RoomStyleReader(heading, lines).Read();
            into[style.Name] = style;
        }
    }

    /// <summary>A closed gate, to be put at <see cref="Room.Exit"/>. Its animator follows <see cref="Opened"/>.</summary>
    public Animator MakeGate()
    {
        var model = ModelBook.Standard.Find(Gate)!;
        var gate = new SceneObject("Gate");
        gate.Add(new ModelRenderer { Model = model });
        var plan = new AnimatorPlan(
            RoomStyleReader.GateClips.Select(name => new AnimatorState(name, model.Movements.First(clip => clip.Name == name))),
            new AnimatorTransition("Close", "Open", When: static animator => animator.GetBool(Opened)),
            new AnimatorTransition("Open", "Close", When: static animator => !animator.GetBool(Opened)));
        return gate.Add(new Animator { Plan = plan });
    }
}

/// <summary>Water, mire or lava: a net of seams drifts over it, and where its meshes are widest, plates float.</summary>
/// <param name="Glow">The light that it throws on its shores; its alpha is the strength.</param>
/// <param name="Mesh">The size of the net's meshes, in cells.</param>
/// <param name="SeamWidth">How much of the surface the seams take, and from where on plates begin; both from 0 to 1.</param>
public sealed record Liquid(Colour Deep, Colour Shallow, Colour Seam, Colour Plate, Colour Glow, float Mesh, float Speed, float SeamWidth, float PlateFrom);

/// <summary>The land that the room lies on, and how far it reaches beyond the room's edges before the liquid begins.</summary>
sealed record Coast(Colour Ground, float Aside, float Before, float Behind, float Rough);

/// <summary>The two lists of tiles take turns as on a chessboard.</summary>
sealed record Flooring(Colour Ground, Colour Edge, string[] Even, string[] Odd);

/// <summary>The worn way, and the stones or planks that lie along it.</summary>
sealed record Track(Colour Ground, Colour Edge, float Width, string[] Steps, float Step, float StepSize, float Stray);

/// <summary>The face of the land where it drops to the liquid or into a pit, and the lip above it.</summary>
/// <param name="Joints">The length of the stones that it is laid of; 0 for earth, over which the lip hangs in tufts.</param>
sealed record Bank(Colour[] Layers, Colour Lip, Colour Abyss, float Joints);

/// <summary>What stands on a wall's cell, on one without neighbours, and between two that meet.</summary>
sealed record Blocks(string[] Joined, string[] Lone, string Joint);

enum Zone { Floor, Outside, Liquid }

/// <summary>Painted details; the count is that for 100 cells of their zone.</summary>
sealed record Scatter(string[] Sprites, float Count, float Size, Zone Zone);

/// <summary>The way leads from the gate to where one leaves the room.</summary>
enum Edge { Side, Far, Near, Way }

/// <summary>Things in a row along an edge, outside the room.</summary>
/// <param name="IsBuilt">Stands in line and faces the room, as a fence does; otherwise it has grown, each a little different.</param>
/// <param name="Islet">The radius of the land that each brings with it.</param>
sealed record EdgeRow(Edge Edge, string[] Models, float Distance, float Step, float Size, bool IsBuilt, float Islet);

/// <summary>A single thing, at a place that counts from the middle of the far or the near edge, outwards.</summary>
sealed record Landmark(Edge Edge, string Model, Vector2 Place, float Size, float Islet);

/// <summary>Wherever this model stands, it lights the ground round it, and its effect plays.</summary>
sealed record Lamp(string Model, Colour Light, float Radius, string? Effect);
