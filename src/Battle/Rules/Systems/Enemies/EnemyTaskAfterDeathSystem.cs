using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Bullets;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Entities;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Enemies;

/// <summary>What an enemy leaves behind: its children, and, when a hero killed it, the hero's holy bullets and death bomb.</summary>
public sealed class EnemyTaskAfterDeathSystem : ISystem, ISystemInitialize
{
    Matcher<Filter> deadMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => deadMatcher = state.Enemies.CreateMatcher<Filter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        var delay = gameState.DescriptionsProvider.Constants.SpawnEnemyAfterDeathDelay;
        using var dead = deadMatcher.Select(gameState, out var filter);
        foreach (var enemy in dead)
        {
            var position = filter.Positions[enemy.Index].Position;
            var description = gameState.DescriptionsProvider.GetEnemy(filter.Enemies[enemy.Index].Id)!;
            foreach (var child in description.CallAfterDeath?.Enemies ?? [])
                SpawnHelper.SpawnEnemyWithDelay(gameState, child.Id, child.Level, position, delay, enemy);

            var killer = filter.Deaths[enemy.Index].Attacker;
            if (PlayerHelpers.HasPerk(gameState, killer, PlayerPassiveAbility.HolyDeath))
                FireHolyBullets(gameState, enemy, killer, position);
            if (PlayerHelpers.HasPerk(gameState, killer, PlayerPassiveAbility.DeathBomb))
                Explode(gameState, enemy, killer, position, description.Type);
        }
    }

    static void FireHolyBullets(GameState state, EntityId enemy, EntityId killer, Point2F position)
    {
        var constants = state.DescriptionsProvider.Constants;
        var damage = (int)(constants.HolyAbilityDamagePercent * Player.DamageWithoutAbilities(state, killer));
        var definition = new BulletDef
        {
            Attacker = enemy,
            AttackerActorType = ActorType.Player,
            BulletId = constants.HolyBulletId,
            Target = killer,
            StartPosition = position,
            Radius = constants.HolyBulletRadius,
            MoveAbility = MoveAbility.MoveThroughWater,
            DistancePerSecond = constants.HolyBulletSpeed,
            Weight = constants.HolyBulletWeight,
            Damage = new GenerateDamageInfo { Damage = damage, PureDamage = damage },
            Aimed = AttackFocusType.Flat,
            AttackType = AttackType.Ranged,
            IgnoreBody = state.Enemies.Physics[enemy].Body.Index,
        };
        state.Bullets.Attack(definition, new WeaponAbility { Front = 1, Back = 1, Sides = 1, FrontDiagonals = 1, BackDiagonals = 1 }, default);
    }

    static void Explode(GameState state, EntityId enemy, EntityId killer, Point2F position, EnemyType type)
    {
        var constants = state.DescriptionsProvider.Constants;
        var damage = (int)(constants.DeathBombDamagePercent * Player.DamageWithoutAbilities(state, killer));
        var bomb = new BulletComponent
        {
            BulletId = constants.DeathBombBulletId,
            Target = enemy,
            Attacker = killer,
            TargetPosition = position,
            AttackerActor = ActorType.Player,
            Damage = new GenerateDamageInfo { Damage = damage, PureDamage = damage, Kind = DamageKind.Ability },
            DamageRadius = constants.DeathBombRadius,
        };
        state.Damages.GenerateDamage(enemy, ref bomb, position);
        if (!state.Output.IsGenerate)
            return;

        var output = state.Output.Enqueue<DeathBombOutput>();
        output.Position = position;
        output.Radius = constants.DeathBombRadius;
        output.ExplodedEnemy = type;
    }

    public sealed class Filter
    {
        public EnemyComponent[] Enemies = null!;
        public DieComponent[] Deaths = null!;
        public PositionComponent[] Positions = null!;
    }
}
