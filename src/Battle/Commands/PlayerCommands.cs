using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Inputs;

namespace Kalvo.Engine.Commands;

public sealed class EngineAddPassiveAbilityCommand : EngineInputCommand<AddPassiveAbilityInput>
{
    protected override void Execute(AddPassiveAbilityInput input, EngineContext context, GameState state) =>
        Player.AddAbility(state, state.Players.GetEntityId(input.PlayerIndex), input.Ability);
}

public sealed class EngineRemovePassiveAbilityCommand : EngineInputCommand<RemovePassiveAbilityInput>
{
    protected override void Execute(RemovePassiveAbilityInput input, EngineContext context, GameState state) =>
        Player.RemoveAbility(state, state.Players.GetEntityId(input.PlayerIndex), input.Ability);
}

public sealed class EnginePlayerHealthCommand : EngineInputCommand<PlayerHealthInput>
{
    protected override void Execute(PlayerHealthInput input, EngineContext context, GameState state)
    {
        var player = state.Players.GetEntityId(input.PlayerIndex);
        Contract.True(input.TotalHealth >= input.Health);
        Contract.True(state.Players.Contains(player));

        state.Players.Healths[player] = new HealthComponent { Health = input.Health, Total = input.TotalHealth };
        state.Output.ReportHealth(player, input.Health, input.TotalHealth);
    }
}
