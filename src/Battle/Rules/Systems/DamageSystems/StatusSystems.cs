using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Systems.DamageSystems;

/// <summary>Burning: a hurt now and then, until the fire is out. A stream of hits keeps it alive.</summary>
public sealed class FireDamageSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> burningMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => burningMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var delay = gameState.DescriptionsProvider.Constants.FireDelayToDamage;
        using var enemies = burningMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            ref var fire = ref filter.FireDamageComponents[enemy.Index];
            if (!Statuses.Run(ref fire.Ticks, ref fire.DelayToDamage, delay, out var isHurting)) gameState.Enemies.FireDamage.Delete(enemy);
            else if (isHurting) Statuses.Hurt(gameState, enemy, DamageAbility.Fire, fire.Damage);
        }
    }

    public sealed class Filter
    {
        public FireDamageComponent[] FireDamageComponents = null!;
        public PositionComponent[] PositionComponents = null!;
    }
}

/// <summary>Poison works like fire, at its own pace.</summary>
public sealed class PoisonDamageSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> poisonedMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => poisonedMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var delay = gameState.DescriptionsProvider.Constants.PoisonDelayToDamage;
        using var enemies = poisonedMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            ref var poison = ref filter.PoisonDamageComponents[enemy.Index];
            if (!Statuses.Run(ref poison.Ticks, ref poison.DelayToDamage, delay, out var isHurting)) gameState.Enemies.PoisonDamage.Delete(enemy);
            else if (isHurting) Statuses.Hurt(gameState, enemy, DamageAbility.Poison, poison.Damage);
        }
    }

    public sealed class Filter
    {
        public PoisonDamageComponent[] PoisonDamageComponents = null!;
        public PositionComponent[] PositionComponents = null!;
    }
}

/// <summary>A strike hits the enemy and all that stand near it, once.</summary>
public sealed class LightningDamageSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> struckMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => struckMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var enemies = struckMatcher.Select(gameState, out var filter);
        foreach (var enemy in enemies)
        {
            var damage = filter.LightningDamageComponents[enemy.Index].Damage;
            Statuses.Hurt(gameState, enemy, DamageAbility.Lightning, damage);

            var near = gameState.Pool.PopEntityIds(this);
            GetNearEnemies(near, enemy, gameState);
            foreach (var other in near) Statuses.Hurt(gameState, other, DamageAbility.Lightning, damage, parent: enemy);
            gameState.Pool.Return(near);
        }

        gameState.Enemies.LightningDamage.DeleteAll();
    }

    public static void GetNearEnemies(EntityList result, EntityId struck, GameState gameState)
    {
        var reach = gameState.DescriptionsProvider.Constants.LightningDistance;
        var positions = gameState.Enemies.Positions.RawComponents;
        foreach (var enemy in gameState.Enemies)
            if (enemy != struck && !gameState.Enemies.IgnoreToExit.Contains(enemy)
                && MathHelpers.Distance(positions[struck.Index].Position, positions[enemy.Index].Position) <= reach)
                result.Add(enemy);
    }

    public sealed class Filter
    {
        public LightningDamageComponent[] LightningDamageComponents = null!;
        public PositionComponent[] PositionComponents = null!;
    }
}

public sealed class FreezeSystem : CountdownSystem<FreezeComponent>
{
    protected override ITable<FreezeComponent> TableOf(GameState gameState) => gameState.Enemies.Freeze;

    protected override ref int TicksOf(ref FreezeComponent component) => ref component.Ticks;
}

/// <summary>Until this is over, the enemy can't be frozen again.</summary>
public sealed class FreezeCoolDownSystem : CountdownSystem<FreezeCoolDownComponent>
{
    protected override ITable<FreezeCoolDownComponent> TableOf(GameState gameState) => gameState.Enemies.FreezeCoolDowns;

    protected override ref int TicksOf(ref FreezeCoolDownComponent component) => ref component.Ticks;
}

static class Statuses
{
    /// <summary>One tick of a burn or a poison; false when it is over.</summary>
    public static bool Run(ref int ticks, ref int delayToDamage, int delay, out bool isHurting)
    {
        isHurting = false;
        if (ticks <= 0) return false;

        ticks--;
        isHurting = delayToDamage <= 0;
        delayToDamage = isHurting ? delay : delayToDamage - 1;
        return true;
    }

    /// <summary>Damage that starts no further status and that nobody gets the credit for.</summary>
    public static void Hurt(GameState gameState, EntityId enemy, DamageAbility element, int damage, EntityId parent = default)
    {
        var hit = new DamageInfo { Ability = element, Damage = damage, PureDamage = damage, Parent = parent, Kind = DamageKind.Ability };
        gameState.Damages.GenerateDamage(enemy, hit, gameState.Enemies.Positions[enemy].Position, ActorType.Player, EntityId.Empty);
    }
}
