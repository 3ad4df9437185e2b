using System.Numerics;
using Platform.Models;

namespace Platform.Rooms;

/// <summary>A thing that stands in or round a room and never moves.</summary>
public readonly record struct RoomProp(Model Model, Matrix4x4 Place);

/// <summary>All that a room needs to be drawn, made at once from its style, cells and seed.</summary>
public sealed class RoomBuild
{
    const float Grain = 0.19f;

    readonly Random random;
    readonly Room room;
    readonly RoomStyle style;

    public RoomBuild(Room room, ModelBook book)
    {
        (this.room, style) = (room, room.Style!);
        random = new Random(room.Seed);
        PlaceEdges(book);
        PlaceProps(book);
        Walls = BuildWalls(book.Palette);
        Waters = [.. Groups(CellKind.Water).Select(Around)];
        var shadows = Props.Select(prop => (new Vector2(prop.Place.M41, prop.Place.M43), prop.Model.Mesh.Upper.X * prop.Place.M22)).ToList();
        (Ground, GroundWidth, GroundHeight) = new GroundPainter(room, style, shadows).Paint();
    }

    public List<RoomProp> Props { get; } = [];

    /// <summary>The walls in pieces, in the room's space.</summary>
    public List<Model> Walls { get; }

    /// <summary>The painted ground, its top row first; where alpha is low, water moves.</summary>
    public byte[] Ground { get; }
    public int GroundWidth { get; }
    public int GroundHeight { get; }

    /// <summary>The lower corner and the size of what the ground covers, in the room's space.</summary>
    public Vector4 GroundArea => new(-GroundPainter.Aside, -GroundPainter.Before, room.Width + GroundPainter.Aside * 2, room.Height + GroundPainter.Before + GroundPainter.Behind);

    /// <summary>Lower corner and size of each piece of the ground that holds water.</summary>
    public Vector4[] Waters { get; }

    static Vector4 Around(List<(int X, int Y)> cells)
    {
        var (x, y) = (cells.Min(cell => cell.X), cells.Min(cell => cell.Y));
        return new Vector4(x, y, cells.Max(cell => cell.X) + 1 - x, cells.Max(cell => cell.Y) + 1 - y);
    }

    void PlaceEdges(ModelBook book)
    {
        foreach (var row in style.Sides)
            for (var side = -1; side <= 1; side += 2)
                for (var z = -2 + random.NextSingle() * row.Step; z < room.Height + 1; z += row.Step * Vary(0.15f))
                    Place(book, row.Model, side < 0 ? -row.Distance * Vary(0.12f) : room.Width + row.Distance * Vary(0.12f), z, row.Size * Vary(0.12f));
        foreach (var row in style.Far)
            for (var x = -3 + random.NextSingle() * row.Step; x < room.Width + 3; x += row.Step * Vary(0.15f))
                if (row.Distance > 1.5f || MathF.Abs(x - room.Width / 2f) > 1.9f)
                    Place(book, row.Model, x, room.Height + row.Distance * Vary(0.1f), row.Size * Vary(0.12f));
    }

    /// <summary>Small things stand where nobody walks much: beside walls and near the edges.</summary>
    void PlaceProps(ModelBook book)
    {
        foreach (var prop in style.Props)
            for (var (count, tries) = (0, 0); count < prop.Count && tries < 200; tries++)
            {
                var (x, z) = (random.NextSingle() * room.Width, random.NextSingle() * room.Height);
                var (cellX, cellZ) = ((int)x, (int)z);
                var isQuiet = cellX == 0 || cellX == room.Width - 1
                    || room[cellX - 1, cellZ] == CellKind.Wall || room[cellX + 1, cellZ] == CellKind.Wall || room[cellX, cellZ + 1] == CellKind.Wall;
                if (room[cellX, cellZ] != CellKind.Floor || !isQuiet)
                    continue;
                Place(book, prop.Name, x, z, prop.Size * Vary(0.2f));
                count++;
            }
    }

    float Vary(float share) => 1 + (random.NextSingle() * 2 - 1) * share;

    void Place(ModelBook book, string name, float x, float z, float size)
    {
        var model = book.Find(name) ?? throw new InvalidOperationException($"The chapter {style.Name} names the model \"{name}\", which does not exist.");
        Props.Add(new RoomProp(
            model, Matrix4x4.CreateScale(size * model.Size) * Matrix4x4.CreateRotationY(random.NextSingle() * MathF.Tau) * Matrix4x4.CreateTranslation(x, 0, z)));
    }

    /// <summary>Cells that meet melt into one wall, with a cap of another material on top.</summary>
    List<Model> BuildWalls(Palette palette)
    {
        var walls = new List<Model>();
        foreach (var group in Groups(CellKind.Wall))
        {
            var mesh = new MeshMaker();
            var body = new List<Body>();
            var cap = new List<Body>();
            foreach (var (x, z) in group)
            {
                var height = style.WallHeight * (1 + 0.14f * (((x * 7 + z * 13) & 3) / 3f - 0.5f));
                body.Add(new BoxBody(new Vector3(x + 0.5f, height / 2 - 0.1f, z + 0.5f), new Vector3(1.02f, height + 0.2f, 1.02f), 0.2f));
                cap.Add(new BoxBody(new Vector3(x + 0.5f, height - 0.02f, z + 0.5f), new Vector3(1.08f, 0.24f, 1.08f), 0.1f));
            }
            Add(body, style.WallMaterial);
            if (style.CapMaterial != "")
                Add(cap, style.CapMaterial);
            walls.Add(new Model("wall", 1, [new Bone("root", -1, Vector3.Zero, 0, Vector3.Zero, 0)], mesh.Done(Grain), []));

            void Add(List<Body> bodies, string material)
            {
                new Melt(bodies, 0.16f, Grain).Build(mesh);
                mesh.Finish(new PartStyle(palette.Row(material)) { IsFaceted = style.HasFacets });
            }
        }
        return walls;
    }

    /// <summary>Cells of a kind that hang together.</summary>
    IEnumerable<List<(int X, int Y)>> Groups(CellKind kind)
    {
        var left = room.Cells.Where(cell => cell.Value == kind).Select(cell => cell.Key).ToHashSet();
        while (left.Count > 0)
            yield return Take(left);
    }

    /// <summary>Takes a cell with all that hang together with it, as far as one mesh can hold.</summary>
    static List<(int X, int Y)> Take(HashSet<(int X, int Y)> left)
    {
        const int most = 24;
        var group = new List<(int X, int Y)> { left.First() };
        left.Remove(group[0]);
        for (var i = 0; i < group.Count && group.Count < most; i++)
            foreach (var (x, y) in ((int, int)[])[(-1, 0), (1, 0), (0, -1), (0, 1)])
                if (left.Remove((group[i].X + x, group[i].Y + y)))
                    group.Add((group[i].X + x, group[i].Y + y));
        return group;
    }
}
