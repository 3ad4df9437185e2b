using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The orbs, blades and shields that circle a hero: which perk is which, and how they are spaced around the hero.</summary>
public static class AbilityHelpers
{
    /// <summary>What every circle component holds, field by field.</summary>
    public struct CircleStruct
    {
        public float Angle;
        public float Radius;
        public float Distance;
        public int Additional;
        public PhysicBody Body;
    }

    /// <summary>What every sword component holds, field by field.</summary>
    public struct SwordStruct
    {
        public float Angle;
        public float Radius;
        public int Additional;
        public PhysicBody Body;
    }

    public static bool IsShield(PlayerPassiveAbility ability) => (ability & PlayerPassiveAbility.Shield) != PlayerPassiveAbility.Undefined;

    public static bool IsCircle(PlayerPassiveAbility ability) => Array.Exists(PerkComponent.Circles, circle => circle.Perk == ability);

    public static bool IsSword(PlayerPassiveAbility ability) => Array.Exists(PerkComponent.Swords, sword => sword.Perk == ability);

    /// <summary>The hero's shield; all zero when it has none.</summary>
    public static ShieldComponent GetShieldStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player) =>
        IsShield(ability) ? gameState.Players.Shields[player] : default;

    /// <summary>The hero's orbs of this perk; all zero when it has none.</summary>
    public static CircleStruct GetCircleStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player) =>
        IsCircle(ability) && PerkComponent.Of(ability)!.Find(gameState, player) is IBallsComponent orbs
            ? new() { Angle = orbs.Angle, Radius = orbs.Radius, Distance = orbs.Distance, Additional = orbs.Additional, Body = orbs.Body }
            : default;

    /// <summary>The hero's blade of this perk; all zero when it has none.</summary>
    public static SwordStruct GetSwordStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player) =>
        IsSword(ability) && PerkComponent.Of(ability)!.Find(gameState, player) is IOrbitComponent blade
            ? new() { Angle = blade.Angle, Radius = blade.Radius, Additional = blade.Additional, Body = blade.Body }
            : default;

    public static void ApplyCircleAbilityPositionAndAngle(GameState gameState, EntityId player) => Spread(gameState, player, PerkComponent.Circles);

    public static void ApplySwordAbilityPositionAndAngle(GameState gameState, EntityId player) => Spread(gameState, player, PerkComponent.Swords);

    /// <summary>Spaces those of one kind evenly. A pair of orbs or a blade looks the same after half a turn, so they are spread over half a turn.</summary>
    static void Spread(GameState gameState, EntityId player, PerkComponent[] kind)
    {
        var count = 0;
        foreach (var component in kind)
            if (component.Find(gameState, player) is IOrbitComponent orbit)
                count += orbit.Additional + 1;

        var place = 0;
        foreach (var component in kind)
        {
            if (component.Find(gameState, player) is not IOrbitComponent orbit)
                continue;

            // The table's hook turns the body.
            orbit.Angle = 180f / count * place++;
            component.Store(gameState, player, orbit);
        }
    }
}
