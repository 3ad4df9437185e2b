using System.Numerics;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Worlds.Components.Enemies;

/// <summary>A blade on a rail. The view stays where it was put and lays the rail; only the blade moves, from one target to the next.</summary>
public sealed class LevelSawComponent : LevelEnemyComponent
{
    [Inject] readonly WorldRoots worldRoots = null!;

    Vector3 from, to;
    float passedTime;

    /// <summary>Carries the blade.</summary>
    public Transform Pivot { get; init; } = null!;

    /// <summary>The pieces of the rail; the middle one is a cell long, along z.</summary>
    public Transform StartCap { get; init; } = null!;

    public Transform Middle { get; init; } = null!;
    public Transform EndCap { get; init; } = null!;

    public override Vector3 TargetPosition
    {
        get => to;
        set
        {
            from = to;
            to = value;
            passedTime = 0;
        }
    }

    /// <summary>The rail reaches <see cref="MoveRange.From"/> to the left or towards the camera, and <see cref="MoveRange.To"/> the other way.</summary>
    public void Init(int id, int level, MoveRange range, Vector3 initialPosition)
    {
        from = to = initialPosition;
        var direction = (range.Orientation == Orientation.Horizontal ? Vector3.UnitX : Vector3.UnitZ).GetViewFixed(worldRoots.WorldToScene);
        var (start, end) = (initialPosition - direction * range.From, initialPosition + direction * range.To);
        var rotation = Angles.Turn(new Vector3(0, range.Orientation == Orientation.Horizontal ? 90 : 0, 0));
        Lay(StartCap, start);
        Lay(Middle, (start + end) / 2);
        Lay(EndCap, end);
        Middle.LocalScale = new Vector3(1, 1, Vector3.Distance(start, end));
        Pivot.LocalPosition = Vector3.Zero;

        void Lay(Transform piece, Vector3 place)
        {
            piece.Position = place;
            piece.Rotation = rotation;
        }
    }

    public override void Update()
    {
        base.Update();
        passedTime += Clock.FrameTime;
        Pivot.Position = Transform.Parent!.ToWorld(Vector3.Lerp(from, to, MathF.Min(passedTime * SettingsHelper.TiksInSecond, 1)));
    }
}
