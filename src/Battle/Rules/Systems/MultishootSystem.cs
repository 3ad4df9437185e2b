using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems;

/// <summary>
/// The further volleys of a multishot, one in every so many ticks. Each leaves from where the shooter stands by then, towards
/// the point that the first one was aimed at.
/// </summary>
public abstract class MultishootSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var table = TableOf(gameState);
        using var shooters = table.Owners(gameState);
        foreach (var shooter in shooters)
        {
            if (IsWaiting(gameState, shooter))
                continue;

            var multishot = table[shooter];
            if (!Period.IsOver(ref multishot.Ticks, multishot.TotalTicks - 1))
            {
                table[shooter] = multishot;
                continue;
            }

            if (multishot.Count >= 1)
                Fire(gameState, shooter, ref multishot);
            if (--multishot.Count <= 0)
                table.Delete(shooter);
            else
                table[shooter] = multishot;
        }
    }

    protected abstract ITable<MultishootComponent> TableOf(GameState gameState);

    protected abstract void Fire(GameState gameState, EntityId shooter, ref MultishootComponent multishot);

    protected virtual bool IsWaiting(GameState gameState, EntityId shooter) => false;

    protected static void FireBullets(GameState gameState, PositionComponent from, ref MultishootComponent multishot, BulletAfterDeath leftBehind)
    {
        multishot.Definition.StartPosition = from.Position;
        gameState.Bullets.Attack(multishot.Definition, multishot.Ability, leftBehind);
    }
}
