using Kalvo.Engine.Outputs;

namespace Game.Worlds;

// Actors move, turn and play what the engine asks for.

sealed class WorldMoveCommand : WorldCommand<MoveOutput>
{
    protected override void Execute(WorldViewController view, MoveOutput output) => view.Move(output.UniqueId, output.Position, output.Tick);
}

sealed class WorldPositionCommand : WorldCommand<PositionOutput>
{
    protected override void Execute(WorldViewController view, PositionOutput output) => view.Move(output.UniqueId, output.Position, output.Tick);
}

sealed class WorldStartMoveCommand : WorldCommand<StartMoveOutput>
{
    protected override void Execute(WorldViewController view, StartMoveOutput output) => view.StartMove(output.UniqueId);
}

sealed class WorldStopMoveCommand : WorldCommand<StopMoveOutput>
{
    protected override void Execute(WorldViewController view, StopMoveOutput output) => view.StopMove(output.UniqueId);
}

sealed class WorldStopAttackCommand : WorldCommand<StopAttackOutput>
{
    protected override void Execute(WorldViewController view, StopAttackOutput output) => view.StopAttack(output.UniqueId);
}

sealed class WorldRotateToPointCommand : WorldCommand<RotateToPointOutput>
{
    protected override void Execute(WorldViewController view, RotateToPointOutput output) => view.Actors[output.Actor].RotateToPoint(output.Target);
}

sealed class WorldJumpCommand : WorldCommand<JumpOutput>
{
    protected override void Execute(WorldViewController view, JumpOutput output) => view.Actors[output.Target].Jump(output.Jump, output.Ticks);
}

sealed class WorldHideCommand : WorldCommand<HideOutput>
{
    protected override void Execute(WorldViewController view, HideOutput output) => view.Actors[output.Target].Hide(output.Hide);
}

sealed class WorldEnemyAnimationCommand : WorldCommand<EnemyAnimationOutput>
{
    protected override void Execute(WorldViewController view, EnemyAnimationOutput output) =>
        view.Actors[output.Target].PlayAnimation(output.Animation, output.Ticks);
}

sealed class WorldEnemyWeaknessStateCommand : WorldCommand<EnemyWeaknessStateOutput>
{
    protected override void Execute(WorldViewController view, EnemyWeaknessStateOutput output) =>
        ((EnemyActor)view.Actors[output.Enemy]).ActiveWeaknessEffect(output.Weakness);
}

sealed class WorldSpearsCommand : WorldCommand<SpearsOutput>
{
    protected override void Execute(WorldViewController view, SpearsOutput output) =>
        ((EnemyActor)view.Actors[output.SpearsId]).PlayAttackAnimation(output.State, output.TicksLeft);
}

sealed class WorldPrepareToAttackCommand : WorldCommand<PrepareToAttackOutput>
{
    protected override void Execute(WorldViewController view, PrepareToAttackOutput output)
    {
        var attacker = view.Actors[output.UniqueId];
        if (attacker is PlayerActor player && output.IsCriticalDamage)
            player.ShowCriticalEffect();

        // With its target gone an attack goes to the fixed point, valid or not.
        if (!output.IsTargetFixedPositionValid && view.Actors.TryGet(output.Target, out var target))
            attacker.AttackTarget(output.PrepareTicks, target);
        else
            attacker.AttackDirection(output.PrepareTicks, output.TargetFixedPosition);
    }
}

sealed class WorldTargetCommand : WorldCommand<TargetOutput>
{
    protected override void Execute(WorldViewController view, TargetOutput output)
    {
        if (view.Actors[output.Owner] is PlayerActor player && view.Actors.TryGet(output.Target, out var target) && target is EnemyActor)
            target.MarkAsTarget(player.GetCurrentTarget());
    }
}
