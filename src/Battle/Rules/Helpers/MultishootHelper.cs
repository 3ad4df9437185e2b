using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

public static class MultishootHelper
{
    /// <summary>
    /// Runs the further volleys of an enemy or a buddy: each leaves from where the shooter stands by then, towards the point it
    /// first aimed at, and none leaves anything behind where it ends.
    /// </summary>
    public static void Run(GameState state, ITable<MultishootComponent> table, EntityId shooter, Point2F position)
    {
        var multishot = table[shooter];
        if (multishot.Ticks > 0)
        {
            table.RawComponents[shooter.Index].Ticks--;
            return;
        }

        if (multishot.Count >= 1)
        {
            multishot.Definition.StartPosition = position;
            state.Bullets.Attack(multishot.Definition, multishot.Ability, default);
        }

        if (multishot.Count <= 1)
        {
            table.Delete(shooter);
            return;
        }

        multishot.Count--;
        multishot.Ticks = multishot.TotalTicks - 1;
        table[shooter] = multishot;
    }
}
