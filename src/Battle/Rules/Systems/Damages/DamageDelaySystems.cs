using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Damages;

/// <summary>
/// An attack on an area that was announced but not yet shown. These three systems and the damage system run in this order,
/// so a stage whose time is up is followed by the next one in the same tick.
/// </summary>
public sealed class CheckDamageSpawnDelaySystem : ISystem, ISystemInitialize
{
    Matcher<Filter> announcedMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => announcedMatcher = state.Damages.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var packets = announcedMatcher.Select(gameState, out var filter);
        foreach (var packet in packets)
        {
            ref var delay = ref filter.Delays[packet.Index];
            if (delay.Ticks > 0)
            {
                delay.Ticks--;
                continue;
            }

            gameState.Damages.UseDelay[packet] = new DamageUseDelayComponent { Ticks = delay.AttackDelay };
            if (gameState.Output.IsGenerate)
            {
                var damage = gameState.Damages.TargetDamages[packet];
                var output = gameState.Output.Enqueue<PointDamagePrepareOutput>();
                (output.UniqueId, output.Position, output.Attacker) = (packet, damage.TargetPosition, damage.Attacker);
                (output.Radius, output.PointAttackId) = (damage.Radius, damage.PointAttackId);
                output.Seconds = delay.AttackDelay / (float)gameState.DescriptionsProvider.Constants.TicksPerSecond;
            }

            gameState.Damages.SpawnDelay.Delete(packet);
        }
    }

    public sealed class Filter
    {
        public DamageSpawnDelayComponent[] Delays = null!;
    }
}

/// <summary>An attack on an area that is shown and waits to strike.</summary>
public sealed class CheckDamageUseDelaySystem : ISystem, ISystemInitialize
{
    Matcher<Filter> waitingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => waitingMatcher = state.Damages.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var packets = waitingMatcher.Select(gameState, out var filter);
        foreach (var packet in packets)
        {
            if (filter.Delays[packet.Index].Ticks > 0)
            {
                filter.Delays[packet.Index].Ticks--;
                continue;
            }

            var damage = gameState.Damages.TargetDamages[packet];
            if (damage.DamageDuration > 0)
                gameState.Damages.PointDamage[packet] = new PointDamageComponent
                {
                    TicksLeft = damage.TickInterval, DamageDuration = damage.DamageDuration, DamageInterval = damage.TickInterval,
                };
            if (gameState.Output.IsGenerate)
            {
                var output = gameState.Output.Enqueue<PointDamageUseOutput>();
                (output.UniqueId, output.Position, output.Attacker) = (packet, damage.TargetPosition, damage.Attacker);
                (output.Radius, output.Damage, output.PointAttackId) = (damage.Radius, damage.Damage.Damage, damage.PointAttackId);
                output.DamageTicks = damage.DamageDuration;
                output.DamageSeconds = damage.DamageDuration / (float)gameState.DescriptionsProvider.Constants.TicksPerSecond;
            }

            gameState.Damages.UseDelay.Delete(packet);
        }
    }

    public sealed class Filter
    {
        public DamageUseDelayComponent[] Delays = null!;
    }
}

/// <summary>Counts down the strikes of a lasting attack on an area.</summary>
public sealed class PointDamageUseSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> strikingMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => strikingMatcher = state.Damages.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var packets = strikingMatcher.Select(gameState, out var filter);
        foreach (var packet in packets)
        {
            ref var damage = ref filter.PointDamages[packet.Index];
            if (damage.TicksLeft < 1) damage.TicksLeft = damage.DamageInterval;
            else damage.TicksLeft--;

            if (damage.DamageDuration < 1) gameState.Damages.PointDamage.Delete(packet);
            else damage.DamageDuration--;
        }
    }

    public sealed class Filter
    {
        public PointDamageComponent[] PointDamages = null!;
    }
}
