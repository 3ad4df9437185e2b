using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Game.Systems.Players;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Entities;

/// <summary>
/// The perks of a hero. Most are only counted, and the rules read the count; some put something into the battle: orbs, blades, a
/// shield, immortality. Their bodies follow by themselves, as their tables' hooks see to it. A further copy raises the count
/// and nothing else.
/// </summary>
public static partial class Player
{
    /// <summary>Gives one more of every perk in the set.</summary>
    public static void AddAbility(GameState gameState, EntityId player, PlayerPassiveAbility ability)
    {
        var abilities = gameState.Players.Abilities[player];
        abilities.AddAbilities(ability);
        gameState.Players.Abilities[player] = abilities;

        var added = PlayerPassiveAbility.Undefined;
        foreach (var perk in PlayerPassiveAbilityHelper.Values)
        {
            if (!IsIn(perk, ability))
                continue;

            if (AddAbilityInternal(gameState, player, perk))
                added |= perk;
            ReportCount(gameState, player, perk, abilities);
        }

        if (!gameState.Output.IsGenerate)
            return;

        foreach (var perk in PlayerPassiveAbilityHelper.Values)
            if (IsIn(perk, added))
                ReportBody(gameState, player, perk);
    }

    /// <summary>Takes one of every perk in the set; what a perk has put into the battle goes with its last copy.</summary>
    public static void RemoveAbility(GameState gameState, EntityId player, PlayerPassiveAbility ability)
    {
        var abilities = gameState.Players.Abilities[player];
        abilities.RemoveAbilities(ability);
        gameState.Players.Abilities[player] = abilities;

        foreach (var perk in PlayerPassiveAbilityHelper.Values)
        {
            if (!IsIn(perk, ability))
                continue;

            if (abilities.Count(perk) == 0 && RemoveAbilityInternal(gameState, player, perk) && gameState.Output.IsGenerate)
                EnqueueOrbit(gameState, player, perk);
            ReportCount(gameState, player, perk, abilities);
        }
    }

    /// <summary>Lets the hero's body pass obstacles.</summary>
    public static void AddMoveAbility(GameState gameState, EntityId player, MoveAbility moveAbility)
    {
        ref var body = ref gameState.Players.Physics.RawComponents[player.Index].Body;
        body.Mask = body.Mask.Remove(moveAbility.ToCollisionMask()) | CollisionMask.World;
        gameState.Physics.UpdatePhysicBody(body, CollisionMaskUpdate.Last);
    }

    public static void RemoveMoveAbility(GameState gameState, EntityId player, MoveAbility moveAbility)
    {
        ref var body = ref gameState.Players.Physics.RawComponents[player.Index].Body;
        body.Mask |= moveAbility.ToCollisionMask() | CollisionMask.World;
        gameState.Physics.UpdatePhysicBody(body, CollisionMaskUpdate.Last);
    }

    /// <summary>True when the perk has put something into the battle.</summary>
    static bool AddAbilityInternal(GameState gameState, EntityId player, PlayerPassiveAbility perk)
    {
        AddMoveAbility(gameState, player, perk.ToMoveAbility());
        if (perk == PlayerPassiveAbility.Wingman)
        {
            SetWingmen(gameState, player, isOn: true);
            return true;
        }

        if (PerkComponent.Of(perk) is not { } component)
            return false;

        component.Add(gameState, player);
        return true;
    }

    /// <summary>True when the perk may have put something into the battle.</summary>
    static bool RemoveAbilityInternal(GameState gameState, EntityId player, PlayerPassiveAbility perk)
    {
        RemoveMoveAbility(gameState, player, perk.ToMoveAbility());
        if (perk == PlayerPassiveAbility.Wingman)
        {
            SetWingmen(gameState, player, isOn: false);
            return true;
        }

        // It ends by itself.
        if (perk == PlayerPassiveAbility.ImmortalOnStart)
            return false;

        var players = gameState.Players;
        if (perk == PlayerPassiveAbility.LightningSword && !players.LightningSwords.Contains(player))
            return false;

        // Nothing else would end an immortal phase that has begun.
        if (perk == PlayerPassiveAbility.ImmortalStar && players.ImmortalStars[player].IsImmortal)
            Immortality.Set(gameState, player, isImmortal: false, ticksLeft: 0);

        if (PerkComponent.Of(perk) is not { } component)
            return false;

        component.Remove(gameState, player);
        return true;
    }

    /// <summary>Sets whether the hero's pets stop enemy bullets.</summary>
    static void SetWingmen(GameState gameState, EntityId player, bool isOn)
    {
        foreach (var pet in gameState.Pets)
        {
            if (gameState.Pets.Pets[pet].Owner != player)
                continue;

            var physic = gameState.Pets.Physics[pet];
            physic.Body.Mask = isOn ? physic.Body.Mask | CollisionMask.BulletEnemy : physic.Body.Mask.Remove(CollisionMask.BulletEnemy);
            gameState.Pets.Physics[pet] = physic;
        }
    }

    static bool IsIn(PlayerPassiveAbility perk, PlayerPassiveAbility set) => perk != PlayerPassiveAbility.Undefined && (set & perk) == perk;

    static void ReportCount(GameState gameState, EntityId player, PlayerPassiveAbility perk, in PlayerAbilitiesComponent abilities)
    {
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<PlayerPassiveAbilityChangedOutput>();
        output.PlayerIndex = PlayerIndex(gameState, player);
        output.Ability = perk;
        output.Count = abilities.Count(perk);
    }

    static void ReportBody(GameState gameState, EntityId player, PlayerPassiveAbility perk)
    {
        var shield = AbilityHelpers.GetShieldStruct(perk, gameState, player);
        var circle = AbilityHelpers.GetCircleStruct(perk, gameState, player);
        var sword = AbilityHelpers.GetSwordStruct(perk, gameState, player);
        if (AbilityHelpers.IsShield(perk))
            Fill(shield.Angle, shield.Distance, shield.Radius, shield.Additional);
        else if (circle.Body.Index != 0)
            Fill(circle.Angle, circle.Distance, circle.Radius, circle.Additional);
        else if (sword.Body.Index != 0)
            Fill(sword.Angle, 0f, sword.Radius, sword.Additional);

        void Fill(float angle, float distance, float radius, int additional)
        {
            var output = EnqueueOrbit(gameState, player, perk)!;
            output.Angle = angle;
            output.Distance = distance;
            output.Radius = radius;
            output.Count = additional + 1;
        }
    }

    /// <summary>The report of a perk's orbs, blades or shield; with nothing filled in, it says that they are gone.</summary>
    static CircleAbilityBaseOutput? EnqueueOrbit(GameState gameState, EntityId player, PlayerPassiveAbility perk)
    {
        CircleAbilityBaseOutput? output =
            AbilityHelpers.IsShield(perk) ? gameState.Output.Enqueue<PlayerShieldAbilityOutput>()
            : AbilityHelpers.IsSword(perk) ? gameState.Output.Enqueue<PlayerSwordAbilityOutputChanged>()
            : AbilityHelpers.IsCircle(perk) ? gameState.Output.Enqueue<PlayerCircleAbilityOutputChanged>()
            : null;
        if (output != null)
        {
            output.Player = player;
            output.Ability = perk;
        }
        return output;
    }
}
