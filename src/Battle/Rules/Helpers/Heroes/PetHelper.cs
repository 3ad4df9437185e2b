using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Loadout = Kalvo.Engine.Descriptions;

namespace Kalvo.Engine.Game.Helpers;

public static class PetHelper
{
    /// <summary>Puts a pet on a free tile near its hero, or onto the hero when there is none.</summary>
    public static EntityId AddPet(GameState state, Loadout.Pet pet, EntityId owner)
    {
        var id = state.CreateEntity<PetEntityManager>();
        var description = state.DescriptionsProvider.GetPet(pet.Id)!;
        state.Pets.NodeGraph[id] = default;
        state.Pets.Pets[id] = new PetComponent { Id = pet.Id, Level = pet.Level, Owner = owner, PlayerIndex = Player.PlayerIndex(state, owner) };

        var position = state.Players.Positions[owner].Position;
        GetRandomPosition(state, state.DescriptionsProvider.Constants.PetSpawnRadius, ref position, description.MoveAbility);
        state.Pets.Positions[id] = new PositionComponent { Position = position };
        state.Pets.ActorTypes[id] = new ActorTypeComponent { Type = ActorType.Pet };
        state.Pets.StateBehaviour[id] = default;

        var body = state.Physics.CreatePetBody(id, position, description.MoveAbility, description.Size, description.Weight);
        if (state.Players.Abilities[owner].Count(PlayerPassiveAbility.Wingman) > 0)
            body.Mask |= CollisionMask.BulletEnemy;
        state.Pets.Physics[id] = new PhysicComponent { Body = body };
        return id;
    }

    /// <summary>Moves the position to the middle of a free tile within the radius; false, without a draw, when there is none.</summary>
    public static bool GetRandomPosition(GameState state, float radius, ref Point2F position, MoveAbility moveAbility) =>
        RandomTile.Free(state, position, radius, moveAbility).TryGetMiddle(ref position);
}
