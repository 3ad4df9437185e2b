using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Damages;

// An attack on an area is announced, then shown, then strikes. These systems and the damage system run in this order, so a stage
// whose time is up is followed by the next one in the same tick.

/// <summary>An attack that was announced but is not yet shown.</summary>
public sealed class CheckDamageSpawnDelaySystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var delays = gameState.Damages.SpawnDelay;
        using var packets = delays.Owners(gameState);
        foreach (var packet in packets)
        {
            if (delays.RawComponents[packet.Index].Ticks-- > 0)
                continue;

            Show(gameState, packet, delays[packet].AttackDelay);
            delays.Delete(packet);
        }
    }

    static void Show(GameState gameState, EntityId packet, int attackDelay)
    {
        gameState.Damages.UseDelay[packet] = new DamageUseDelayComponent { Ticks = attackDelay };
        if (!gameState.Output.IsGenerate)
            return;

        var damage = gameState.Damages.TargetDamages[packet];
        var output = gameState.Output.Enqueue<PointDamagePrepareOutput>();
        output.UniqueId = packet;
        output.Position = damage.TargetPosition;
        output.Attacker = damage.Attacker;
        output.Radius = damage.Radius;
        output.PointAttackId = damage.PointAttackId;
        output.Seconds = attackDelay / (float)gameState.DescriptionsProvider.Constants.TicksPerSecond;
    }
}

/// <summary>An attack that is shown and waits to strike.</summary>
public sealed class CheckDamageUseDelaySystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var delays = gameState.Damages.UseDelay;
        using var packets = delays.Owners(gameState);
        foreach (var packet in packets)
        {
            if (delays.RawComponents[packet.Index].Ticks-- > 0)
                continue;

            Strike(gameState, packet, gameState.Damages.TargetDamages[packet]);
            delays.Delete(packet);
        }
    }

    static void Strike(GameState gameState, EntityId packet, in DamageComponent damage)
    {
        var (duration, interval) = (damage.DamageDuration, damage.TickInterval);
        if (duration > 0)
            gameState.Damages.PointDamage[packet] = new PointDamageComponent { TicksLeft = interval, DamageDuration = duration, DamageInterval = interval };
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<PointDamageUseOutput>();
        output.UniqueId = packet;
        output.Position = damage.TargetPosition;
        output.Attacker = damage.Attacker;
        output.Radius = damage.Radius;
        output.Damage = damage.Damage.Damage;
        output.PointAttackId = damage.PointAttackId;
        output.DamageTicks = duration;
        output.DamageSeconds = duration / (float)gameState.DescriptionsProvider.Constants.TicksPerSecond;
    }
}

/// <summary>Keeps the time of an attack that goes on striking; the strikes themselves are the damage system's.</summary>
public sealed class PointDamageUseSystem : CountdownSystem<PointDamageComponent>
{
    protected override ITable<PointDamageComponent> TableOf(GameState gameState) => gameState.Damages.PointDamage;

    protected override ref int TicksOf(ref PointDamageComponent attack) => ref attack.DamageDuration;

    protected override void Run(GameState gameState, EntityId packet, ref PointDamageComponent attack) =>
        Period.IsOver(ref attack.TicksLeft, attack.DamageInterval);
}
