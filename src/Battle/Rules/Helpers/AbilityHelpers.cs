using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Objects;
using Unsafe = System.Runtime.CompilerServices.Unsafe;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>
/// The orbs, blades and shields that circle a hero. The four elements of a kind differ in their component type only, so they
/// are all worked on through one record of the same fields.
/// </summary>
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

    /// <summary>The hero's shield; what its slot holds when it has none.</summary>
    public static ShieldComponent GetShieldStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player) =>
        IsShield(ability) ? gameState.Players.Shields.RawComponents[player.Index] : default;

    public static CircleStruct GetCircleStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        if (ability == PlayerPassiveAbility.FireCircle) return AsCircle(ref players.FireCircles.RawComponents[player.Index]);
        if (ability == PlayerPassiveAbility.FreezeCircle) return AsCircle(ref players.FreezeCircles.RawComponents[player.Index]);
        if (ability == PlayerPassiveAbility.PoisonCircle) return AsCircle(ref players.PoisonCircles.RawComponents[player.Index]);
        return ability == PlayerPassiveAbility.LightningCircle ? AsCircle(ref players.LightningCircles.RawComponents[player.Index]) : default;
    }

    public static SwordStruct GetSwordStruct(PlayerPassiveAbility ability, GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        if (ability == PlayerPassiveAbility.FireSword) return AsSword(ref players.FireSwords.RawComponents[player.Index]);
        if (ability == PlayerPassiveAbility.FreezeSword) return AsSword(ref players.FreezeSwords.RawComponents[player.Index]);
        if (ability == PlayerPassiveAbility.PoisonSword) return AsSword(ref players.PoisonSwords.RawComponents[player.Index]);
        return ability == PlayerPassiveAbility.LightningSword ? AsSword(ref players.LightningSwords.RawComponents[player.Index]) : default;
    }

    /// <summary>
    /// Spaces a hero's circles evenly. A pair of orbs looks the same after half a turn, so half a turn is shared out.
    /// </summary>
    public static void ApplyCircleAbilityPositionAndAngle(GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        var count = Copies(players.LightningCircles, player) + Copies(players.FireCircles, player)
            + Copies(players.FreezeCircles, player) + Copies(players.PoisonCircles, player);
        if (count == 0) return;

        float step = 180f / count, angle = 0f;
        Turn(gameState, players.LightningCircles, player, step, ref angle);
        Turn(gameState, players.FireCircles, player, step, ref angle);
        Turn(gameState, players.FreezeCircles, player, step, ref angle);
        Turn(gameState, players.PoisonCircles, player, step, ref angle);

        static int Copies<T>(ITable<T> table, EntityId player) where T : struct, IComponent =>
            table.TryGet(player, out var component) ? AsCircle(ref component).Additional + 1 : 0;

        static void Turn<T>(GameState gameState, ITable<T> table, EntityId player, float step, ref float angle) where T : struct, IComponent
        {
            if (!table.TryGet(player, out var component)) return;

            ref var circle = ref AsCircle(ref component);
            circle.Angle = angle;
            angle += step;
            table[player] = component;
            gameState.Physics.MoveAndRotateTo(circle.Body, gameState.Players.Positions[player].Position, MathHelpers.Deg2Rad(circle.Angle));
        }
    }

    /// <summary>Spaces a hero's blades evenly, like its circles.</summary>
    public static void ApplySwordAbilityPositionAndAngle(GameState gameState, EntityId player)
    {
        var players = gameState.Players;
        var count = Copies(players.LightningSwords, player) + Copies(players.FireSwords, player)
            + Copies(players.FreezeSwords, player) + Copies(players.PoisonSwords, player);
        if (count == 0) return;

        float step = 180f / count, angle = 0f;
        Turn(gameState, players.LightningSwords, player, step, ref angle);
        Turn(gameState, players.FireSwords, player, step, ref angle);
        Turn(gameState, players.FreezeSwords, player, step, ref angle);
        Turn(gameState, players.PoisonSwords, player, step, ref angle);

        static int Copies<T>(ITable<T> table, EntityId player) where T : struct, IComponent =>
            table.TryGet(player, out var component) ? AsSword(ref component).Additional + 1 : 0;

        static void Turn<T>(GameState gameState, ITable<T> table, EntityId player, float step, ref float angle) where T : struct, IComponent
        {
            if (!table.TryGet(player, out var component)) return;

            ref var sword = ref AsSword(ref component);
            sword.Angle = angle;
            angle += step;
            table[player] = component;
            gameState.Physics.MoveAndRotateTo(sword.Body, gameState.Players.Positions[player].Position, MathHelpers.Deg2Rad(sword.Angle));
        }
    }

    /// <summary>The same value, seen through the record that all circle components share.</summary>
    internal static ref CircleStruct AsCircle<T>(ref T component) where T : struct, IComponent => ref Unsafe.As<T, CircleStruct>(ref component);

    /// <summary>The same value, seen through the record that all sword components share.</summary>
    internal static ref SwordStruct AsSword<T>(ref T component) where T : struct, IComponent => ref Unsafe.As<T, SwordStruct>(ref component);
}
