using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Commands;

/// <summary>What a touch begins or ends. When the hero has died during the touch, the command does nothing.</summary>
public abstract class EngineTouchCommand<T> : EngineInputCommand<T> where T : Input
{
    protected sealed override void Execute(T input, EngineContext context, GameState state)
    {
        var player = state.Players.GetEntityId(PlayerOf(input));
        if (player == EntityId.Empty)
            return;

        Apply(state.Players, player);
        if (state.Output.IsGenerate)
            Report(state.Output, player);
    }

    protected abstract int PlayerOf(T input);

    protected abstract void Apply(PlayerEntityManager players, EntityId player);

    protected abstract void Report(GameOutput output, EntityId player);
}

/// <summary>A hero who sets off stops attacking.</summary>
public sealed class EngineStartMoveCommand : EngineTouchCommand<StartMoveInput>
{
    protected override int PlayerOf(StartMoveInput input) => input.PlayerIndex;

    protected override void Apply(PlayerEntityManager players, EntityId player) => players.StopAttacks[player] = default;

    protected override void Report(GameOutput output, EntityId player) => output.Enqueue<StartMoveOutput>().UniqueId = player;
}

public sealed class EngineStopAttackCommand : EngineTouchCommand<StopAttackInput>
{
    protected override int PlayerOf(StopAttackInput input) => input.PlayerIndex;

    protected override void Apply(PlayerEntityManager players, EntityId player) => players.StopAttacks[player] = default;

    protected override void Report(GameOutput output, EntityId player) => output.Enqueue<StopAttackOutput>().UniqueId = player;
}

/// <summary>A hero who has stopped attacks again.</summary>
public sealed class EngineStopMoveCommand : EngineTouchCommand<StopMoveInput>
{
    protected override int PlayerOf(StopMoveInput input) => input.PlayerIndex;

    protected override void Apply(PlayerEntityManager players, EntityId player)
    {
        players.MoveIntent.Delete(player);
        players.StopAttacks.Delete(player);
    }

    protected override void Report(GameOutput output, EntityId player) => output.Enqueue<StopMoveOutput>().UniqueId = player;
}
