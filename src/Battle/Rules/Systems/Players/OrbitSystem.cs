using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>
/// Something that turns about a hero and hurts every enemy it begins to touch: once, then not again until the touch has
/// ended. The hit is dealt at once and in the hero's name; the element's status comes on top.
/// </summary>
public abstract class OrbitSystem<T>(PlayerPassiveAbility ability, DamageAbility element) : ISystem, ISystemInitialize where T : struct, IOrbitComponent
{
    Matcher<Filter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            // Changed in place: the table's hook would move the body a second time.
            ref var orbit = ref filter.Orbits[hero.Index];
            foreach (var index in gameState.Physics.GetBody(orbit.Body).Owner.BeginContacts)
                if (gameState.Physics.GetBody(index)?.Owner is { Type: PhysicBodyOwnerType.Enemy } enemy)
                    Hit(gameState, hero, enemy.EntityId);

            orbit.Angle += DegreesPerTick(gameState.DescriptionsProvider.Constants);
            gameState.Physics.MoveAndRotateTo(orbit.Body, filter.Positions[hero.Index].Position, MathHelpers.Deg2Rad(orbit.Angle));
            if (!gameState.Output.IsGenerate)
                continue;

            var output = Report(gameState.Output, orbit);
            output.Player = hero;
            output.Ability = ability;
            output.Angle = orbit.Angle;
            output.Radius = orbit.Radius;
            output.Count = orbit.Additional + 1;
        }
    }

    protected abstract float DegreesPerTick(ConstantDescription constants);

    /// <summary>The damage of a hit, and the strength of the burn, frost or poison that comes with it.</summary>
    protected abstract (int Damage, int Strength) ForceOf(GameState gameState, EntityId hero);

    /// <summary>Queues the output of this kind, with what only this kind has.</summary>
    protected abstract CircleAbilityBaseOutput Report(GameOutput outputs, in T orbit);

    void Hit(GameState gameState, EntityId hero, EntityId enemy)
    {
        var (damage, strength) = ForceOf(gameState, hero);
        DamageHelpers.DamageToEnemy(gameState, enemy, new DamageInfo { Damage = damage, PureDamage = damage }, hero);
        StatusHelper.Replace(gameState, enemy, element, strength);
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public T[] Orbits = null!;
    }
}
