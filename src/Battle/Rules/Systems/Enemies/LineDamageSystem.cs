using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.AttackLines;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>
/// Lines that hurt who touches them, every so often until their time is up. The attacker of such a hit is the line itself,
/// so what answers an attacker doesn't reach who drew it.
/// </summary>
public sealed class LineDamageSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> lineMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => lineMatcher = state.AttackLines.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var lines = lineMatcher.Select(gameState, out var filter);
        foreach (var id in lines)
        {
            ref var line = ref filter.Lines[id.Index];
            if (line.Ticks <= 0)
            {
                gameState.AttackLines.Delete(id);
                continue;
            }

            line.Ticks--;
            if (line.CurrentDelayTicks > 0)
            {
                line.CurrentDelayTicks--;
                continue;
            }

            line.CurrentDelayTicks = line.AttackDelayTicks;
            Strike(gameState, id, line);
        }
    }

    static void Strike(GameState gameState, EntityId id, in AttackLineComponent line)
    {
        PhysicBodyOwnerType victimType;
        ITable<PositionComponent> positions;
        if (line.AttackerActor == ActorType.Enemy) (victimType, positions) = (PhysicBodyOwnerType.Player, gameState.Players.Positions);
        else if (line.AttackerActor == ActorType.Pet) (victimType, positions) = (PhysicBodyOwnerType.Enemy, gameState.Enemies.Positions);
        else return;

        var victims = gameState.Pool.PopEntityIds(typeof(LineDamageSystem));
        gameState.Physics.GetContacts(gameState.AttackLines.Physics[id].Body, victimType, victims, isTouching: true);
        foreach (var victim in victims)
        {
            var hit = DamageHelpers.GenerateDamage(gameState, line.Damage);
            gameState.Damages.GenerateDamage(victim, hit, positions[victim].Position, line.AttackerActor, id);
        }

        gameState.Pool.Return(victims);
    }

    public sealed class Filter
    {
        public AttackLineComponent[] Lines = null!;
    }
}
