using System.Numerics;
using Desktop.Gpu;
using Platform;
using Platform.Models;
using Platform.Rooms;
using Raylib_cs;

namespace Desktop.Scenes;

/// <summary>Draws rooms: the painted ground with shadows and moving water, and what stands on it and never moves.</summary>
sealed unsafe class RoomDrawer : IDisposable
{
    sealed class Built(RoomBuild build, int version)
    {
        public readonly RoomBuild Build = build;
        public readonly int Version = version;
        public readonly Figure[] Walls = [.. build.Walls.Select(wall => new Figure(wall))];
        public uint Painting;
    }

    readonly Dictionary<Room, Built> rooms = [];
    readonly Dictionary<Model, Figure> figures = [];
    readonly List<Room> shown = [];
    readonly ShaderProgram dry = new("floor.vert", "floor.frag"), wet = new("floor.vert", "floor.frag", "WATER");
    readonly uint square, corners;

    public RoomDrawer()
    {
        const int floats = 0x1406;
        Vector3[] places = [new(0, 0, 0), new(0, 0, 1), new(1, 0, 1), new(0, 0, 0), new(1, 0, 1), new(1, 0, 0)];
        square = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(square);
        fixed (Vector3* data = places)
            corners = Rlgl.LoadVertexBuffer(data, places.Length * sizeof(Vector3), false);
        Rlgl.SetVertexAttribute(0, 3, floats, false, 0, 0);
        Rlgl.EnableVertexAttribute(0);
        Rlgl.DisableVertexArray();
    }

    public void Clear() => shown.Clear();

    /// <summary>Adds what stands in a room to the figures that never move.</summary>
    public void Add(Room room, Camera camera, FigureDrawer still)
    {
        if (room.Style == null)
            return;
        shown.Add(room);
        var built = Find(room);
        var place = room.Transform.World;
        foreach (var wall in built.Walls)
            if (camera.Sees(Box.Between(wall.Model.Mesh.Lower, wall.Model.Mesh.Upper).Moved(place)))
                still.Add(wall, place, FigureLook.Plain);
        foreach (var (model, local) in built.Build.Props)
        {
            var world = local * place;
            if (!camera.Sees(Box.Between(model.Mesh.Lower, model.Mesh.Upper).Moved(world)))
                continue;
            if (!figures.TryGetValue(model, out var figure))
                figures[model] = figure = new Figure(model);
            still.Add(figure, world, FigureLook.Plain);
        }
    }

    /// <summary>Draws the ground of the rooms that were added.</summary>
    public void Draw(Action<ShaderProgram> begin, uint? shadows, float time)
    {
        foreach (var room in shown)
        {
            var (built, place) = (Find(room), room.Transform.Position);
            var corner = new Vector4(place.X, place.Z, 0, 0);
            // The waves cost more than all else, so only the pieces with water pay for them.
            Draw(dry, built.Build.GroundArea);
            foreach (var water in built.Build.Waters)
                Draw(wet, water);

            void Draw(ShaderProgram program, Vector4 piece)
            {
                begin(program);
                program.Set("piece", piece + corner);
                program.Set("painted", built.Build.GroundArea + corner);
                program.Set("shade", shadows == null ? Vector3.One : room.Style!.Light.Shade);
                program.Set("time", time);
                program.SetTexture("painting", 1, built.Painting);
                program.SetTexture("shadows", 3, shadows ?? built.Painting);
                Rlgl.EnableVertexArray(square);
                Rlgl.DrawVertexArray(0, 6);
                Rlgl.DisableVertexArray();
            }
        }
    }

    Built Find(Room room)
    {
        if (rooms.TryGetValue(room, out var built) && built.Version == room.Version)
            return built;
        foreach (var old in rooms.Keys.Where(old => old.Live() == null || old == room).ToList())
        {
            Rlgl.UnloadTexture(rooms[old].Painting);
            rooms.Remove(old);
        }
        rooms[room] = built = new Built(new RoomBuild(room, ModelBook.Standard), room.Version);
        fixed (byte* pixels = built.Build.Ground)
            built.Painting = Rlgl.LoadTexture(pixels, built.Build.GroundWidth, built.Build.GroundHeight, PixelFormat.UncompressedR8G8B8A8, 1);
        GpuTextures.Smooth(built.Painting, repeats: false);
        return built;
    }

    public void Dispose()
    {
        foreach (var built in rooms.Values)
            Rlgl.UnloadTexture(built.Painting);
        Rlgl.UnloadVertexArray(square);
        Rlgl.UnloadVertexBuffer(corners);
        dry.Dispose();
        wet.Dispose();
    }
}
