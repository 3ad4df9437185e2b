using System.Numerics;
using Desktop.Gpu;
using Platform;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>Draws what stands flat in space: sprites, lines, trails and particles.</summary>
sealed class SpaceDrawer(ArtPictures art, GpuTextures textures)
{
    readonly List<(int Layer, int Order, float Distance, Renderer Renderer)> shown = [];

    public void Clear() => shown.Clear();

    public void Add(Renderer renderer) => shown.Add((0, 0, 0, renderer));

    /// <summary>Whether something belongs to a canvas and is drawn with it.</summary>
    public bool IsFlat(Renderer renderer) => renderer.Transform.Parent != null && Canvas.Above(renderer.Transform) != null;

    public void Draw(Camera camera, QuadBatch quads, float opacity = 1)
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
        var sight = new Sight(camera.Transform.Right, camera.Transform.Up, forward, camera.Orthographic ? null : eye, opacity);
        foreach (var (_, _, _, renderer) in shown)
            if (!renderer.IsInFront)
                Draw(renderer, sight, quads);

        quads.Flush();
        Rlgl.DisableDepthTest();
        foreach (var (_, _, _, renderer) in shown)
            if (renderer.IsInFront)
                Draw(renderer, sight, quads);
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
        // It is painted even while it is clear, so that an effect which was shown once has all its pictures.
        if (renderer.Sprite.Live() is not { } sprite || Find(sprite, renderer.Size) is not { } found || renderer.Colour.A <= 0)
            return;

        var colour = QuadBatch.Pack(renderer.Colour * Tint(renderer).Fade(sight.Opacity), Glow(renderer));
        var place = renderer.Transform.World;
        var (size, bleed) = (renderer.Size, found.Bleed);
        var corner = -sprite.Pivot * size - bleed;
        size += bleed * 2;
        quads.Add(
            found.Picture, Vector3.Transform(new Vector3(corner, 0), place),
            Vector3.TransformNormal(new Vector3(size.X, 0, 0), place), Vector3.TransformNormal(new Vector3(0, size.Y, 0), place), colour, colour);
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

        var painted = art.Get(drawn, Pixels(size.X), Pixels(size.Y), isMuted: false);
        return (painted.Picture, size * painted.Bleed / new Vector2(Pixels(size.X), Pixels(size.Y)));
    }

    /// <summary>How large art is painted for a size in space: in steps, since sizes there change all the time.</summary>
    static int Pixels(float size)
    {
        const float pixelsPerUnit = 96;
        return Math.Clamp((int)MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(MathF.Abs(size), 0.01f) * pixelsPerUnit) * 2) / 2), 8, 512);
    }

    static Colour Tint(Renderer renderer) => renderer.Shared.Length > 0 ? renderer.Shared[0].Colour : Colour.White;

    static float Glow(Renderer renderer) => renderer.Shared.Length > 0 ? renderer.Shared[0].GetFloat("_Glow") : 0;

    void Draw(Line line, in Sight sight, QuadBatch quads)
    {
        var points = line.Points;
        if (points.Count < 2)
            return;

        var place = line.InWorld ? Matrix4x4.Identity : line.Transform.World;
        var picture = line.Shared.Length > 0 && line.Shared[0].GetTexture("_MainTex") is { } texture ? textures[texture] : art.Beam;
        var tint = Tint(line).Fade(sight.Opacity);
        // A beam whose "Time" runs from 0 to 1 burns out: it gets thinner, slowly at first.
        var burnt = line.Shared.Length > 0 ? Math.Clamp(line.Shared[0].GetFloat("Time"), 0, 1) : 0;
        var glow = Glow(line);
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
            var textureX = float.Lerp(picture.Left, picture.Right, share);
            corners[2] = (here - side, new Vector2(textureX, picture.Bottom), colour);
            corners[3] = (here + side, new Vector2(textureX, picture.Top), colour);
            if (i > 0)
                quads.Add(picture.Texture, corners);
            (corners[0], corners[1]) = (corners[3], corners[2]);
        }
    }

    void Draw(Particles particles, in Sight sight, QuadBatch quads)
    {
        var (place, scale) = particles.InWorld ? (Matrix4x4.Identity, 1) : (particles.Transform.World, particles.Transform.WorldScale.X);
        var largest = new Vector2(particles.StartSize.X, particles.StartSize.Y) * scale;
        var (picture, bleed) = particles.Sprite.Live() is { } sprite && Find(sprite, largest) is { } found ? found : (art.Dot, Vector2.Zero);
        var spread = (Vector2.One + bleed * 2 / Vector2.Max(largest, new Vector2(1e-4f))) * scale;
        var (glow, tint) = (Glow(particles), Tint(particles).Fade(sight.Opacity));
        foreach (ref readonly var particle in particles.Now)
        {
            var (size, colour) = particles.Look(particle);
            var flight = Vector3.TransformNormal(particle.Velocity, place) * particles.Stretch;
            var (across, away) = Edges(new Vector2(size.X, size.Y) * spread, particle.Angle, flight, sight);
            var (middle, smaller) = Nearer(Vector3.Transform(particle.Position, place), size.X * scale, sight);
            var packed = QuadBatch.Pack(colour * tint, glow);
            quads.Add(picture, middle - (across + away) * smaller / 2, across * smaller, away * smaller, packed, packed);
        }
    }

    /// <summary>The edges of a particle that faces the eye: turned by its angle, or drawn out along its flight.</summary>
    static (Vector3 Across, Vector3 Away) Edges(Vector2 size, float degrees, Vector3 flight, in Sight sight)
    {
        var seen = new Vector2(Vector3.Dot(flight, sight.Right), Vector3.Dot(flight, sight.Up));
        var length = seen.Length();
        var (sin, cos) = length > 1e-4f ? (-seen.X / length, seen.Y / length) : MathF.SinCos(float.DegreesToRadians(degrees));
        return ((sight.Right * cos + sight.Up * sin) * size.X, (sight.Up * cos - sight.Right * sin) * (size.Y + length));
    }

    /// <summary>
    /// Brings a particle towards the eye and makes it as much smaller. It shows at the same place and size, but neither the ground nor the
    /// figure that it belongs to cuts a piece off it.
    /// </summary>
    static (Vector3 Middle, float Smaller) Nearer(Vector3 middle, float size, in Sight sight)
    {
        var step = size * 0.6f + 0.3f;
        if (sight.Eye is not { } eye)
            return (middle - sight.Forward * step, 1);

        var share = MathF.Min(step / Vector3.Distance(eye, middle), 0.5f);
        return (Vector3.Lerp(middle, eye, share), 1 - share);
    }
}
