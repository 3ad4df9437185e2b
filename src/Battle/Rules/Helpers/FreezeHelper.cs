using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Damages;

namespace Kalvo.Engine.Game.Helpers;

public static class FreezeHelper
{
    /// <summary>An enemy that was frozen a short while ago can't be frozen again yet.</summary>
    public static void FreezeEnemy(GameState state, EntityId target)
    {
        if (!state.Enemies.Contains(target) || state.Enemies.FreezeCoolDowns.Contains(target))
            return;

        var constants = state.DescriptionsProvider.Constants;
        state.Enemies.Freeze[target] = new FreezeComponent { Ticks = Math.Max(state.Enemies.Freeze[target].Ticks, constants.FreezeTicks) };
        state.Enemies.FreezeCoolDowns[target] = new FreezeCoolDownComponent { Ticks = constants.FreezeCoolDownTicks };
    }
}
