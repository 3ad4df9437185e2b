using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.AttackLines;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Attacks along a line.</summary>
public sealed class AttackLineEntityManager : GameEntityManager
{
    public readonly ITable<AttackLineComponent> AttackLines;
    public readonly ITable<PhysicComponent> Physics;

    public AttackLineEntityManager(GameState state) : base(state)
    {
        Register(out AttackLines);
        Register(out Physics, new PhysicComponentHook(state));
    }

    /// <summary>An attack from one point in the direction of another, as long as its definition says.</summary>
    public EntityId CreateLine(Point2F start, Point2F end, ActorType actor, GenerateDamageInfo damage, AttackDef definition)
    {
        var line = GameState.CreateEntity<AttackLineEntityManager>();
        var target = EnemyHelpers.GetLineTargetPosition(GameState, definition.LineLength, start, end);
        AttackLines[line] = new AttackLineComponent
        {
            Length = definition.LineLength,
            Width = definition.LineWidth,
            Damage = damage,
            BulletId = definition.BulletId,
            Ticks = definition.LineTicks,
            CurrentDelayTicks = definition.LineDelayTicks,
            AttackDelayTicks = definition.LineDelayTicks,
            Target = target,
            AttackerActor = actor,
            StartPosition = start,
            TargetPosition = end,
        };
        Physics[line] = new PhysicComponent
        {
            Body = GameState.Physics.CreateLineAttackBody(line, start, end, definition.LineLength, definition.LineWidth, actor),
        };

        if (!GameState.Output.IsGenerate)
            return line;

        var output = GameState.Output.Enqueue<LineAttackOutput>();
        output.UniqueId = line;
        output.Start = start;
        output.Target = target;
        output.BulletId = definition.BulletId;
        output.Delay = definition.LineDelayTicks;
        output.Width = definition.LineWidth;
        output.AnalyticDamage = DamageHelpers.GetModifiedEnemyDamage(GameState, damage.Damage);
        return line;
    }

    /// <summary>Reports the line as it is now.</summary>
    public void Update(EntityId line)
    {
        if (!GameState.Output.IsGenerate)
            return;

        var component = AttackLines[line];
        var output = GameState.Output.Enqueue<LineAttackOutput>();
        output.UniqueId = line;
        output.Width = component.Width;
        output.Start = component.StartPosition;
        output.Target = component.Target;
        output.BulletId = component.BulletId;
        output.Delay = component.CurrentDelayTicks;
    }

    public void Delete(EntityId line) => GameState.Remove(line);

    /// <summary>A line attack that waits for its turn.</summary>
    public struct AttackLineDefinition
    {
        public AttackDef Attack;
        public Point2F StartPosition;
        public Point2F TargetPosition;
        public ActorType Actor;
        public GenerateDamageInfo Damage;
    }
}
