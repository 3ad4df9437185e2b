using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Commands;

/// <summary>Asks for one tick's step. The movement rules carry it out and forget it: a moving hero needs an input in every tick.</summary>
public sealed class EngineMoveCommand : EngineInputCommand<MoveInput>
{
    /// <summary>The hero's step in that direction.</summary>
    public static Point2F GetMoveTo(float degrees, GameState state, EntityId player)
    {
        var constants = state.DescriptionsProvider.Constants;
        var distance = constants.PlayerMoveDistancePerTick;
        if (state.Players.Abilities[player].Count(PlayerPassiveAbility.SpeedOfTheWing) >= 1)
            distance = (int)(distance - distance * constants.SpeedOfTheWingPercent);

        var angle = degrees * Math.PI / 180.0;
        return new Point2F((float)(Math.Cos(angle) * distance), (float)(Math.Sin(angle) * distance));
    }

    protected override void Execute(MoveInput input, EngineContext context, GameState state)
    {
        var player = state.Players.GetEntityId(input.PlayerIndex);
        Contract.True(player != EntityId.Empty);
        state.Players.MoveIntent[player] = new MoveIntentComponent
        {
            Direction = input.Direction,
            MoveTo = GetMoveTo(input.Direction, state, player),
        };
    }
}

/// <summary>Who sets off stops attacking.</summary>
public sealed class EngineStartMoveCommand : EngineInputCommand<StartMoveInput>
{
    protected override void Execute(StartMoveInput input, EngineContext context, GameState state)
    {
        var player = state.Players.GetEntityId(input.PlayerIndex);
        if (player == EntityId.Empty) return;

        state.Players.StopAttacks[player] = default;
        if (context.Environment.IsGenerateOutputs()) context.Output.Enqueue<StartMoveOutput>(input.Tick).UniqueId = player;
    }
}

public sealed class EngineStopAttackCommand : EngineInputCommand<StopAttackInput>
{
    protected override void Execute(StopAttackInput input, EngineContext context, GameState state)
    {
        var player = state.Players.GetEntityId(input.PlayerIndex);
        if (player == EntityId.Empty) return;

        state.Players.StopAttacks[player] = default;
        if (context.Environment.IsGenerateOutputs()) context.Output.Enqueue<StopAttackOutput>(input.Tick).UniqueId = player;
    }
}

/// <summary>Who stands still attacks again.</summary>
public sealed class EngineStopMoveCommand : EngineInputCommand<StopMoveInput>
{
    protected override void Execute(StopMoveInput input, EngineContext context, GameState state)
    {
        var player = state.Players.GetEntityId(input.PlayerIndex);
        if (player == EntityId.Empty) return;

        state.Players.MoveIntent.Delete(player);
        state.Players.StopAttacks.Delete(player);
        if (context.Environment.IsGenerateOutputs()) context.Output.Enqueue<StopMoveOutput>(input.Tick).UniqueId = player;
    }
}
