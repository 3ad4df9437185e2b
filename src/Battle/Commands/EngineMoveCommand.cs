using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;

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
