using System.Numerics;
using Platform.Models;

namespace Platform.Rooms;

/// <summary>A thing that stands in or round a room and never moves, and its place in the room's space.</summary>
public readonly record struct RoomProp(Model Model, Matrix4x4 Place)
{
    internal Vector2 Foot => new(Place.M41, Place.M43);
}

/// <summary>Decides what stands where: blocks on the cells of walls, and rows and landmarks outside. Nothing else stands on the floor.</summary>
sealed class Scenery
{
    const float Quarter = MathF.PI / 2;

    /// <summary>Rows nearer than this to the far edge leave the way out free. Rows at the near edge always leave the way in free.</summary>
    const float WayEnd = Room.ExitDepth + 1.5f;

    readonly Room room;
    readonly RoomStyle style;
    readonly Random random;

    public Scenery(Room room)
    {
        this.room = room;
        style = room.Style!;
        random = new Random(room.Seed);
        foreach (var row in style.Rows)
            PlaceRow(row);
        foreach (var landmark in style.Landmarks)
        {
            var place = new Vector2(room.Width / 2f + landmark.Place.X, Outwards(landmark.Edge, landmark.Place.Y));
            Add(landmark.Model, place, landmark.Size, 0, landmark.Islet);
        }
        PlaceBlocks();
    }

    public List<RoomProp> Props { get; } = [];

    /// <summary>Land that things out in the liquid stand on.</summary>
    public List<(Vector2 Middle, float Radius)> Islets { get; } = [];

    float Outwards(Edge edge, float distance) => edge == Edge.Far ? room.Height + distance : -distance;

    void PlaceRow(EdgeRow row)
    {
        foreach (var side in (int[])[-1, 1])
            foreach (var (place, turn) in row.Edge switch
            {
                Edge.Side => Along(row, side, room.Width / 2f, 0, room.Height),
                Edge.Way => Along(row, side, Room.ExitWidth / 2, room.Height + Room.ExitOffset, room.Height + WayEnd),
                _ => FromMiddle(row, side),
            })
                if (row.IsBuilt)
                    Add(random.Pick(row.Models), place, row.Size, turn, row.Islet);
                else
                    AddGrown(row, place);
    }

    /// <summary>The steps are stretched a little, so that a whole number of them fits.</summary>
    /// <param name="aside">How far from the room's middle the distance of the row counts.</param>
    IEnumerable<(Vector2 Place, float Turn)> Along(EdgeRow row, int side, float aside, float from, float to)
    {
        var x = room.Width / 2f + side * (aside + row.Distance);
        var count = Math.Max(1, (int)MathF.Round((to - from) / row.Step));
        for (var i = 0; i < count; i++)
            yield return (new Vector2(x, float.Lerp(from, to, (i + 0.5f) / count)), side * Quarter);
    }

    /// <summary>Built rows and those at the near edge end at the room's corner. Others get longer with the distance, as the camera sees more there.</summary>
    IEnumerable<(Vector2 Place, float Turn)> FromMiddle(EdgeRow row, int side)
    {
        var leavesWay = row.Edge == Edge.Near || row.Distance < WayEnd;
        var first = row.Step / 2 + (leavesWay ? Room.ExitWidth / 2 + (row.IsBuilt ? 0.5f : 1) : 0);
        var last = room.Width / 2f + (row.IsBuilt || row.Edge == Edge.Near ? 1.1f : 3.5f + row.Distance * row.Distance / 35);
        for (var x = first; x < last; x += row.Step)
            yield return (new Vector2(room.Width / 2f + side * x, Outwards(row.Edge, row.Distance)), 0);
    }

    /// <summary>Each cell gets a block and each two that meet a joint, so walls of any shape close up.</summary>
    void PlaceBlocks()
    {
        for (var y = 0; y < room.Height; y++)
            for (var x = 0; x < room.Width; x++)
            {
                if (!IsWall(x, y))
                    continue;

                var middle = new Vector2(x + 0.5f, y + 0.5f);
                var isLone = !IsWall(x - 1, y) && !IsWall(x + 1, y) && !IsWall(x, y - 1) && !IsWall(x, y + 1);
                Add(random.Pick(isLone ? style.Blocks.Lone : style.Blocks.Joined), middle, 1, isLone ? 0 : random.Next(4) * Quarter, 0);
                if (IsWall(x + 1, y))
                    Add(style.Blocks.Joint, middle + new Vector2(0.5f, 0), 1, 0, 0);
                if (IsWall(x, y + 1))
                    Add(style.Blocks.Joint, middle + new Vector2(0, 0.5f), 1, Quarter, 0);
            }

        bool IsWall(int x, int y) => room[x, y] == CellKind.Wall;
    }

    /// <summary>Grown things turn only so far that their good side stays towards the camera.</summary>
    void AddGrown(EdgeRow row, Vector2 place)
    {
        var name = random.Pick(row.Models);
        var astray = new Vector2(random.Off(0.2f), random.Off(0.2f)) * MathF.Min(row.Step, row.Distance);
        Add(name, place + astray, row.Size * (1 + random.Off(0.15f)), random.Off(0.9f), row.Islet);
    }

    void Add(string name, Vector2 place, float size, float turn, float islet)
    {
        var model = ModelBook.Standard.Find(name)!;
        Props.Add(new RoomProp(
            model, Matrix4x4.CreateScale(size * model.Size) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(place.X, 0, place.Y)));
        if (islet > 0)
            Islets.Add((place, islet * size));
    }
}
