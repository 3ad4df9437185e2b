using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Outputs;

/// <summary>A bullet exploded. The engine sends none.</summary>
public sealed class BulletExploudOutput : Output
{
    public Point2F Position;
    public float Radius;
    public float Duration;

    public override void Reset()
    {
        Position = default;
        Radius = default;
        Duration = default;
    }
}

/// <summary>An entity stands here. The engine sends none.</summary>
public sealed class PositionOutput : Output
{
    public UniqueId UniqueId;
    public Point2F Position;

    public override void Reset()
    {
        UniqueId = default;
        Position = default;
    }
}
