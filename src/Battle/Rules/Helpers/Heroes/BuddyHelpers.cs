using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Buddies;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Loadout = Kalvo.Engine.Descriptions;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Makes companion heroes, who come with equipment of their own.</summary>
public static class BuddyHelpers
{
    const int None = -1;

    public static EntityId AddBuddy(GameState gameState, EntityId owner, Loadout.Buddy buddy, int index) =>
        InitializeBuddy(CreateBuddy(gameState), owner, gameState, buddy, index);

    public static EntityId CreateBuddy(GameState gameState) => gameState.CreateEntity<BuddyEntityManager>();

    /// <param name="index">the buddy's place in its owner's set-up</param>
    public static EntityId InitializeBuddy(EntityId id, EntityId owner, GameState gameState, Loadout.Buddy buddy, int index)
    {
        var buddies = gameState.Buddies;
        var moveAbility = gameState.DescriptionsProvider.GetBuddy(buddy.Id)!.MoveAbility;
        buddies.NodeGraph[id] = default;
        buddies.Buddies[id] = new BuddyComponent { Id = buddy.Id, PlayerIndex = Player.PlayerIndex(gameState, owner), Owner = owner, Index = index };
        buddies.AttackInfos[id] = new BuddyAttackInfoComponent { AttackInfo = SumAttack(gameState, buddy) };
        buddies.ActorTypes[id] = new ActorTypeComponent { Type = ActorType.Buddy };

        var position = gameState.Players.Positions[owner].Position;
        GetRandomPosition(gameState, gameState.DescriptionsProvider.Constants.BuddySpawnRadius, ref position, moveAbility);
        buddies.Positions[id] = new PositionComponent { Position = position };
        buddies.StateBehaviour[id] = new BuddyStateBehaviourComponent { IsFirstAttack = true };
        buddies.Physics[id] = new PhysicComponent { Body = gameState.Physics.CreateBuddyBody(id, position, moveAbility) };
        buddies.Weapons[id] = new WeaponComponent { Weapon = buddy.Weapon };
        return id;
    }

    /// <summary>
    /// Moves the target to the middle of a free tile within the radius; unlike a pet, a buddy never picks one whose corner is
    /// nearer than 1. False, without a draw, when there is none.
    /// </summary>
    public static bool GetRandomPosition(GameState gameState, float radius, ref Point2F target, MoveAbility moveAbility) =>
        RandomTile.Free(gameState, target, radius, moveAbility, minimumDistance: 1f).TryGetMiddle(ref target);

    // Counted like a hero's, but without talents.
    static AttackInfo SumAttack(GameState gameState, Loadout.Buddy buddy)
    {
        Loadout.Armor[] armors = buddy.Armor.Id == None ? [] : [buddy.Armor];
        var totems = new[] { buddy.Totem1, buddy.Totem2 }.Where(totem => totem.Id != None);
        return HeroStats.Sum(gameState, talents: default, buddy.Weapon, armors, totems).Attack;
    }
}
