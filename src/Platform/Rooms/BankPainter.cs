using SkiaSharp;

namespace Platform.Rooms;

/// <summary>
/// Paints where the land drops. The camera always looks from the same side, so a face needs no triangles: the land is painted once for
/// each slice of its depth, the deepest first, each where it is seen from above.
/// </summary>
sealed class BankPainter(Sheet sheet, Terrain terrain, RoomStyle style)
{
    const float Slice = 0.075f, LineWidth = 0.04f;

    readonly Bank bank = style.Bank;

    /// <summary>The faces of the land's outline, down to the liquid.</summary>
    public void PaintCoast() => PaintFaces(terrain.Land, Terrain.CoastDepth, style.Liquid.Glow.A > 0 ? style.Liquid.Glow : Sheet.Ink.Fade(0.3f));

    /// <summary>Cuts ponds and pits out of the finished floor. Where there is liquid, the sheet stays empty.</summary>
    public void PaintHoles()
    {
        PaintHole(terrain.Ponds, default, Terrain.PondDepth, style.Liquid.Glow);
        PaintHole(terrain.Pits, bank.Abyss, Terrain.PitDepth, bank.Abyss);
    }

    /// <summary>What lies on the edge of a drop: kerbstones on a bank that is laid, hanging tufts on one of earth.</summary>
    public void PaintLips()
    {
        foreach (var outline in (SKPath[])[terrain.Land, terrain.Ponds, terrain.Pits])
            if (bank.Joints > 0)
                PaintKerb(outline, isHole: outline != terrain.Land);
            else
                PaintTufts(outline, isHole: outline != terrain.Land);
    }

    void PaintHole(SKPath hole, Colour bottom, float depth, Colour below)
    {
        if (hole.IsEmpty)
            return;

        using var inside = sheet.Only(hole);
        using var around = new SKPath(hole) { FillType = SKPathFillType.InverseEvenOdd };
        sheet.Canvas.Clear(bottom.ToSkia());
        PaintFaces(around, depth, below);
    }

    /// <summary>The deeper a slice lies, the more it takes of the colour below, as far as that one's alpha says.</summary>
    void PaintFaces(SKPath land, float depth, Colour below)
    {
        var slices = (int)MathF.Ceiling(depth / Slice);
        for (var slice = slices; slice > 0; slice--)
        {
            var share = slice / (float)slices;
            var layer = (slice - 1) * bank.Layers.Length / slices;
            var colour = Colour.Lerp(bank.Layers[layer], below with { A = 1 }, below.A * share * share);
            using var sunk = sheet.Moved(terrain.Sunk(depth * share));
            sheet.Fill(land, colour);

            // Dashes along each slice add up to the joints between stones, or to pebbles in the earth.
            var distinct = 1 - share * below.A;
            if (bank.Joints > 0)
                sheet.Stroke(land, Colour.Lerp(colour, Sheet.Ink, 0.5f * distinct), Slice, [LineWidth, bank.Joints], layer * bank.Joints / 2);
            else if (slice % 3 == 0)
                sheet.Stroke(land, Colour.Lerp(colour, Sheet.Ink, 0.22f * distinct), 0.1f, [0.14f, 0.9f, 0.04f, 0.6f], slice * 0.37f, SKStrokeCap.Round);
        }
    }

    void PaintKerb(SKPath outline, bool isHole)
    {
        const float width = 0.13f;
        using (sheet.Only(outline, inside: isHole))
            sheet.Stroke(outline, Sheet.Ink, LineWidth * 2.4f);
        using var onLand = sheet.Only(outline, inside: !isHole);
        sheet.Stroke(outline, Colour.Lerp(bank.Lip, Sheet.Ink, 0.55f), (width + LineWidth) * 2);
        sheet.Stroke(outline, bank.Lip, width * 2, [bank.Joints * 0.6f, LineWidth]);
    }

    void PaintTufts(SKPath outline, bool isHole)
    {
        const float width = 0.13f;
        float[] tufts = [0.1f, 0.15f, 0.02f, 0.14f, 0.17f, 0.16f];
        using (sheet.Only(outline, inside: isHole))
        {
            var dark = Colour.Lerp(bank.Lip, Sheet.Ink, 0.8f);
            sheet.Stroke(outline, dark, width + LineWidth);
            sheet.Stroke(outline, dark, width + LineWidth * 2.2f, tufts, ends: SKStrokeCap.Round);
        }
        using (sheet.Only(outline, inside: !isHole))
            sheet.Stroke(outline, bank.Lip, width * 1.6f);
        sheet.Stroke(outline, bank.Lip, width, tufts, ends: SKStrokeCap.Round);
    }
}
