using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Customs;

/// <summary>Spears that rise, stay up, sink and stay down. They hurt while they are up.</summary>
public sealed class SpearsNode : TrapNode
{
    protected override int StartDelayOf(EnemyInfo enemy, GameState state) => state.Enemies.Spears[enemy.EntityId].StartDelay;

    protected override void Run(EnemyInfo enemy, GameState state)
    {
        ref var spears = ref state.Enemies.Spears.RawComponents[enemy.EntityId.Index];
        if (spears.State == SpearsState.Active)
        {
            if (spears.DamageCooldownLeft >= 1)
                spears.DamageCooldownLeft--;
            else if (HitContacted(enemy, state))
                spears.DamageCooldownLeft = spears.DamageCooldown;
        }

        if (spears.TicksLeft >= 1)
        {
            spears.TicksLeft--;
            return;
        }

        (spears.State, spears.TicksLeft) = spears.State switch
        {
            SpearsState.Activate => (SpearsState.Active, spears.ActiveTicks),
            SpearsState.Active => (SpearsState.Disactivate, spears.DeactivateTicks),
            SpearsState.Disactivate => (SpearsState.Disactive, spears.DeactivatedTicks),
            _ => (SpearsState.Activate, spears.ActivateTicks),
        };
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<SpearsOutput>();
        output.SpearsId = enemy.EntityId;
        output.State = spears.State;
        output.TicksLeft = spears.TicksLeft;
    }
}
