using System.Numerics;
using System.Runtime.InteropServices;
using Desktop.Gpu;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>
/// Draws figures of all kinds in a few calls, however many there are. Their skins are put in place and lit here, corner by corner, so that
/// the graphics card gets one stream of triangles; a machine without one draws several times faster that way.
/// </summary>
sealed class FigureDrawer : IDisposable
{
    /// <summary>Meshes that did not show for so many frames are forgotten.</summary>
    const int FramesKept = 3600;

    /// <summary>What a mesh has for each corner, ready to be calculated with.</summary>
    sealed class Skin
    {
        public readonly Vector4[] Places;
        public readonly Vector3[] Normals, Swells;
        public readonly (byte First, byte Second, float Weight)[] Bones;
        public readonly float[] Lines;
        public readonly ushort[] Tones, Indices;
        public int Unused;

        public Skin(Mesh mesh)
        {
            var corners = mesh.Vertices;
            Places = [.. corners.Select(c => new Vector4(c.Position, 1))];
            Normals = [.. corners.Select(c => new Vector3(c.NormalX, c.NormalY, c.NormalZ) / 127)];
            Swells = [.. corners.Select(c => new Vector3(c.SwellX, c.SwellY, c.SwellZ) / 127)];
            Bones = [.. corners.Select(c => (c.Bone, c.SecondBone, c.Weight / (float)ushort.MaxValue))];
            Lines = [.. corners.Select(c => c.Line / 64f)];
            Tones = [.. corners.Select(c => c.Tone)];
            Indices = mesh.Indices;
        }
    }

    /// <summary>What a bone does to places, and what the light, the eye and the picture's axes look like from its own space.</summary>
    record struct Joint(Matrix4x4 Place, Vector3 Sun, Vector3 Eye, Vector3 Up, Vector3 Across, Vector3 Along);

    readonly Dictionary<Mesh, Skin> skins = [];
    readonly List<(Figure Figure, Matrix4x4 World, FigureLook Look)> figures = [];
    readonly TriangleStream stream = new();
    readonly Joint[] joints = new Joint[byte.MaxValue + 1];

    /// <summary>How often the graphics card was called since the last reset.</summary>
    public int Calls { get; set; }

    public bool IsEmpty => figures.Count == 0;

    /// <summary>Forgets the figures that were added.</summary>
    public void Clear() => figures.Clear();

    /// <summary>Begins a frame.</summary>
    public void Trim()
    {
        Clear();
        foreach (var (mesh, skin) in skins)
            if (skin.Unused++ > FramesKept)
                skins.Remove(mesh);
    }

    public void Add(Figure figure, in Matrix4x4 world, in FigureLook look) => figures.Add((figure, world, look));

    /// <summary>Puts all figures in place as they are seen now, and sends them to the graphics card.</summary>
    public void Upload(in SceneView view)
    {
        stream.Clear();
        var looks = stream.Looks;
        for (var i = 0; i < figures.Count; i++)
        {
            var (figure, world, look) = figures[i];
            if (!skins.TryGetValue(figure.Model.Mesh, out var skin))
                skins[figure.Model.Mesh] = skin = new Skin(figure.Model.Mesh);
            skin.Unused = 0;
            Prepare(figure.Skin, world, view);
            Write(skin, stream.Add(skin.Places.Length, skin.Indices), looks.Add(look));
        }
        stream.Upload();
    }

    void Prepare(ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 world, in SceneView view)
    {
        var clip = view.ToClip;
        var (across, along) = (new Vector3(clip.M11, clip.M21, clip.M31) * view.Area.Width, new Vector3(clip.M12, clip.M22, clip.M32) * view.Area.Height);
        for (var i = 0; i < bones.Length; i++)
        {
            var place = bones[i] * world;
            // A squashed figure must not get darker: the light counts as if its bones had their own size.
            var size = MathF.Cbrt(MathF.Abs(new Matrix4x4(
                place.M11, place.M12, place.M13, 0, place.M21, place.M22, place.M23, 0, place.M31, place.M32, place.M33, 0, 0, 0, 0, 1).GetDeterminant()));
            var unit = 1 / MathF.Max(size, 1e-5f);
            joints[i] = new Joint(place, Back(place, view.Light.Sun) * unit, Back(place, view.Eye) * unit, Back(place, Vector3.UnitY) * unit, Back(place, across), Back(place, along));
        }

        static Vector3 Back(in Matrix4x4 m, Vector3 way) => new(
            m.M11 * way.X + m.M12 * way.Y + m.M13 * way.Z, m.M21 * way.X + m.M22 * way.Y + m.M23 * way.Z, m.M31 * way.X + m.M32 * way.Y + m.M33 * way.Z);
    }

    void Write(Skin skin, Span<LitCorner> into, ushort look)
    {
        for (var i = 0; i < into.Length; i++)
        {
            var (first, second, weight) = skin.Bones[i];
            ref readonly var joint = ref joints[first];
            var place = Vector4.Transform(skin.Places[i], joint.Place);
            if (weight < 0.99f)
                place = Vector4.Lerp(Vector4.Transform(skin.Places[i], joints[second].Place), place, weight);
            var (normal, swell) = (skin.Normals[i], skin.Swells[i]);
            var aside = new Vector2(Vector3.Dot(swell, joint.Across), Vector3.Dot(swell, joint.Along));
            aside *= skin.Lines[i] * 0.5f / MathF.Max(aside.Length(), 1e-6f);
            into[i] = new LitCorner
            {
                Place = new Vector3(place.X, place.Y, place.Z), Light = Byte(Vector3.Dot(normal, joint.Sun) * 0.5f + 0.5f), Edge = Byte(1 - Vector3.Dot(normal, joint.Eye)),
                Up = Byte(Vector3.Dot(normal, joint.Up)), AsideX = (short)(aside.X * short.MaxValue), AsideY = (short)(aside.Y * short.MaxValue), Tone = skin.Tones[i], Look = look,
            };
        }

        static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255);
    }

    /// <summary>Draws all figures with a program that is in use.</summary>
    public void Draw(ShaderProgram program) => Calls += stream.Draw(program);

    public void Dispose() => stream.Dispose();
}

/// <summary>A corner of a figure as the graphics card gets it: 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
struct LitCorner
{
    public Vector3 Place;

    /// <summary>How far the corner faces the light, away from the eye, and up.</summary>
    public byte Light, Edge, Up, Unused;

    /// <summary>Where the dark line goes from here in the picture, in half widths.</summary>
    public short AsideX, AsideY;

    public ushort Tone, Look;
}
