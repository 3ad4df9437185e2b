using System.Numerics;

namespace Platform.Rooms;

/// <summary>All that a room needs to be drawn, made at once from its style, cells and seed. Places are in the room's space.</summary>
public sealed class RoomBuild
{
    /// <summary>How far the ground goes on beyond the painting, in the colours of its last pixels.</summary>
    const float Beyond = 60;

    readonly int pixelsPerCell;

    public RoomBuild(Room room, int pixelsPerCell)
    {
        this.pixelsPerCell = pixelsPerCell;
        var scenery = new Scenery(room);
        using var terrain = new Terrain(room, scenery.Islets);
        Props = scenery.Props;

        // The player waits for this between two rooms. Outlines must not be shared by two threads, so the light has a terrain of its own.
        var lighting = Task.Run(() =>
        {
            using var own = new Terrain(room, scenery.Islets);
            return new GroundLight(room, own, Props);
        });
        using var sheet = new Sheet(room, pixelsPerCell);
        new GroundPainter(sheet, room, terrain).Paint();
        using var light = lighting.GetAwaiter().GetResult();
        Ground = light.Shine(sheet);
        GroundWidth = sheet.Width;
        GroundHeight = sheet.Height;
        Painted = new Rect(-Room.Aside, -Room.Before, GroundWidth / pixelsPerCell, GroundHeight / pixelsPerCell);
        Waters = FindWaters();
    }

    public List<RoomProp> Props { get; }

    /// <summary>The painted ground, its far row first. Where alpha is below 255 there is liquid, and the lower it is, the farther the shore.</summary>
    public byte[] Ground { get; }
    public int GroundWidth { get; }
    public int GroundHeight { get; }

    /// <summary>What the painting covers.</summary>
    public Rect Painted { get; }

    /// <summary>All ground that is drawn.</summary>
    public Rect Whole => new(Painted.X - Beyond, Painted.Y - Beyond, Painted.Width + Beyond * 2, Painted.Height + Beyond * 2);

    /// <summary>Strips that cover all liquid and little else: it costs more to draw than the land.</summary>
    public List<Rect> Waters { get; }

    List<Rect> FindWaters()
    {
        var (columns, rows) = ((int)Painted.Width, (int)Painted.Height);
        var strips = new List<Rect>();
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < columns; x++)
            {
                var first = x;
                while (x < columns && IsWet(x, rows - 1 - y))
                    x++;
                if (x == first)
                    continue;

                var (lower, upper) = (Corner(first, y), Corner(x, y + 1));
                strips.Add(new Rect(lower.X, lower.Y, upper.X - lower.X, upper.Y - lower.Y));
            }
        return strips;

        Vector2 Corner(int x, int y) => Painted.Corner + new Vector2(Spread(x, columns), Spread(y, rows));
        static float Spread(int line, int last) => line == 0 ? -Beyond : line == last ? last + Beyond : line;
    }

    bool IsWet(int column, int row)
    {
        for (var y = row * pixelsPerCell; y < (row + 1) * pixelsPerCell; y += 2)
            for (var x = column * pixelsPerCell; x < (column + 1) * pixelsPerCell; x += 2)
                if (Ground[(y * GroundWidth + x) * 4 + 3] < byte.MaxValue)
                    return true;
        return false;
    }
}
