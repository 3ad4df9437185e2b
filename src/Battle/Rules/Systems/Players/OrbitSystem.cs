using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.Players;

/// <summary>
/// Something that turns about a hero and hurts every enemy it begins to touch: once, then not again until the touch has
/// ended. The hit is dealt at once and in the hero's name; the element's status comes on top.
/// </summary>
public abstract class OrbitSystem<T> : ISystem, ISystemInitialize where T : struct, IComponent
{
    Matcher<Filter> heroMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => heroMatcher = state.Players.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var heroes = heroMatcher.Select(gameState, out var filter);
        foreach (var hero in heroes)
        {
            var component = filter.Components[hero.Index];
            var body = BodyOf(ref component);
            foreach (var index in gameState.Physics.GetBody(body).Owner.BeginContacts)
                if (gameState.Physics.GetBody(index)?.Owner is { Type: PhysicBodyOwnerType.Enemy } enemy)
                    Touch(gameState, hero, enemy.EntityId);

            // Written in place: the table's hook would move the body a second time.
            var angle = Turn(gameState, ref component);
            filter.Components[hero.Index] = component;
            gameState.Physics.MoveAndRotateTo(body, filter.Positions[hero.Index].Position, MathHelpers.Deg2Rad(angle));
            if (gameState.Output.IsGenerate) Report(gameState, hero, ref component);
        }
    }

    protected abstract PhysicBody BodyOf(ref T component);

    protected abstract float Turn(GameState gameState, ref T component);

    protected abstract void Touch(GameState gameState, EntityId hero, EntityId enemy);

    protected abstract void Report(GameState gameState, EntityId hero, ref T component);

    /// <param name="strength">what the status is measured by, whatever the hit itself deals</param>
    protected static void Hit(GameState gameState, EntityId hero, EntityId enemy, int damage, DamageAbility element, int strength)
    {
        DamageHelpers.DamageToEnemy(gameState, enemy, new DamageInfo { Damage = damage, PureDamage = damage }, hero);
        StatusHelper.Replace(gameState, enemy, element, strength);
    }

    [Exclude(typeof(DieComponent))]
    public sealed class Filter
    {
        public PositionComponent[] Positions = null!;
        public T[] Components = null!;
    }
}
