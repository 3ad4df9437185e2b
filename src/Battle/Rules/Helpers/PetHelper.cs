using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Nodes;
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
        if (state.Players.Abilities[owner].Count(PlayerPassiveAbility.Wingman) > 0) body.Mask |= CollisionMask.BulletEnemy;
        state.Pets.Physics[id] = new PhysicComponent { Body = body };
        return id;
    }

    /// <summary>Moves the position to the middle of a free tile within the radius; false, without a draw, when there is none.</summary>
    public static bool GetRandomPosition(GameState state, float radius, ref Point2F position, MoveAbility moveAbility) =>
        RandomTile.TryPick(state, radius, 0f, ref position, moveAbility);
}

/// <summary>Picks free tiles. The distance is measured to a tile's corner, what comes out is its middle.</summary>
static class RandomTile
{
    public static bool TryPick(GameState state, float radius, float minimumDistance, ref Point2F position, MoveAbility moveAbility)
    {
        int right = (int)MathF.Min(position.X + radius, state.Width), bottom = (int)MathF.Min(position.Y + radius, state.Height);
        var tiles = state.Pool.PopList<Point2F>(32);
        for (var x = (int)MathF.Max(0f, position.X - radius); x < right; x++)
            for (var y = (int)MathF.Max(0f, position.Y - radius); y < bottom; y++)
            {
                var isFree = Paths.IsPassable(state.PathFinder.Tiles[x, y], moveAbility);
                var distance = MathHelpers.Distance(position, new Point2F(x, y));
                if (isFree && distance >= minimumDistance && distance <= radius) tiles.Add(new Point2F(x, y));
            }

        var isFound = tiles.Count > 0;
        if (isFound) position = state.Converter.ToTileCenter(tiles[state.Random.Next(tiles.Count)]);
        state.Pool.PushList(tiles);
        return isFound;
    }
}
