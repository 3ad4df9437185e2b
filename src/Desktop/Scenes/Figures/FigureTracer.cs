using System.Numerics;
using Platform.Models;

namespace Desktop.Scenes;

/// <summary>
/// Turns posed figures into the triangles that show. Skins are put in place here and not on the graphics card, so that figures of all kinds
/// make one stream and one call; and what faces away is left out, since a machine without a graphics card pays for every triangle it is given.
/// </summary>
sealed class FigureTracer
{
    /// <summary>Paint floats this share of the mesh's grain towards the eye, to stay above the skin's ridges.</summary>
    const float PaintLift = 0.22f;

    /// <summary>How much wider a dark line is with a light one round it.</summary>
    const float HaloWidth = 1.8f;

    /// <summary>A shadow's soft rim hides the corners of a coarser mesh.</summary>
    const float ShadowFineness = 0.6f;

    /// <summary>What has shrunk to this share of its size is gone.</summary>
    const float Speck = 0.03f;

    /// <summary>What a bone does to places and to normals, and how far it has shrunk.</summary>
    readonly record struct Joint(Matrix4x4 Place, Matrix4x4 Normal, float Size);

    readonly Joint[] joints = new Joint[byte.MaxValue + 1];
    readonly OutlineTracer outline = new();
    readonly SeenPart seen = new();

    /// <summary>Adds a figure as the eye sees it, with its dark line.</summary>
    public void Trace(in ShownFigure shown, in SceneView view, TriangleStream stream, ushort look)
    {
        var viewpoint = view.Viewpoint;
        var stance = shown.Foot is { } foot ? Stance.Leaning(viewpoint, foot) : Stance.Upright(viewpoint);
        var (middle, scale) = (shown.World.Translation, shown.Scale);
        var mesh = shown.Figure.Model.MeshFor(viewpoint.PixelsPerUnit(middle) * scale * view.Quality.Fineness);
        var lift = viewpoint.Ray(middle) * (-PaintLift * mesh.Grain * scale);
        Pose(shown, stance, viewpoint);
        var hasHalo = shown.IsAlive && view.Light.Halo != Vector3.Zero;
        var line = view.LineWidth * shown.Line * (hasHalo ? HaloWidth : 1);
        foreach (var part in mesh.Parts)
        {
            if (!Shows(part, shown.Figure))
                continue;

            var isFilm = part.Style.IsPaint || shown.Look.IsBubble;
            Place(part, isFilm ? lift : Vector3.Zero, viewpoint, stream, look);
            AddFront(part, isFilm ? stream.Films : stream.Solids);
            if (!isFilm && part.Style.Line > 0)
                outline.Add(part, seen, viewpoint, stream, line * part.Style.Line * Shrunk(part), scale, hasHalo);
        }
    }

    /// <summary>Adds a figure as the sun sees it, with a soft rim of so many pixels.</summary>
    public void TraceShadow(in ShownFigure shown, Viewpoint sun, TriangleStream stream, float rim)
    {
        Pose(shown, Stance.Unlit, sun);
        foreach (var part in shown.Figure.Model.MeshFor(sun.PixelsPerUnit(Vector3.Zero) * shown.Scale * ShadowFineness).Parts)
        {
            if (part.Style.IsPaint || !Shows(part, shown.Figure))
                continue;

            Place(part, Vector3.Zero, sun, stream, 0);
            AddFront(part, stream.Solids);
            outline.Add(part, seen, sun, stream, rim * Shrunk(part), 0);
        }
    }

    bool Shows(MeshPart part, Figure figure)
    {
        if ((part.Style.Moods & figure.Mood) == 0)
            return false;

        foreach (var bone in part.Bones)
            if (joints[bone].Size > Speck)
                return true;
        return false;
    }

    /// <summary>A figure that shrinks to nothing must not leave its line behind as a dot.</summary>
    float Shrunk(MeshPart part) => MathF.Min(joints[part.Vertices[0].Bone].Size * 2.5f, 1);

    void Pose(in ShownFigure shown, in Stance stance, Viewpoint viewpoint)
    {
        var isMirrored = shown.World.GetDeterminant() < 0;
        seen.Front = isMirrored == viewpoint.IsMirrored ? -1 : 1;
        var skin = shown.Figure.Skin;
        for (var i = 0; i < skin.Length; i++)
        {
            var place = skin[i] * shown.World;
            // Normals stay upright on a squashed skin when each axis is replaced by what stands upright on the other two.
            var (x, y, z) = (place.X.AsVector3(), place.Y.AsVector3(), place.Z.AsVector3());
            var normal = Matrix4x4.Create(Vector3.Cross(y, z).AsVector4(), Vector3.Cross(z, x).AsVector4(), Vector3.Cross(x, y).AsVector4(), Vector4.Zero);
            joints[i] = new Joint(place * stance.Lean, normal * stance.ToEye * (isMirrored ? -1 : 1), skin[i].X.AsVector3().Length());
        }
    }

    void Place(MeshPart part, Vector3 lift, Viewpoint viewpoint, TriangleStream stream, ushort look)
    {
        seen.Begin(part, stream.Corners.Count);
        var corners = stream.Corners.Add(part.Vertices.Length);
        var (toPixels, gloss) = (viewpoint.ToPixels, (short)(part.Style.Gloss * short.MaxValue));
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var vertex = ref part.Vertices[i];
            ref readonly var joint = ref joints[vertex.Bone];
            var (place, normal) = (Vector3.Transform(vertex.Position, joint.Place), Vector3.TransformNormal(vertex.Normal, joint.Normal));
            if (vertex.Weight < 0.995f)
            {
                ref readonly var second = ref joints[vertex.SecondBone];
                place = Vector3.Lerp(Vector3.Transform(vertex.Position, second.Place), place, vertex.Weight);
                normal = Vector3.Lerp(Vector3.TransformNormal(vertex.Normal, second.Normal), normal, vertex.Weight);
            }
            place += lift;
            normal *= (short.MaxValue - 1) / (normal.Length() + 1e-20f);
            var pixel = Vector4.Transform(place, toPixels);
            seen.Pixels[i] = new Vector3(pixel.AsVector2() / pixel.W, pixel.W);
            corners[i] = new FigureCorner
            {
                Place = place,
                NormalX = (short)float.ConvertToIntegerNative<int>(normal.X),
                NormalY = (short)float.ConvertToIntegerNative<int>(normal.Y),
                NormalZ = (short)float.ConvertToIntegerNative<int>(normal.Z),
                Gloss = gloss,
                Tone = (ushort)float.ConvertToIntegerNative<int>(vertex.Tone * FigureCorner.ToneSteps),
                Look = look,
            };
        }
    }

    void AddFront(MeshPart part, GrowingBuffer<MeshTriangle> into)
    {
        var room = into.Add(part.Triangles.Length);
        var (pixels, first, count) = (seen.Pixels, seen.FirstCorner, 0);
        for (var i = 0; i < room.Length; i++)
        {
            var (a, b, c) = part.Triangles[i];
            var (one, other) = (pixels[b] - pixels[a], pixels[c] - pixels[a]);
            var isFront = seen.IsFront[i] = (one.X * other.Y - one.Y * other.X) * seen.Front > 0;
            room[count] = new MeshTriangle(first + a, first + b, first + c);
            count += isFront ? 1 : 0;
        }
        into.Count -= room.Length - count;
    }
}
