using System.Numerics;
using Desktop.Gpu;
using Platform;

namespace Desktop.Scenes;

/// <summary>Draws what stands flat in space: sprites, lines, trails and particles.</summary>
sealed class SpaceDrawer(ArtPictures art, GpuTextures textures)
{
    readonly List<(int Layer, int Order, float Distance, Renderer Renderer)> shown = [];

    public void Clear() => shown.Clear();

    public void Add(Renderer renderer) => shown.Add((0, 0, 0, renderer));

    /// <summary>Whether something belongs to a canvas and is drawn with it.</summary>
    public bool IsFlat(Renderer renderer) => renderer.Transform.Parent != null && Canvas.Above(renderer.Transform) != null;

    public void Draw(Camera camera, QuadBatch quads)
    {
        if (shown.Count == 0)
            return;
        var (eye, forward) = (camera.Transform.Position, camera.Transform.Forward);
        for (var i = 0; i < shown.Count; i++)
        {
            var renderer = shown[i].Renderer;
            var distance = Vector3.Dot(renderer.Transform.Position - eye, forward);
            shown[i] = (Scene.SortingLayers.IndexOf(renderer.SortingLayer), renderer.SortingOrder, distance, renderer);
        }
        shown.Sort(static (a, b) => a.Layer != b.Layer ? a.Layer - b.Layer : a.Order != b.Order ? a.Order - b.Order : b.Distance.CompareTo(a.Distance));
        foreach (var (_, _, _, renderer) in shown)
            Draw(renderer, new Sight(camera.Transform.Right, camera.Transform.Up, forward, camera.Orthographic ? null : eye), quads);
    }

    /// <summary>From where something is seen: the picture's axes, and the eye unless all lines of sight are parallel.</summary>
    public readonly record struct Sight(Vector3 Right, Vector3 Up, Vector3 Forward, Vector3? Eye, float Opacity = 1);

    public void Draw(Renderer renderer, in Sight sight, QuadBatch quads)
    {
        switch (renderer)
        {
            case SpriteRenderer sprite: Draw(sprite, sight, quads); break;
            case Line line: Draw(line, sight, quads); break;
            case Particles particles: Draw(particles, sight, quads); break;
        }
    }

    void Draw(SpriteRenderer renderer, in Sight sight, QuadBatch quads)
    {
        if (renderer.Sprite.Live() is not { } sprite || Find(sprite, renderer.Size) is not { } found)
            return;
        var colour = QuadBatch.Pack(renderer.Colour * Tint(renderer).Fade(sight.Opacity));
        var place = renderer.Transform.World;
        var (size, bleed) = (renderer.Size, found.Bleed);
        var corner = -sprite.Pivot * size - bleed;
        size += bleed * 2;
        quads.Add(
            sprite.Texture == null ? found.Picture : Tiled(found.Picture, renderer), Vector3.Transform(new Vector3(corner, 0), place), Vector3.TransformNormal(new Vector3(size.X, 0, 0), place),
            Vector3.TransformNormal(new Vector3(0, size.Y, 0), place), colour, colour);
    }

    /// <summary>The picture of a sprite, and how far it reaches beyond its size on each side.</summary>
    (Picture Picture, Vector2 Bleed)? Find(Sprite sprite, Vector2 size)
    {
        if (sprite.Texture.Live() is { } texture)
        {
            var whole = new Vector2(texture.Width, texture.Height);
            return (textures[texture].Part(new Rect(sprite.Region.Corner / whole, sprite.Region.Size / whole)), Vector2.Zero);
        }
        if (sprite.Art is not { } drawn)
            return null;
        var painted = art.Get(drawn, Pixels(size.X), Pixels(size.Y), false);
        return (painted.Picture, size * painted.Bleed / new Vector2(Pixels(size.X), Pixels(size.Y)));
    }

    /// <summary>How large art is painted for a size in space: in steps, since sizes there change all the time.</summary>
    static int Pixels(float size)
    {
        const float pixelsPerUnit = 96;
        return Math.Clamp((int)MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(MathF.Abs(size), 0.01f) * pixelsPerUnit) * 2) / 2), 8, 512);
    }

    /// <summary>A texture shows as often as the material's main texture scale says.</summary>
    static Picture Tiled(in Picture picture, Renderer renderer) =>
        renderer.Shared.Length > 0 ? picture.Part(new Rect(Vector2.Zero, renderer.Shared[0].GetTextureScale("_MainTex"))) : picture;

    static Colour Tint(Renderer renderer) => renderer.Shared.Length > 0 ? renderer.Shared[0].Colour : Colour.White;

    void Draw(Line line, in Sight sight, QuadBatch quads)
    {
        var points = line.Points;
        if (points.Count < 2)
            return;
        var place = line.InWorld ? Matrix4x4.Identity : line.Transform.World;
        var picture = line.Shared.Length > 0 && line.Shared[0].GetTexture("_MainTex") is { } texture ? Tiled(textures[texture], line) : art.Beam;
        var tint = Tint(line).Fade(sight.Opacity);
        // A beam whose "Time" runs from 0 to 1 burns out: it gets thinner, slowly at first.
        var burnt = line.Shared.Length > 0 ? Math.Clamp(line.Shared[0].GetFloat("Time"), 0, 1) : 0;
        var glow = line.Shared.Length > 0 ? line.Shared[0].GetFloat("_Glow") : 0;
        Span<(Vector3, Vector2, uint)> corners = stackalloc (Vector3, Vector2, uint)[4];
        for (var i = 0; i < points.Count; i++)
        {
            var share = i / (points.Count - 1f);
            var here = Vector3.Transform(points[i], place);
            var way = Vector3.Transform(points[Math.Min(i + 1, points.Count - 1)], place) - Vector3.Transform(points[Math.Max(i - 1, 0)], place);
            var side = Vector3.Cross(way, sight.Eye is { } eye ? eye - here : -sight.Forward);
            side = side.LengthSquared() > 1e-10f ? Vector3.Normalize(side) * float.Lerp(line.StartWidth, line.EndWidth, share) / 2 : Vector3.Zero;
            side *= 1 - burnt * burnt;
            var colour = QuadBatch.Pack(Colour.Lerp(line.StartColour, line.EndColour, share) * tint, glow);
            var spot = float.Lerp(picture.Left, picture.Right, share);
            corners[2] = (here - side, new Vector2(spot, picture.Bottom), colour);
            corners[3] = (here + side, new Vector2(spot, picture.Top), colour);
            if (i > 0)
                quads.Add(picture.Texture, corners);
            (corners[0], corners[1]) = (corners[3], corners[2]);
        }
    }

    void Draw(Particles particles, in Sight sight, QuadBatch quads)
    {
        if (particles.Now.Length == 0)
            return;
        var place = particles.InWorld ? Matrix4x4.Identity : particles.Transform.World;
        var picture = particles.Sprite.Live() is { } sprite && Find(sprite, new Vector2(particles.StartSize.X, particles.StartSize.Y)) is { } found ? found.Picture : art.Dot;
        var (right, up) = (sight.Right, sight.Up);
        var glow = particles.Shared.Length > 0 ? particles.Shared[0].GetFloat("_Glow") : 0;
        var tint = Tint(particles).Fade(sight.Opacity);
        foreach (ref readonly var particle in particles.Now)
        {
            var (size, colour) = particles.Look(particle);
            var middle = Vector3.Transform(particle.Position, place);
            var (sin, cos) = MathF.SinCos(particle.Angle * MathF.PI / 180);
            var (across, away) = ((right * cos + up * sin) * size.X, (up * cos - right * sin) * size.Y);
            if (particles.Stretch > 0 && particle.Velocity.LengthSquared() > 0.01f)
            {
                var flight = Vector3.TransformNormal(particle.Velocity, place) * particles.Stretch;
                away = flight + Vector3.Normalize(flight) * size.Y;
                var side = Vector3.Cross(away, sight.Forward);
                across = side.LengthSquared() > 1e-8f ? Vector3.Normalize(side) * size.X : across;
            }
            var packed = QuadBatch.Pack(colour * tint, glow);
            quads.Add(picture, middle - (across + away) / 2, across, away, packed, packed);
        }
    }
}
