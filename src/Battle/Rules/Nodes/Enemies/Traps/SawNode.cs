using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs;

/// <summary>A saw that runs to and fro on its track, if it has one, and hurts the heroes near it.</summary>
public sealed class SawNode : TrapNode
{
    [Field(0)] public float MoveDistancePerTick;
    [Field(1)] public int DamageCoolDown;

    protected override void Run(EnemyInfo enemy, GameState state)
    {
        ref var saw = ref state.Enemies.Saws.RawComponents[enemy.EntityId.Index];
        var length = saw.To + saw.From;
        var isMoving = length >= float.Epsilon;
        if (isMoving)
            saw.MoveAndSetPosition(MoveDistancePerTick / length, ref enemy.PositionComponent.Position);

        if (--saw.DamageCoolDown < 1)
        {
            saw.DamageCoolDown = DamageCoolDown;
            HitContacted(enemy, state);
        }

        if (!isMoving)
            return;

        state.Enemies.InvalidPositions[enemy.EntityId] = default;
        state.Physics.UpdatePositionPhysicBody(Body(enemy, state), enemy.PositionComponent.Position);
    }
}
