using System.Numerics;
using System.Runtime.CompilerServices;
using Desktop.Gpu;
using Platform;

namespace Desktop.Interface;

/// <summary>
/// Draws text from glyphs that are painted once for each size and kept in the atlas. Colours are applied when drawing, so that a changed
/// number or colour paints nothing anew. All outlines of a text are drawn first, then the faces.
/// </summary>
sealed class TextDrawer(QuadBatch quads, Atlas atlas)
{
    const int Phases = 4, SizesPerPixel = 4;

    /// <summary>Sizes are counted in quarters of a pixel; the phase is the part of a pixel by which the glyph is shifted.</summary>
    readonly record struct GlyphKey(Typeface Typeface, ushort Glyph, int Size, int Outline, int Phase);

    /// <summary>The outline with its lip, the letter's face, and the area that both cover from the glyph's origin, in pixels down.</summary>
    readonly record struct GlyphPictures(Picture? Back, Picture? Face, Rect Area, bool HasColours);

    /// <summary>A glyph at its place in a text: pixels right of and below the text's upper left corner.</summary>
    readonly record struct Placed(GlyphPictures Pictures, Vector2 Origin, float Size, Colour? Colour);

    sealed record Prepared(float Scale, int Generation, Placed[] Glyphs);

    readonly Dictionary<GlyphKey, GlyphPictures> pictures = [];
    readonly ConditionalWeakTable<TextItem, Prepared> prepared = [];
    int generation;

    public void Draw(TextItem item, in ScreenPlacement placement)
    {
        if (!prepared.TryGetValue(item, out var text) || text.Scale != placement.Scale || text.Generation != atlas.Generation)
            prepared.AddOrUpdate(item, text = Prepare(item, placement.Scale));
        var corner = new Vector2(item.Area.Left, item.Area.Top);
        var place = Matrix3x2.Identity;
        if (placement.IsUpright)
        {
            corner = Vector2.Transform(corner, placement.Place);
            corner = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y));
        }
        else
        {
            place = Matrix3x2.CreateScale(1 / placement.Scale) * Matrix3x2.CreateTranslation(corner) * placement.Place;
            corner = Vector2.Zero;
        }

        DrawOutlines(text, corner, place, item.Style.OutlineColour.Fade(placement.Tint.A));
        DrawFaces(text, corner, place, item, placement.Tint);
    }

    void DrawOutlines(Prepared text, Vector2 corner, in Matrix3x2 place, Colour colour)
    {
        var packed = QuadBatch.Pack(colour);
        foreach (ref readonly var glyph in text.Glyphs.AsSpan())
            if (glyph.Pictures.Back is { } back)
                Add(back, Up(glyph, corner), place, packed, packed);
    }

    void DrawFaces(Prepared text, Vector2 corner, in Matrix3x2 place, TextItem item, Colour tint)
    {
        var (top, bottom) = (item.Top * tint, item.Bottom * tint);
        foreach (ref readonly var glyph in text.Glyphs.AsSpan())
        {
            if (glyph.Pictures.Face is not { } face)
                continue;

            var (upper, lower) = (top, bottom);
            if (glyph.Pictures.HasColours)
                upper = lower = Colour.White.Fade(tint.A);
            else if (glyph.Colour is { } own)
                upper = lower = own * tint;
            var area = glyph.Pictures.Area;
            Add(face, Up(glyph, corner), place, Tone(upper, lower, area.Bottom, glyph.Size), Tone(upper, lower, area.Top, glyph.Size));
        }
    }

    void Add(in Picture picture, Rect area, in Matrix3x2 place, uint top, uint bottom)
    {
        if (place.IsIdentity)
            quads.Add(picture, area, top, bottom);
        else
            quads.Add(picture, area, place, top, bottom);
    }

    /// <summary>The area of a glyph with y up.</summary>
    static Rect Up(in Placed glyph, Vector2 corner)
    {
        var area = glyph.Pictures.Area;
        return new Rect(corner.X + glyph.Origin.X + area.X, corner.Y - glyph.Origin.Y - area.Top, area.Width, area.Height);
    }

    /// <summary>The face's colour at a height below the baseline.</summary>
    static uint Tone(in Colour top, in Colour bottom, float height, float size) => top == bottom
        ? QuadBatch.Pack(top)
        : QuadBatch.Pack(Colour.Lerp(top, bottom, Math.Clamp(1 - height / TextLayout.CapTop(size), 0, 1)));

    Prepared Prepare(TextItem item, float scale)
    {
        var outline = (int)MathF.Round(item.Style.Outline * scale * SizesPerPixel);
        var glyphs = new List<Placed>(item.Layout.Glyphs.Length);
        foreach (var glyph in item.Layout.Glyphs)
        {
            var x = glyph.Origin.X * scale;
            var left = MathF.Floor(x);
            var size = glyph.Size * scale;
            var key = new GlyphKey(glyph.Typeface, glyph.Id, (int)MathF.Round(size * SizesPerPixel), outline, (int)((x - left) * Phases));
            var found = Find(key, item.Style.Fatness);
            if (found.Face != null)
                glyphs.Add(new Placed(found, new Vector2(left, MathF.Round(glyph.Origin.Y * scale)), size, glyph.Colour));
        }
        return new Prepared(scale, atlas.Generation, [.. glyphs]);
    }

    GlyphPictures Find(GlyphKey key, float fatness)
    {
        if (generation != atlas.Generation)
            pictures.Clear();
        generation = atlas.Generation;
        if (pictures.TryGetValue(key, out var known))
            return known;

        var ink = new GlyphInk(key.Typeface, key.Glyph, key.Size / (float)SizesPerPixel, key.Outline / (float)SizesPerPixel, fatness);
        var area = ink.Area();
        if (area.Width <= 0 || area.Height <= 0 || !Atlas.Fits(area.Width, area.Height))
            return pictures[key] = default;
        return pictures[key] = new GlyphPictures(
            key.Outline > 0 ? Paint(ink.PaintBack) : null, Paint(ink.PaintFace), new Rect(area.Left, area.Top, area.Width, area.Height), ink.HasColours());

        Picture Paint(Action<SkiaSharp.SKCanvas> paint) => atlas.Add(area.Width, area.Height, canvas =>
        {
            canvas.Translate(-area.Left + key.Phase / (float)Phases, -area.Top);
            paint(canvas);
        });
    }
}
