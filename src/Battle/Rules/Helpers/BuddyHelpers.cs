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
        RandomTile.TryPick(gameState, radius, 1f, ref target, moveAbility);

    static AttackInfo SumAttack(GameState gameState, Loadout.Buddy buddy)
    {
        var provider = gameState.DescriptionsProvider;
        var weapon = provider.GetWeapon(buddy.Weapon.Id)!;
        var level = weapon.Levels[buddy.Weapon.Level];
        var info = new AttackInfo
        {
            IncreaseDamageToMelee = level.IncreaseDamageToMelee,
            IncreaseDamageToFly = level.IncreaseDamageToFly,
            IncreaseDamageToGround = level.IncreaseDamageToGround,
            IncreaseDamageToRanged = level.IncreaseDamageToRanged,
            IncreaseAttackSpeedPercent = level.IncreaseAttackSpeedPercent,
            IncreaseCriticalDamageChancePercent = level.IncreaseCriticalDamageChancePercent,
            IncreaseCriticalDamagePercent = level.IncreaseCriticalDamagePercent,
            IncreaseDamagePercent = level.IncreaseAttackDamagePercent,
        };

        if (buddy.Armor.Id != None)
        {
            var armor = provider.GetArmor(buddy.Armor.Id)!.Levels[buddy.Armor.Level];
            info.IncreaseDamage = armor.IncreaseDamage;
            info.IncreaseCriticalDamageChancePercent += armor.IncreaseCriticalDamageChancePercent;
            info.IncreaseCriticalDamagePercent += armor.IncreaseCriticalDamagePercent;
        }

        AddTotem(ref info, buddy.Totem1);
        AddTotem(ref info, buddy.Totem2);
        return info;

        // A totem's damage per second becomes damage per shot.
        void AddTotem(ref AttackInfo sum, Loadout.Totem item)
        {
            if (item.Id == None) return;

            var totem = provider.GetTotem(item.Id)!.Levels[item.Level];
            sum.IncreaseDamagePercent += totem.IncreaseDamagePercent;
            sum.IncreaseAttackSpeedPercent += totem.IncreaseAttackSpeedPercent;
            sum.IncreaseCriticalDamageChancePercent += totem.IncreaseCriticalDamageChancePercent;
            sum.IncreaseCriticalDamagePercent += totem.IncreaseCriticalDamagePercent;
            sum.IncreaseDamageToMelee += PerShot(totem.IncreaseDPSToMelee);
            sum.IncreaseDamageToFly += PerShot(totem.IncreaseDPSToFly);
            sum.IncreaseDamageToGround += PerShot(totem.IncreaseDPSToGround);
            sum.IncreaseDamageToRanged += PerShot(totem.IncreaseDPSToRanged);
        }

        int PerShot(int damagePerSecond) =>
            provider.Constants.TicksPerSecond == 0 ? 0 : damagePerSecond * weapon.DelayAttackTicks / provider.Constants.TicksPerSecond;
    }
}
