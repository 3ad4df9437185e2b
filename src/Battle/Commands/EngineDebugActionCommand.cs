using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;

namespace Kalvo.Engine.Commands;

/// <summary>What the developer tools can do to a battle.</summary>
public sealed class EngineDebugActionCommand : EngineInputCommand<DebugActionInput>
{
    protected override void Execute(DebugActionInput input, EngineContext context, GameState state)
    {
        switch (input.Action)
        {
            case DebugActionInput.DebugAction.DieAll:
                foreach (var enemy in state.Enemies)
                    state.Enemies.Dies[enemy] = default;
                break;
            case DebugActionInput.DebugAction.ImmortalEnemy:
                foreach (var enemy in state.Enemies)
                    state.Enemies.Immortals[enemy] = default;
                break;
            case DebugActionInput.DebugAction.ImmortalPlayer:
                foreach (var player in state.Players)
                    state.Players.Immortals[player] = default;
                break;
            case DebugActionInput.DebugAction.DisableEnemyBehaviour:
                state.Shared.SetComponent(default(SharedDebugIsDisableEnemyBehaviourComponent));
                break;
            case DebugActionInput.DebugAction.RestorePlayerHealth:
                foreach (var player in state.Players)
                    RestoreHealth(state, player);
                break;
            case DebugActionInput.DebugAction.MovePlayerToExit:
                foreach (var player in state.Players)
                    MoveToExit(state, player);
                break;
            case DebugActionInput.DebugAction.DamageToPlayer100:
                foreach (var player in state.Players)
                    DamageHelpers.DamageToPlayer(state, player, new DamageInfo { Damage = 100, PureDamage = 100 }, EntityId.Empty);
                break;
        }
    }

    static void RestoreHealth(GameState state, EntityId player)
    {
        var total = state.Players.Healths[player].Total;
        state.Players.Healths[player] = new HealthComponent { Health = total, Total = total };
        state.Output.ReportHealth(player, total, total);
    }

    static void MoveToExit(GameState state, EntityId player)
    {
        var exit = new Point2F(state.Width * 0.5f, state.Height + state.Physics.ExitDoorDepth);
        state.Physics.UpdatePositionPhysicBody(state.Players.Physics[player].Body, exit);
        state.Players.Positions[player] = new PositionComponent { Position = exit };
    }
}
