using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>The further volleys of a multishot, each from where the hero stands by then. They wait while it moves.</summary>
public sealed class PlayerMultiShootSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            var multishot = filter.Multishots[hero.Index];
            if (multishot.Ticks > 0)
            {
                filter.Multishots[hero.Index].Ticks--;
                continue;
            }

            if (multishot.Count >= 1)
            {
                multishot.Definition.StartPosition = filter.Positions[hero.Index].Position;
                gameState.Bullets.Attack(multishot.Definition, multishot.Ability, multishot.AfterDeathAbility);
                multishot.Definition.Aimed = AttackFocusType.Aimed;
            }

            if (--multishot.Count <= 0)
            {
                gameState.Players.MultiShot.Delete(hero);
                continue;
            }

            multishot.Ticks = multishot.TotalTicks - 1;
            gameState.Players.MultiShot[hero] = multishot;
        }
    }

    [Exclude(typeof(MoveIntentComponent))]
    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public MultishootComponent[] Multishots = null!;
        public PositionComponent[] Positions = null!;
    }
}
