using System.Numerics;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.Worlds;

/// <summary>Knows the heroes of a world and leads the camera after the local one, as far as the room goes.</summary>
public sealed class WorldPlayersController : Controller
{
    [Inject] readonly World world = null!;
    [Inject] readonly WorldRoots roots = null!;

    readonly Dictionary<UniqueId, PlayerActor> players = [];
    UniqueId lastAdded;
    float minX, maxX, minZ, maxZ;

    public IReadOnlyCollection<PlayerActor> Players => players.Values;

    public void Add(UniqueId id, PlayerActor player)
    {
        lastAdded = id;
        players[id] = player;
        Move(id);
    }

    public void Remove(UniqueId id) => players.Remove(id);

    /// <summary>Someone has moved; only the local hero moves the camera.</summary>
    public void Move(UniqueId id, bool force = false)
    {
        if (players.TryGetValue(id, out var player) && player.PlayerIndex == world.PlayerIndex)
            SetCameraPosition(player.Position.ToScene(world.WorldToScene), force);
    }

    /// <param name="force">The camera is there at once.</param>
    public void SetCameraPosition(Vector3 point, bool force)
    {
        var x = roots.IsDefaultSet ? WorldRoots.CentreX : Clamp(point.X, minX, maxX);
        roots.TargetPosition = point;
        roots.CameraTargetPosition = new(x, roots.CameraFollowPoint.LocalPosition.Y, Clamp(point.Z, minZ, maxZ));
        if (force)
            roots.SnapCamera();
    }

    public void UpdateCameraData() => Move(lastAdded);

    // The hero was placed in the first tick, before there were bounds.
    protected override void OnInitialize()
    {
        var environment = world.EnvironmentComponent;
        minZ = Margin(environment.BotCorner, 0.5f, 0).Z;
        maxZ = Margin(environment.TopCornet, 0.5f, 1).Z;
        minX = Margin(environment.LeftCornet, 0, 0).X;
        maxX = Margin(environment.RightCorner, 1, 1).X;
        Move(lastAdded, force: true);
    }

    /// <summary>How far the anchor camera could move until that point of its picture shows the corner.</summary>
    Vector3 Margin(Transform corner, float x, float y)
    {
        var camera = roots.AnchorCamera;
        var origin = camera.FromViewport(new(x, y, camera.Near));
        var ray = new Ray(origin, Vector3.Normalize(camera.FromViewport(new(x, y, camera.Far)) - origin));
        var angle = MathF.Acos(Vector3.Dot(ray.Direction, roots.CameraFollowPoint.Forward));
        return corner.Position - ray.At(MathF.Abs(origin.Y - corner.Position.Y) / MathF.Sin(angle));
    }

    // In a small room the bounds cross, and the lower one holds.
    static float Clamp(float value, float min, float max) => Math.Max(Math.Min(value, max), min);
}
