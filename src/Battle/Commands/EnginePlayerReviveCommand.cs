using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Components.Shareds;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Commands;

/// <summary>
/// Brings a dead hero back where he fell, as a new entity with the abilities and the full health he had. His pets and buddies are still there
/// and follow him.
/// </summary>
public sealed class EnginePlayerReviveCommand : EngineInputCommand<PlayerReviveInput>
{
    protected override void Execute(PlayerReviveInput input, EngineContext context, GameState state)
    {
        var index = input.PlayerIndex;
        var abilities = state.Shared.GetComponent<SharedPlayerPassiveAbilitiesComponent>().Get(index);
        var position = state.Shared.GetComponent<SharedPlayersDiePositionComponent>().Get(index);
        var description = state.Configuration.GetPlayerDescription(index) ?? throw new ArgumentException($"There is no player {index} to revive");
        var total = state.Shared.GetComponent<SharedPlayersTotalHealthComponent>().Get(index);
        var player = PlayerHelpers.CreatePlayer(state);

        if (state.Output.IsGenerate)
        {
            var revive = state.Output.Enqueue<PlayerReviveOutput>();
            revive.Target = player;
            revive.Description = description;
            revive.Position = position;
        }

        state.Output.ReportHealth(player, total, total);
        PlayerHelpers.InitializePlayer(player, state, description, position, total, spawnPets: false, isRevive: true, abilities);
        state.Players.Healths[player] = new HealthComponent { Health = total, Total = total };
        state.Players.Revives[player] = new PlayerReviveComponent { Ticks = state.DescriptionsProvider.Constants.PlayerReviveImmortalTicks };

        var pets = state.Pets.WhenAll<PetComponent>();
        pets.ForEach((id, pet) =>
        {
            if (pet.PlayerIndex == index)
                pets.Components[id.Index].Owner = player;
        });
        var buddies = state.Buddies.WhenAll<BuddyComponent>();
        buddies.ForEach((id, buddy) =>
        {
            if (buddy.PlayerIndex == index)
                buddies.Components[id.Index].Owner = player;
        });
    }
}
