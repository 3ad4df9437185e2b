using System.Numerics;
using System.Runtime.InteropServices;
using Platform;
using Raylib_cs;

namespace Desktop.Gpu;

/// <summary>
/// Draws many small pictures in few calls, in the window's pixels or in space. Colours are premultiplied: a corner with light but
/// no alpha adds to what lies behind it, so that glowing things need no mode of their own.
/// </summary>
sealed unsafe class QuadBatch : IDisposable
{
    const int Capacity = 16000;
    const int Floats = 0x1406, Bytes = 0x1401;

    [StructLayout(LayoutKind.Sequential)]
    struct Corner
    {
        public Vector3 Place;
        public Vector2 TexCoord;
        public uint Colour;
    }

    /// <summary>Corners that are drawn in one call, since they share all that a call can't change.</summary>
    readonly record struct Run(uint Texture, Rect? Clip, Vector2 Effect, int Matrix, int First);

    /// <summary>Effects have a program of their own: a machine without a graphics card pays for every line of one, also for those it passes over.</summary>
    readonly ShaderProgram plain = new("quad.vert", "quad.frag"), withEffects = new("quad.vert", "quad.frag", "EFFECTS");
    readonly Corner[] corners = new Corner[Capacity * 4];
    readonly List<Run> runs = [];
    readonly List<Matrix4x4> matrices = [];
    readonly Atlas atlas;
    readonly uint array, buffer, order;
    int first, next;
    Rect? clip;

    public QuadBatch(Atlas atlas)
    {
        this.atlas = atlas;
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, corners.Length * sizeof(Corner), true);
        Attribute(0, 3, Floats, isNormalised: false, 0);
        Attribute(1, 2, Floats, isNormalised: false, 12);
        Attribute(2, 4, Bytes, isNormalised: true, 20);
        var indices = new ushort[Capacity * 6];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + "012023"[i % 6] - '0');
        fixed (ushort* data = indices)
            order = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();

        static void Attribute(uint place, int size, int type, bool isNormalised, int offset)
        {
            Rlgl.SetVertexAttribute(place, size, type, isNormalised, sizeof(Corner), offset);
            Rlgl.EnableVertexAttribute(place);
        }
    }

    /// <summary>How often the graphics card was called since the last reset.</summary>
    public int Calls { get; set; }

    /// <summary>How far what follows is grey (x), and how far it is blurred, in pixels of its texture (y).</summary>
    public Vector2 Effect { get; set; }

    /// <summary>What follows counts in pixels of a picture, from the bottom left.</summary>
    public void UsePixels(int width, int height) => Use(new Matrix4x4(2f / width, 0, 0, 0, 0, 2f / height, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1));

    /// <summary>What follows is placed by a matrix.</summary>
    public void Use(in Matrix4x4 toClip)
    {
        if (matrices.Count == 0 || matrices[^1] != toClip)
            matrices.Add(toClip);
    }

    /// <summary>Shows only what lies in the area, in pixels from the bottom left; all without one.</summary>
    public void Clip(Rect? area) => clip = area;

    /// <summary>A number that stands for all that waits to be drawn: the same again means the same picture.</summary>
    public int Signature
    {
        get
        {
            var hash = new HashCode();
            hash.AddBytes(MemoryMarshal.AsBytes(corners.AsSpan(first * 4, (next - first) * 4)));
            foreach (var run in runs)
                hash.Add(run with { First = run.First - first });
            return hash.ToHashCode();
        }
    }

    /// <summary>An upright picture whose colour runs from top to bottom.</summary>
    public void Add(in Picture picture, Rect area, uint top, uint bottom)
    {
        var span = Begin(picture.Texture);
        span[0] = new Corner { Place = new Vector3(area.Left, area.Bottom, 0), TexCoord = new Vector2(picture.Left, picture.Bottom), Colour = bottom };
        span[1] = new Corner { Place = new Vector3(area.Left, area.Top, 0), TexCoord = new Vector2(picture.Left, picture.Top), Colour = top };
        span[2] = new Corner { Place = new Vector3(area.Right, area.Top, 0), TexCoord = new Vector2(picture.Right, picture.Top), Colour = top };
        span[3] = new Corner { Place = new Vector3(area.Right, area.Bottom, 0), TexCoord = new Vector2(picture.Right, picture.Bottom), Colour = bottom };
    }

    /// <summary>Adds a picture that is turned and scaled on its way to the pixels.</summary>
    public void Add(in Picture picture, Rect area, in Matrix3x2 place, uint top, uint bottom)
    {
        var corner = Vector2.Transform(area.Corner, place);
        var (across, up) = (new Vector2(place.M11, place.M12) * area.Width, new Vector2(place.M21, place.M22) * area.Height);
        Add(picture, new Vector3(corner, 0), new Vector3(across, 0), new Vector3(up, 0), top, bottom);
    }

    /// <summary>A picture in space, from its lower left corner along two edges.</summary>
    public void Add(in Picture picture, Vector3 corner, Vector3 across, Vector3 up, uint top, uint bottom)
    {
        var span = Begin(picture.Texture);
        span[0] = new Corner { Place = corner, TexCoord = new Vector2(picture.Left, picture.Bottom), Colour = bottom };
        span[1] = new Corner { Place = corner + up, TexCoord = new Vector2(picture.Left, picture.Top), Colour = top };
        span[2] = new Corner { Place = corner + up + across, TexCoord = new Vector2(picture.Right, picture.Top), Colour = top };
        span[3] = new Corner { Place = corner + across, TexCoord = new Vector2(picture.Right, picture.Bottom), Colour = bottom };
    }

    /// <summary>Any four corners, each with its place, its point in the texture and its colour. For a triangle, give the last one twice.</summary>
    public void Add(uint texture, ReadOnlySpan<(Vector3 Place, Vector2 TexCoord, uint Colour)> four)
    {
        var span = Begin(texture);
        for (var i = 0; i < 4; i++)
            span[i] = new Corner { Place = four[i].Place, TexCoord = four[i].TexCoord, Colour = four[i].Colour };
    }

    Span<Corner> Begin(uint texture)
    {
        if (next == Capacity)
        {
            Flush();
            first = next = 0;
        }
        var run = new Run(texture, clip, Effect, matrices.Count - 1, next);
        if (runs.Count == 0 || runs[^1] with { First = next } != run)
            runs.Add(run);
        return corners.AsSpan(next++ * 4, 4);
    }

    /// <summary>Forgets what waits to be drawn.</summary>
    public void Drop()
    {
        runs.Clear();
        if (matrices.Count > 1)
            matrices.RemoveRange(0, matrices.Count - 1);
        // The graphics card may still read what was sent before; the buffer begins anew when little of it is left.
        first = next = next > Capacity * 3 / 4 ? 0 : next;
    }

    /// <summary>Draws what was added, in its order.</summary>
    public void Flush()
    {
        atlas.Send();
        if (runs.Count == 0)
            return;

        ShaderProgram? program = null;
        Rlgl.EnableVertexArray(array);
        fixed (Corner* data = corners)
            Rlgl.UpdateVertexBuffer(buffer, data + first * 4, (next - first) * 4 * sizeof(Corner), first * 4 * sizeof(Corner));
        for (var i = 0; i < runs.Count; i++)
        {
            var run = runs[i];
            var wanted = run.Effect == Vector2.Zero ? plain : withEffects;
            if (program != wanted || run.Matrix != runs[i - 1].Matrix)
            {
                (program = wanted).Use();
                program.Set("toClip", matrices[run.Matrix]);
            }
            if (program == withEffects)
                program.Set("effect", run.Effect);
            if (i == 0 || run.Clip != runs[i - 1].Clip)
                Cut(run.Clip);
            program.SetTexture("picture", 0, run.Texture);
            Rlgl.DrawVertexArrayElements(run.First * 6, ((i + 1 < runs.Count ? runs[i + 1].First : next) - run.First) * 6, null);
            Calls++;
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Drop();
    }

    /// <summary>Lets the graphics card draw only inside the area; everywhere without one.</summary>
    public static void Cut(Rect? area)
    {
        if (area is not { } rect)
        {
            Rlgl.DisableScissorTest();
            return;
        }
        var (left, bottom) = (MathF.Floor(rect.Left), MathF.Floor(rect.Bottom));
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)left, (int)bottom, (int)(MathF.Ceiling(rect.Right) - left), (int)(MathF.Ceiling(rect.Top) - bottom));
    }

    /// <summary>The colour as the batch needs it.</summary>
    public static uint Pack(in Colour colour, float glow = 0)
    {
        var alpha = Math.Clamp(colour.A, 0, 1);
        return Byte(colour.R * alpha) | Byte(colour.G * alpha) << 8 | Byte(colour.B * alpha) << 16 | Byte(alpha * (1 - glow)) << 24;

        static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
    }

    public void Dispose()
    {
        plain.Dispose();
        withEffects.Dispose();
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
        Rlgl.UnloadVertexBuffer(order);
    }
}
