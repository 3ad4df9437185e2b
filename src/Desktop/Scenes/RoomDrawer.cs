using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Rooms;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>Draws rooms: the painted ground with shadows and moving liquid, and what stands on it and never moves.</summary>
sealed unsafe class RoomDrawer : IDisposable
{
    readonly Dictionary<Room, GpuRoom> rooms = [];
    readonly List<(Room Room, GpuRoom Built)> shown = [];
    readonly ShaderProgram dry = new("floor.vert", "floor.frag"), wet = new("floor.vert", "floor.frag", "LIQUID");
    uint ripples;

    public void Clear() => shown.Clear();

    /// <summary>Notes a room for <see cref="Draw"/>, and adds what stands in it to the figures.</summary>
    public void Add(Room room, Camera camera, FigureDrawer figures)
    {
        if (room.Style == null)
            return;

        var built = Find(room, camera);
        shown.Add((room, built));
        var place = room.Transform.World;
        foreach (var (figure, local, bounds) in built.Props)
            if (camera.Sees(bounds.Moved(place)))
                figures.Add(figure, local * place, room.ReceivesShadow);
    }

    /// <summary>Draws the ground of the rooms that were added.</summary>
    public void Draw(Action<ShaderProgram> begin, uint shadows, float time)
    {
        foreach (var (room, built) in shown)
        {
            // The liquid comes first and hides the ground below it, so no pixel is worked out twice.
            Begin(wet);
            SetLiquid(room.Style!.Liquid, time);
            built.DrawWaters();
            Begin(dry);
            dry.Set("shade", room.ReceivesShadow ? room.Style.Light.Shade : Vector3.One);
            dry.SetTexture("shadows", 3, shadows);
            built.DrawGround();

            void Begin(ShaderProgram program)
            {
                begin(program);
                program.Set("toWorld", room.Transform.World);
                program.Set("painted", new Vector4(built.Painted.Corner, built.Painted.Width, built.Painted.Height));
                program.SetTexture("painting", 1, built.Painting);
            }
        }
    }

    void SetLiquid(Liquid liquid, float time)
    {
        wet.SetTexture("ripples", 2, ripples);
        wet.Set("time", time * liquid.Speed);
        wet.Set("net", new Vector3(1 / (liquid.Mesh * Ripples.Meshes), liquid.SeamWidth, liquid.PlateFrom));
        wet.Set("seam", Tone(liquid.Seam));
        wet.Set("plate", Tone(liquid.Plate));

        static Vector4 Tone(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);
    }

    /// <summary>A room is painted when it first shows or has changed, about as finely as the camera sees it then.</summary>
    GpuRoom Find(Room room, Camera camera)
    {
        if (rooms.TryGetValue(room, out var built) && built.Version == room.Version)
            return built;

        foreach (var (old, stale) in rooms)
            if (old == room || old.Live() == null)
            {
                stale.Dispose();
                rooms.Remove(old);
            }
        if (ripples == 0)
            LoadRipples();

        const int cellsHigh = 18, coarsest = 40, finest = 96;
        var pixelsPerCell = Math.Clamp((int)camera.Pixels.Height / cellsHigh, coarsest, finest);
        return rooms[room] = new GpuRoom(new RoomBuild(room, pixelsPerCell), room.Version);
    }

    void LoadRipples()
    {
        fixed (byte* pixels = Ripples.Paint())
            ripples = Rlgl.LoadTexture(pixels, Ripples.Size, Ripples.Size, PixelFormat.UncompressedGrayscale, 1);
        GpuTextures.Smooth(ripples, repeats: true);
    }

    public void Dispose()
    {
        foreach (var built in rooms.Values)
            built.Dispose();
        Rlgl.UnloadTexture(ripples);
        dry.Dispose();
        wet.Dispose();
    }
}
