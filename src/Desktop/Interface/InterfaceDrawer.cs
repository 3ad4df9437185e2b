using System.Numerics;
using Desktop.Gpu;
using Desktop.Scenes;
using Platform;

namespace Desktop.Interface;

/// <summary>
/// Draws the interface, the lowest first. Pictures are painted in exactly the pixels that they take; what is turned or scaled for a
/// moment is drawn from the same picture.
/// </summary>
sealed class InterfaceDrawer(QuadBatch quads, Atlas atlas, ArtPictures art, GpuTextures textures, SceneDrawer scene)
{
    const int WedgesInCircle = 48;

    /// <summary>Art that is larger, with all that it reaches beyond its size, is painted smaller and stretched: it must fit a page.</summary>
    const float LargestPicture = 1400;

    static readonly Rect whole = new(0, 0, 1, 1);

    readonly TextDrawer texts = new(quads, atlas);

    /// <summary>Draws all that the canvases show, in a window of the given size.</summary>
    public void Draw(IReadOnlyList<Drawn> all, int width, int height)
    {
        var window = new Rect(0, 0, width, height);
        var clip = window;
        quads.UsePixels(width, height);
        for (var i = 0; i < all.Count; i++)
        {
            var drawn = all[i];
            if (drawn.Tint.A <= 0)
                continue;
            if (drawn.Clip != clip)
                quads.Clip((clip = drawn.Clip) == window ? null : clip);
            if (drawn.Component is SceneLayerView view)
            {
                Draw(view, drawn.Tint.A);
                quads.UsePixels(width, height);
            }
            else if (drawn.Component is Graphic graphic)
                Draw(graphic, ScreenPlacement.Of(drawn));
            else if (drawn.Component is Renderer renderer)
            {
                scene.DrawFlat(renderer, drawn, width, height);
                quads.UsePixels(width, height);
            }
        }
        quads.Clip(null);
    }

    void Draw(SceneLayerView view, float opacity)
    {
        if (view.Camera.Live() is not { } camera)
            return;

        scene.DrawOver(camera, 1 << view.Layer, opacity);
        DrawStanding(camera, 1 << view.Layer, opacity);
    }

    /// <summary>Draws the graphics that stand in the world over what a camera has shown.</summary>
    public void DrawStanding(Camera camera) => DrawStanding(camera, camera.Layers, opacity: 1);

    void DrawStanding(Camera camera, int layers, float opacity)
    {
        var toClip = camera.View * camera.Lens;
        foreach (var graphic in Platform.Interface.Standing)
        {
            var (thing, tint) = (graphic.Transform, graphic.Tint);
            var (from, to) = (camera.ToScreen(thing.Position), camera.ToScreen(thing.Position + thing.Up * thing.WorldScale.Y));
            if (tint.A <= 0 || from.Z < camera.Near || (layers & 1 << graphic.Object.Layer) == 0)
                continue;

            // Painted in steps of size, or one that comes nearer would be painted anew in every frame.
            var pixels = MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(0.01f, MathF.Abs(to.Y - from.Y))) * 3) / 3);
            quads.Use(thing.World * toClip);
            Draw(graphic, new ScreenPlacement(Matrix3x2.Identity, pixels, IsUpright: false, tint.Fade(opacity)));
        }
        quads.Flush();
    }

    void Draw(Graphic graphic, in ScreenPlacement placement)
    {
        var items = graphic.Drawing.Items;
        if (items.Count == 0)
            return;

        quads.Effect = graphic.Material.Live() is { } material ? new Vector2(material.GetFloat("_EffectAmount"), material.GetFloat("_Radius")) : default;
        for (var i = 0; i < items.Count; i++)
            switch (items[i])
            {
                case TextItem text: texts.Draw(text, placement); break;
                case PictureItem picture: Draw(picture, placement); break;
                case ShapeItem shape: Draw(shape, placement); break;
            }
        quads.Effect = default;
    }

    void Draw(PictureItem item, in ScreenPlacement placement)
    {
        // An icon keeps its size: if that changed by a pixel while it moves, the icon would tremble, and be painted anew in each size.
        var (area, place) = placement.Pixels(item.Area, keepsSize: item.Art is { IsStretchable: false });
        if (area.Width < 1 || area.Height < 1)
            return;

        var brush = new Brush(quads, place, area, item.Top * placement.Tint, item.Bottom * placement.Tint, Cut(item.Shown, area));
        if (item.Art is { } drawn)
            DrawArt(brush, drawn, area, item, placement);
        else if (item.Texture == null)
            Draw(brush, atlas.White, area, item.Turned);
        else if (item.Texture.Live() is { } texture)
            DrawTexture(brush, texture, area, item, placement);
    }

    /// <summary>Art is painted as large as it shows, up to a limit. What it has beyond its edges, such as a shadow, shows beyond the area.</summary>
    void DrawArt(in Brush brush, SpriteArt drawn, Rect area, PictureItem item, in ScreenPlacement placement)
    {
        var scale = drawn.IsStretchable ? new Vector2(placement.Scale) : area.Size / new Vector2(drawn.Width, drawn.Height);
        var size = new Vector2(drawn.Width, drawn.Height) * scale;
        var outer = size + scale * drawn.Reach * 2;
        size *= MathF.Min(1, LargestPicture / MathF.Max(outer.X, outer.Y));
        var (width, height) = (Math.Max(1, (int)MathF.Round(size.X)), Math.Max(1, (int)MathF.Round(size.Y)));

        var (picture, bleed) = art.Get(drawn, width, height, item.IsMuted);
        if (drawn.IsStretchable)
            DrawNine(brush, picture, Wider(area, bleed), new Vector2(width, height) + bleed * 2, placement.Round(drawn.Margins, bleed));
        else
            Draw(brush, picture, Wider(area, bleed * area.Size / new Vector2(width, height)), item.Turned);

        static Rect Wider(Rect area, Vector2 by) => new(area.Corner - by, area.Size + by * 2);
    }

    void DrawTexture(in Brush brush, Texture texture, Rect area, PictureItem item, in ScreenPlacement placement)
    {
        var picture = textures[texture].Part(item.Region);
        if (item.Margins == default)
            Draw(brush, picture, area, item.Turned);
        else
            DrawNine(brush, picture, area, new Vector2(texture.Width, texture.Height) * item.Region.Size * placement.Scale, placement.Round(item.Margins));
    }

    /// <summary>The part of a filled bar that shows. Where it is full, outlines beyond the area show as well.</summary>
    static Rect? Cut(Rect shown, Rect area)
    {
        if (shown == whole)
            return null;

        const float beyond = 10000;
        var (lower, upper) = (area.Corner + shown.Corner * area.Size, area.Corner + shown.UpperCorner * area.Size);
        return Rect.Between(
            new Vector2(shown.Left <= 0 ? -beyond : lower.X, shown.Bottom <= 0 ? -beyond : lower.Y),
            new Vector2(shown.Right >= 1 ? beyond : upper.X, shown.Top >= 1 ? beyond : upper.Y));
    }

    /// <summary>Keeps the margins' size and stretches the rest. Margins that don't fit the area shrink together.</summary>
    static void DrawNine(in Brush brush, in Picture picture, Rect area, Vector2 size, Margins margins)
    {
        var fit = Vector2.Min(Vector2.One, area.Size / Vector2.Max(new Vector2(margins.Across, margins.Down), Vector2.One));
        Span<float> x = [area.Left, area.Left + margins.Left * fit.X, area.Right - margins.Right * fit.X, area.Right];
        Span<float> y = [area.Bottom, area.Bottom + margins.Bottom * fit.Y, area.Top - margins.Top * fit.Y, area.Top];
        Span<float> u = [0, margins.Left / size.X, 1 - margins.Right / size.X, 1];
        Span<float> v = [0, margins.Bottom / size.Y, 1 - margins.Top / size.Y, 1];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    brush.Draw(
                        picture.Part(Rect.Between(new Vector2(u[column], v[row]), new Vector2(u[column + 1], v[row + 1]))),
                        Rect.Between(new Vector2(x[column], y[row]), new Vector2(x[column + 1], y[row + 1])));
    }

    /// <summary>Draws the whole picture, or the part of it that a clock hand has passed.</summary>
    void Draw(in Brush brush, in Picture picture, Rect area, float turned)
    {
        if (turned >= 1)
        {
            brush.Draw(picture, area);
            return;
        }
        var colour = brush.ColourAt(area.Top);
        Span<(Vector3, Vector2, uint)> corners = stackalloc (Vector3, Vector2, uint)[4];
        for (var step = 0f; step < turned * WedgesInCircle; step++)
        {
            corners[0] = Corner(brush, picture, 0, 0);
            for (var i = 0; i < 3; i++)
                corners[i + 1] = Corner(brush, picture, MathF.Min(step + i / 2f, turned * WedgesInCircle) / WedgesInCircle, 0.5f);
            quads.Add(picture.Texture, corners);
        }

        (Vector3, Vector2, uint) Corner(in Brush brush, in Picture picture, float turn, float reach)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            var at = new Vector2(0.5f) + new Vector2(sin, cos) * reach;
            var texCoord = new Vector2(float.Lerp(picture.Left, picture.Right, at.X), float.Lerp(picture.Bottom, picture.Top, at.Y));
            return (new Vector3(Vector2.Transform(area.Corner + at * area.Size, brush.Place), 0), texCoord, colour);
        }
    }

    void Draw(ShapeItem item, in ScreenPlacement placement)
    {
        var white = atlas.White;
        var middle = new Vector2(white.Left, white.Top);
        Span<(Vector3, Vector2, uint)> corners = stackalloc (Vector3, Vector2, uint)[4];
        for (var i = 0; i + 2 < item.Corners.Length; i += 3)
        {
            for (var k = 0; k < 3; k++)
                corners[k] = (new Vector3(Vector2.Transform(item.Corners[i + k], placement.Place), 0), middle,
                    QuadBatch.Pack(item.Colours[i + k] * placement.Tint));
            corners[3] = corners[2];
            quads.Add(white.Texture, corners);
        }
    }
}
