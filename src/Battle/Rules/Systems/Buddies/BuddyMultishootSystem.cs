using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;

namespace Kalvo.Engine.Game.Systems.Buddies;

public sealed class BuddyMultishootSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> buddyMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => buddyMatcher = state.Buddies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var buddies = buddyMatcher.Select(gameState, out var filter);
        foreach (var buddy in buddies)
            MultishootHelper.Run(gameState, gameState.Buddies.Multishoot, buddy, filter.Positions[buddy.Index].Position);
    }

    public sealed class Filter
    {
        public MultishootComponent[] Multishots = null!;
        public PositionComponent[] Positions = null!;
    }
}
