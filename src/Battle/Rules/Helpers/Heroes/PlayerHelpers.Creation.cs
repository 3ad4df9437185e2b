/*
 * Turns a player's description into a hero entity with its components, perks, pets and companions.
 * AddPlayer makes the entity and fills it through InitializePlayer, which can also be called on
 * its own to fill a revived hero. Equipment is summed by HeroStats first, then the components are
 * stored, and only then do perks, pets and start effects follow, since these work on the stored
 * hero. Start effects are not applied at once but queued as inputs for a later tick.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Makes heroes of what players bring along.</summary>
public static partial class PlayerHelpers
{
    /// <summary>
    /// Gives a bare entity; InitializePlayer has to fill it before other code can rely on its
    /// components.
    /// </summary>
    public static EntityId CreatePlayer(GameState gameState) => gameState.CreateEntity<PlayerEntityManager>();

    public static EntityId AddPlayer(GameState gameState, PlayerDescription description, Point2F position, int health, bool spawnPets) =>
        InitializePlayer(CreatePlayer(gameState), gameState, description, position, health, spawnPets, isRevive: false, description.PlayerAbilities);

    /// <summary>
    /// Fills a new hero. A revived one gets its perks again, but no start boosts, and its pets and companions are still there.
    /// </summary>
    public static EntityId InitializePlayer(
        EntityId player, GameState gameState, PlayerDescription description, Point2F position,
        int health, bool spawnPets, bool isRevive, PlayerAbilities abilities)
    {
        var players = gameState.Players;
        var weapon = gameState.DescriptionsProvider.GetWeapon(description.Weapon.Id)!;
        // The duration is read from the weapon's current level. A value of zero leaves the hero
        // without the component, and a fraction of a tick is dropped.
        var boostTicks = weapon.Levels[description.Weapon.Level].IncreaseAttackSpeedAtStartForTimeTicks;
        if (boostTicks > 0f && !isRevive)
            players.IncreaseAttackSpeed[player] = new IncreaseAttackSpeedOnStartComponent { TicksLeft = (int)boostTicks };

        var stats = HeroStats.Sum(gameState, description.Talents, description.Weapon, description.Armors ?? [], description.Totems ?? []);
        players.Players[player] = new PlayerComponent { PlayerIndex = description.PlayerIndex, UserId = description.UserId };
        players.AttackInfos[player] = new PlayerAttackInfoComponent { AttackInfo = stats.Attack };
        players.DefenseInfos[player] = new PlayerDefenseInfoComponent { DefenseInfo = stats.Defense };
        players.PlayerInfos[player] = new PlayerPlayerInfoComponent { PlayerInfo = stats.Info };
        // Current health comes from the caller and the total from the description; the total that
        // HeroStats worked out is stored with PlayerInfos above.
        players.Healths[player] = new HealthComponent { Health = health, Total = description.TotalHealth };
        players.ActorTypes[player] = new ActorTypeComponent { Type = ActorType.Player };
        players.Positions[player] = new PositionComponent { Position = position };
        players.Physics[player] = new PhysicComponent { Body = gameState.Physics.CreatePlayerBody(player, position, abilities.ToMoveAbilities()) };
        players.Weapons[player] = new WeaponComponent { Weapon = description.Weapon };
        // Stored before the perks are added, because setting it afterwards would replace whatever
        // the component held by then.
        players.Abilities[player] = new PlayerAbilitiesComponent { ArmorAbilities = stats.Info.Abilities };
        players.Experiences[player] = new PlayerExperienceComponent { Experience = description.Experience };
        players.Coins[player] = new PlayerCoinsComponent { Coins = description.Coins };
        players.ContactDamageCoolDowns[player] = default;
        players.RemainingTickToDamage[player] = default;

        // A perk held several times is added once per copy, so a count of 3 means three calls and
        // a count of 0 none.
        foreach (var (ability, count) in abilities)
            for (var i = 0; i < count; i++)
                Player.AddAbility(gameState, player, ability);

        // Comes after position and perks, because AddPet reads the hero's position and checks for
        // Wingman to set the pet's collision mask. This does not look at isRevive, so a caller
        // that revives a hero must pass false or it gets a second set.
        if (spawnPets)
        {
            foreach (var pet in description.Pets ?? [])
                PetHelper.AddPet(gameState, pet, player);
            var buddies = description.Buddies ?? [];
            // The place in the array becomes the companion's Index, so the order of Buddies
            // matters.
            for (var i = 0; i < buddies.Length; i++)
                BuddyHelpers.AddBuddy(gameState, player, buddies[i], i);
        }

        if (!isRevive)
            QueueStartEffects(gameState, player, stats.Info.Abilities);
        return player;
    }

    // The enemies of the room stand there from tick 1, so the next tick finds them all.
    static void QueueStartEffects(GameState gameState, EntityId player, ArmorAbilities armor)
    {
        // The two checks are independent, so a hero with both abilities queues two inputs.
        var constants = gameState.DescriptionsProvider.Constants;
        if ((armor & ArmorAbilities.PoisonAllEnemiesUponEnteringARoom) != 0)
            Queue(DamageAbility.Poison, constants.PlayerPoisonDamagePercent, constants.PoisonAllEnemiesUponEnteringARoomTicks);
        if ((armor & ArmorAbilities.FireAllEnemiesUponEnteringARoom) != 0)
            Queue(DamageAbility.Fire, constants.PlayerFireDamagePercent, constants.FireAllEnemiesUponEnteringARoomTicks);

        // The damage is fixed now, from the hero's damage without abilities, and rounded down:
        // 0.35 of 90 is 31.5 and becomes 31.
        void Queue(DamageAbility element, float percent, int ticks) => gameState.Inputs.AddInput(new EffectToAllEnemiesInput
        {
            Tick = 2, Ability = element, Damage = (int)(percent * Player.DamageWithoutAbilities(gameState, player)), Ticks = ticks,
        });
    }
}
