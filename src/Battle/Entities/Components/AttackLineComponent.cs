using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.AttackLines;

/// <summary>A line that hurts what it touches.</summary>
public struct AttackLineComponent : IComponent
{
    public float Length;
    public float Width;
    public GenerateDamageInfo Damage;
    public int BulletId;
    public int Ticks;
    public int CurrentDelayTicks;
    public int AttackDelayTicks;
    public Point2F Target;
    public ActorType AttackerActor;
    public Point2F StartPosition;
    public Point2F TargetPosition;
}
