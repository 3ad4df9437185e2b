using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.AttackLines;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>
/// Lines that hurt the heroes or enemies that touch them, every so often until their time is up. The attacker of such a hit is the line
/// itself, so an effect on the attacker doesn't reach the enemy or pet that drew the line.
/// </summary>
public sealed class LineDamageSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var table = gameState.AttackLines.AttackLines;
        using var lines = table.Owners(gameState);
        foreach (var id in lines)
        {
            ref var line = ref table.RawComponents[id.Index];
            if (line.Ticks-- <= 0)
                gameState.AttackLines.Delete(id);
            else if (Period.IsOver(ref line.CurrentDelayTicks, line.AttackDelayTicks))
                Strike(gameState, id, line);
        }
    }

    static void Strike(GameState gameState, EntityId id, in AttackLineComponent line)
    {
        if (line.AttackerActor is not (ActorType.Enemy or ActorType.Pet))
            return;

        var kind = line.AttackerActor == ActorType.Enemy ? PhysicBodyOwnerType.Player : PhysicBodyOwnerType.Enemy;
        using var victims = gameState.Contacts(gameState.AttackLines.Physics[id].Body, kind, isTouching: true);
        foreach (var victim in victims)
        {
            var hit = DamageHelpers.GenerateDamage(gameState, line.Damage);
            gameState.Damages.GenerateDamage(victim, hit, PositionHelper.Find(gameState, victim)!.Value, line.AttackerActor, id);
        }
    }
}
