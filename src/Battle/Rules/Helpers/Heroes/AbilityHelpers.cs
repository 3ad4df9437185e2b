using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>The orbs, blades and shields that circle a hero: which perk is which, and how they share out the turn.</summary>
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

    public static bool IsCircle(PlayerPassiveAbility ability) =>
        ability == PlayerPassiveAbility.FreezeCircle || ability == PlayerPassiveAbility.FireCircle
        || ability == PlayerPassiveAbility.PoisonCircle || ability == PlayerPassiveAbility.LightningCircle;

    public static bool IsSword(PlayerPassiveAbility ability) =>
        ability == PlayerPassiveAbility.FreezeSword || ability == PlayerPassiveAbility.PoisonSword
        || ability == PlayerPassiveAbility.FireSword || ability == PlayerPassiveAbility.LightningSword;

    /// <summary>The hero's shield; all zero when it has none.</summary>
    public static ShieldComponent GetShieldStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player) =>
        IsShield(ability) ? gameState.Players.Shields[player] : default;

    public static CircleStruct GetCircleStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        if (ability == PlayerPassiveAbility.FireCircle) return ToCircle(players.FireCircles[player]);
        if (ability == PlayerPassiveAbility.FreezeCircle) return ToCircle(players.FreezeCircles[player]);
        if (ability == PlayerPassiveAbility.PoisonCircle) return ToCircle(players.PoisonCircles[player]);
        return ability == PlayerPassiveAbility.LightningCircle ? ToCircle(players.LightningCircles[player]) : default;
    }

    public static SwordStruct GetSwordStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        if (ability == PlayerPassiveAbility.FireSword) return ToSword(players.FireSwords[player]);
        if (ability == PlayerPassiveAbility.FreezeSword) return ToSword(players.FreezeSwords[player]);
        if (ability == PlayerPassiveAbility.PoisonSword) return ToSword(players.PoisonSwords[player]);
        return ability == PlayerPassiveAbility.LightningSword ? ToSword(players.LightningSwords[player]) : default;
    }

    public static void ApplyCircleAbilityPositionAndAngle(GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        Spread(player, players.LightningCircles, players.FireCircles, players.FreezeCircles, players.PoisonCircles);
    }

    public static void ApplySwordAbilityPositionAndAngle(GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        Spread(player, players.LightningSwords, players.FireSwords, players.FreezeSwords, players.PoisonSwords);
    }

    /// <summary>Spaces those of one kind evenly. A pair of orbs, like a blade, looks the same after half a turn: so half a turn is shared out.</summary>
    static void Spread<T1, T2, T3, T4>(EntityId player, ITable<T1> first, ITable<T2> second, ITable<T3> third, ITable<T4> fourth)
        where T1 : struct, IOrbitComponent where T2 : struct, IOrbitComponent where T3 : struct, IOrbitComponent where T4 : struct, IOrbitComponent
    {
        var count = Copies(first) + Copies(second) + Copies(third) + Copies(fourth);
        var place = 0;
        Turn(first);
        Turn(second);
        Turn(third);
        Turn(fourth);

        int Copies<T>(ITable<T> table) where T : struct, IOrbitComponent => table.TryGet(player, out var orbit) ? orbit.Additional + 1 : 0;

        // The table's hook turns the body.
        void Turn<T>(ITable<T> table) where T : struct, IOrbitComponent
        {
            if (table.TryGet(player, out var orbit)) table[player] = orbit with { Angle = 180f / count * place++ };
        }
    }

    static CircleStruct ToCircle<T>(T orbs) where T : IBallsComponent =>
        new() { Angle = orbs.Angle, Radius = orbs.Radius, Distance = orbs.Distance, Additional = orbs.Additional, Body = orbs.Body };

    static SwordStruct ToSword<T>(T blade) where T : IOrbitComponent =>
        new() { Angle = blade.Angle, Radius = blade.Radius, Additional = blade.Additional, Body = blade.Body };
}
