using System.Numerics;
using SkiaSharp;

namespace Platform.Rooms;

/// <summary>The outlines of a room's ground as seen from above, in cells: its land, its ponds and pits, and the path across it.</summary>
sealed class Terrain : IDisposable
{
    /// <summary>How far the liquid lies below the land outside and in ponds, and how far down one sees into a pit.</summary>
    public const float CoastDepth = 1.05f, PondDepth = 0.45f, PitDepth = 1.3f;

    /// <summary>Outlines are in cells, which are far larger than the pixels that curves are cut up for.</summary>
    const float Fineness = 64;

    readonly Room room;

    public Terrain(Room room, IEnumerable<(Vector2 Middle, float Radius)> islets)
    {
        this.room = room;
        var style = room.Style!;
        Land = OutlineLand(style.Coast, islets);
        Ponds = OutlineCells(CellKind.Water, style.Bank.Joints > 0 ? 0.16f : 0.4f);
        Pits = OutlineCells(CellKind.Pit, style.Bank.Joints > 0 ? 0.1f : 0.26f);

        using var line = new SKPathBuilder();
        line.MoveTo(room.Width / 2f, -style.Coast.Before - 1);
        foreach (var point in Footpath.Through(room, new Random(room.Seed)))
            line.LineTo(point.X, point.Y);
        line.LineTo(room.Width / 2f, room.Height + Room.Behind + 1);
        Way = Shaped(line.Detach(), new SKPaint { PathEffect = SKPathEffect.CreateCorner(1) });
        Path = Roughened(Widened(Way, style.Path.Width), 0.07f);
    }

    public SKPath Land { get; }
    public SKPath Ponds { get; }
    public SKPath Pits { get; }

    /// <summary>The middle line of the path, and the path itself.</summary>
    public SKPath Way { get; }
    public SKPath Path { get; }

    /// <summary>
    /// Moves things that lie this deep to the place on the ground where the camera shows them. It hangs over the room's middle and looks away from
    /// the entrance, so deep things are seen nearer and a little more to the middle.
    /// </summary>
    public SKMatrix Sunk(float depth)
    {
        const float cameraHeight = 16, slant = 0.72f;
        return SKMatrix.CreateScale(cameraHeight / (cameraHeight + depth), 1, room.Width / 2f, 0).PostConcat(SKMatrix.CreateTranslation(0, -depth * slant));
    }

    /// <summary>Places by chance for the details of a scatter, each with room round it in its zone.</summary>
    public IEnumerable<Vector2> Scatter(Scatter scatter, Random random)
    {
        // Nothing touches the border of the painting, whose last pixels go on for ever.
        var (lower, upper) = (room.LocalBounds.Lower + Vector3.One, room.LocalBounds.Upper - Vector3.One);
        var reach = MathF.Min(scatter.Size / 2, 0.35f);
        Vector2[] around = [new(-reach, 0), new(reach, 0), new(0, -reach), new(0, reach)];
        for (var i = 0; i < (upper.X - lower.X) * (upper.Z - lower.Z) * scatter.Count / 100; i++)
        {
            var place = new Vector2(random.Between(lower.X, upper.X), random.Between(lower.Z, upper.Z));
            if (around.All(aside => ZoneAt(place + aside) == scatter.Zone))
                yield return place;
        }
    }

    /// <summary>None on the path, on a bank, under a block and over a pit.</summary>
    Zone? ZoneAt(Vector2 place)
    {
        var (x, y) = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
        if (room[x, y] == CellKind.Water)
            return IsAbove(Ponds, PondDepth) ? Zone.Liquid : null;
        if (room[x, y] != CellKind.Floor || Path.Contains(place.X, place.Y))
            return null;
        if (room.Holds(x, y))
            return Zone.Floor;
        return Land.Contains(place.X, place.Y) ? Zone.Outside : IsAbove(Land, CoastDepth) ? null : Zone.Liquid;

        bool IsAbove(SKPath outline, float depth) => Sunk(depth).Invert().MapPoint(place.X, place.Y) is var above && outline.Contains(above.X, above.Y);
    }

    SKPath OutlineLand(Coast coast, IEnumerable<(Vector2 Middle, float Radius)> islets)
    {
        using var land = new SKPathBuilder();
        land.AddRoundRect(new SKRect(-coast.Aside, -coast.Before, room.Width + coast.Aside, room.Height + coast.Behind), 0.6f, 0.6f);
        foreach (var (middle, radius) in islets)
            land.AddCircle(middle.X, middle.Y, radius);
        return coast.Rough > 0 ? Roughened(Merged(land), coast.Rough) : Merged(land);
    }

    /// <summary>All cells of a kind as one round outline. It keeps a little inside them, so that cells that only touch at a corner stay apart.</summary>
    SKPath OutlineCells(CellKind kind, float corner)
    {
        const float inset = 0.02f;
        using var cells = new SKPathBuilder();
        foreach (var (x, y) in room.Cells.Where(cell => cell.Value == kind).Select(cell => cell.Key).Order())
        {
            var (right, up) = (room[x + 1, y] == kind, room[x, y + 1] == kind);
            Add(1, 1);
            if (right)
                Add(2, 1);
            if (up)
                Add(1, 2);
            if (right && up && room[x + 1, y + 1] == kind)
                Add(2, 2);

            void Add(int width, int height) => cells.AddRect(new SKRect(x + inset, y + inset, x + width - inset, y + height - inset));
        }
        return Shaped(Merged(cells), new SKPaint { PathEffect = SKPathEffect.CreateCorner(corner) });
    }

    static SKPath Merged(SKPathBuilder parts)
    {
        using var raw = parts.Detach();
        return raw.Simplify() ?? new SKPath(raw);
    }

    static SKPath Widened(SKPath line, float width)
    {
        using var band = Shaped(new SKPath(line), new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round });
        return band.Simplify() ?? new SKPath(band);
    }

    SKPath Roughened(SKPath outline, float amount)
    {
        using SKPathEffect round = SKPathEffect.CreateCorner(0.5f), shake = SKPathEffect.CreateDiscrete(0.6f, amount, (uint)room.Seed);
        return Shaped(outline, new SKPaint { PathEffect = SKPathEffect.CreateCompose(round, shake) });
    }

    /// <summary>What the pen makes of the outline; both are used up.</summary>
    static SKPath Shaped(SKPath outline, SKPaint pen)
    {
        using (outline)
        using (pen)
        {
            var shaped = pen.GetFillPath(outline, Fineness) ?? new SKPath();
            // Without this an island would count as part of its pond.
            shaped.FillType = outline.FillType;
            return shaped;
        }
    }

    public void Dispose()
    {
        foreach (var outline in (SKPath[])[Land, Ponds, Pits, Way, Path])
            outline.Dispose();
    }
}
