using System.Numerics;
using SkiaSharp;

namespace Platform.Rooms;

/// <summary>Paints all of a room's ground that is solid, unlit: land, tiles, path, banks and details. Where liquid shows, the sheet stays empty.</summary>
sealed class GroundPainter(Sheet sheet, Room room, Terrain terrain)
{
    readonly RoomStyle style = room.Style!;
    readonly Random random = new(room.Seed);

    public void Paint()
    {
        var banks = new BankPainter(sheet, terrain, style);
        banks.PaintCoast();
        sheet.Fill(terrain.Land, style.Coast.Ground);
        PaintDetails(Zone.Outside);
        PaintFloor();
        PaintDetails(Zone.Floor);
        PaintPath();
        banks.PaintHoles();
        PaintDetails(Zone.Liquid);
        banks.PaintLips();
    }

    void PaintFloor()
    {
        var floor = style.Floor;
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRect(0, 0, room.Width, room.Height), 0.2f, 0.2f);
        using var outline = builder.Detach();
        sheet.Stroke(outline, floor.Edge, 0.24f);
        sheet.Fill(outline, floor.Ground);
        for (var y = 0; y < room.Height; y++)
            for (var x = 0; x < room.Width; x++)
                sheet.Stamp(random.Pick((x + y) % 2 == 0 ? floor.Even : floor.Odd), new Vector2(x + 0.5f, y + 0.5f), 1);
    }

    void PaintPath()
    {
        var path = style.Path;
        using var onLand = sheet.Only(terrain.Land);
        sheet.Stroke(terrain.Path, path.Edge, 0.16f);
        sheet.Fill(terrain.Path, path.Ground);

        using var way = new SKPathMeasure(terrain.Way, resScale: sheet.PixelsPerCell);
        for (var along = 0f; along < way.Length; along += path.Step)
        {
            way.GetPositionAndTangent(along, out var point, out var ahead);
            var place = new Vector2(point.X, point.Y) + new Vector2(ahead.Y, -ahead.X) * random.Off(path.Stray);
            var degrees = float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Y)) + random.Off(path.Stray * 40);
            // The last pixels of the painting go on for ever, and would draw a step out into stripes.
            if (place.Y < room.Height + Room.Behind - path.StepSize)
                sheet.Stamp(random.Pick(path.Steps), place, path.StepSize, degrees);
        }
    }

    void PaintDetails(Zone zone)
    {
        foreach (var detail in style.Details.Where(detail => detail.Zone == zone))
            foreach (var place in terrain.Scatter(detail, random))
                sheet.Stamp(random.Pick(detail.Sprites), place, detail.Size * random.Pick([0.8f, 1, 1.2f]), isMirrored: random.Next(2) == 0);
    }
}
