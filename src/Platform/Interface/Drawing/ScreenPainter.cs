using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Platform;

/// <summary>
/// Paints the interface without a graphics card, to look at. Cameras, figures, particles and materials are left
/// out, and textures are plainly stretched.
/// </summary>
static class ScreenPainter
{
    public static void Save(string path)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Math.Max(1, Screen.Width), Math.Max(1, Screen.Height), SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Black);
            foreach (var drawn in Interface.Drawn)
                if (drawn.Component is Graphic graphic && drawn.Tint.A > 0)
                    Paint(canvas, graphic, drawn);
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    static void Paint(SKCanvas canvas, Graphic graphic, in Drawn drawn)
    {
        foreach (var item in graphic.Drawing.Items)
        {
            var before = canvas.Save();
            var clip = drawn.Clip;
            canvas.ClipRect(new SKRect(clip.Left, Screen.Height - clip.Top, clip.Right, Screen.Height - clip.Bottom));
            canvas.Concat(Down(drawn.Place, item.Area));
            switch (item)
            {
                case TextItem text: PaintText(canvas, text, drawn.Tint); break;
                case PictureItem picture: PaintPicture(canvas, picture, drawn); break;
                case ShapeItem shape: PaintShape(canvas, shape, drawn.Tint); break;
            }
            canvas.RestoreToCount(before);
        }
    }

    /// <summary>From units that count down from the upper left corner of an area to pixels that count down from that of the window.</summary>
    static SKMatrix Down(in Matrix3x2 place, Rect area)
    {
        var corner = Vector2.Transform(new Vector2(area.Left, area.Top), place);
        return new SKMatrix(place.M11, -place.M21, corner.X, -place.M12, place.M22, Screen.Height - corner.Y, 0, 0, 1);
    }

    static void PaintText(SKCanvas canvas, TextItem text, Colour tint)
    {
        var style = text.Style;
        for (var isFace = style.Outline <= 0; ; isFace = true)
        {
            foreach (var glyph in text.Layout.Glyphs)
            {
                var ink = new GlyphInk(glyph.Typeface, glyph.Id, glyph.Size, style.Outline, style.Fatness);
                canvas.Save();
                canvas.Translate(glyph.Origin.X, glyph.Origin.Y);
                var (top, bottom) = !isFace ? (style.OutlineColour.Fade(tint.A), style.OutlineColour.Fade(tint.A))
                    : ink.HasColours() ? (Colour.White.Fade(tint.A), Colour.White.Fade(tint.A))
                    : ((glyph.Colour ?? text.Top) * tint, (glyph.Colour ?? text.Bottom) * tint);
                Tinted(canvas, ink, isFace, top, bottom);
                canvas.Restore();
            }
            if (isFace)
                return;
        }
    }

    /// <summary>Paints a white glyph in colours that run from the top of its capitals to the baseline.</summary>
    static void Tinted(SKCanvas canvas, GlyphInk ink, bool isFace, Colour top, Colour bottom)
    {
        var area = ink.Area();
        if (area.IsEmpty)
            return;

        canvas.SaveLayer(area, null);
        if (isFace)
            ink.PaintFace(canvas);
        else
            ink.PaintBack(canvas);
        using var colours = new SKPaint { BlendMode = SKBlendMode.Modulate };
        if (top == bottom)
            colours.Color = top.ToSkia();
        else
            colours.Shader = SKShader.CreateLinearGradient(
                new SKPoint(0, TextLayout.CapTop(ink.Size)), new SKPoint(0, 0), [top.ToSkia(), bottom.ToSkia()], SKShaderTileMode.Clamp);
        canvas.DrawRect(area, colours);
        canvas.Restore();
    }

    /// <summary>Leaves only the part of a picture that shows: a rectangle, or a sector as of a clock.</summary>
    static void Clip(SKCanvas canvas, PictureItem picture)
    {
        var (width, height) = (picture.Area.Width, picture.Area.Height);
        if (picture.Shown != new Rect(0, 0, 1, 1))
        {
            var shown = picture.Shown;
            canvas.ClipRect(new SKRect(shown.Left * width, (1 - shown.Top) * height, shown.Right * width, (1 - shown.Bottom) * height));
        }
        if (picture.Turned < 1)
        {
            using var sector = new SKPathBuilder();
            var reach = new SKRect(-width, -height, width * 2, height * 2);
            sector.MoveTo(width / 2, height / 2);
            sector.ArcTo(reach, -90, picture.Turned * 360, false);
            sector.Close();
            using var path = sector.Detach();
            canvas.ClipPath(path);
        }
    }

    static void PaintPicture(SKCanvas canvas, PictureItem picture, in Drawn drawn)
    {
        Clip(canvas, picture);
        var (top, bottom) = (picture.Top * drawn.Tint, picture.Bottom * drawn.Tint);
        var area = new SKRect(0, 0, picture.Area.Width, picture.Area.Height);
        if (picture.Art is { } art)
        {
            using var paint = new SKPaint { ColorFilter = Filter(top) };
            if (top != Colour.White)
                canvas.SaveLayer(SKRect.Inflate(area, art.Reach, art.Reach), paint);
            if (art.IsStretchable)
                PaintStretched(canvas, art, area, drawn.Scale, picture.IsMuted);
            else
                SpritePainter.Paint(canvas, art, area, picture.IsMuted);
        }
        else if (picture.Texture is { Pixels.Length: > 0 } texture)
        {
            using var image = ImageOf(texture);
            using var paint = new SKPaint { ColorFilter = Filter(top) };
            var region = picture.Region;
            var source = new SKRect(
                region.Left * texture.Width, (1 - region.Top) * texture.Height, region.Right * texture.Width, (1 - region.Bottom) * texture.Height);
            canvas.DrawImage(image, source, area, new SKSamplingOptions(SKFilterMode.Linear), paint);
        }
        else if (picture.Texture == null)
        {
            using var paint = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(0, area.Height), [top.ToSkia(), bottom.ToSkia()], SKShaderTileMode.Clamp),
            };
            canvas.DrawRect(area, paint);
        }
    }

    static SKColorFilter? Filter(Colour tint) =>
        tint == Colour.White ? null : SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate);

    /// <summary>Paints the art once at its own size and stretches all but its margins.</summary>
    static void PaintStretched(SKCanvas canvas, SpriteArt art, SKRect area, float scale, bool isMuted)
    {
        var bleed = (int)MathF.Ceiling(art.Reach * scale);
        var (width, height) = ((int)MathF.Round(art.Width * scale), (int)MathF.Round(art.Height * scale));
        using var bitmap = new SKBitmap(width + 2 * bleed, height + 2 * bleed);
        using (var inner = new SKCanvas(bitmap))
            SpritePainter.Paint(inner, art, SKRect.Create(bleed, bleed, width, height), isMuted);
        var margins = art.Margins;
        var middle = new SKRectI(
            bleed + (int)(margins.Left * scale), bleed + (int)(margins.Top * scale),
            bleed + width - (int)(margins.Right * scale), bleed + height - (int)(margins.Bottom * scale));
        canvas.Scale(1 / scale);
        using var image = SKImage.FromBitmap(bitmap);
        var place = new SKRect(area.Left * scale - bleed, area.Top * scale - bleed, area.Right * scale + bleed, area.Bottom * scale + bleed);
        canvas.DrawImageNinePatch(image, middle, place, SKFilterMode.Linear);
    }

    static SKImage ImageOf(Texture texture)
    {
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, texture.IsPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul);
        var pixels = GCHandle.Alloc(texture.Pixels, GCHandleType.Pinned);
        try
        {
            return SKImage.FromPixelCopy(info, pixels.AddrOfPinnedObject());
        }
        finally
        {
            pixels.Free();
        }
    }

    static void PaintShape(SKCanvas canvas, ShapeItem shape, Colour tint)
    {
        var corner = new Vector2(shape.Area.Left, shape.Area.Top);
        var points = shape.Corners.Select(point => new SKPoint(point.X - corner.X, corner.Y - point.Y)).ToArray();
        using var paint = new SKPaint { IsAntialias = true };
        canvas.DrawVertices(SKVertexMode.Triangles, points, [.. shape.Colours.Select(colour => (colour * tint).ToSkia())], paint);
    }
}
