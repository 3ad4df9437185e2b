using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Helpers;

/// <summary>Makes enemies, traps and characters.</summary>
public static partial class EnemyHelpers
{
    public static EntityId CreateEnemy(GameState state, in AddEnemyConfig config)
    {
        var enemies = state.Enemies;
        var enemy = state.CreateEntity<EnemyEntityManager>();
        var description = state.DescriptionsProvider.GetEnemy(config.Id) ?? throw new ArgumentException($"There is no description of enemy {config.Id}");
        var health = ModifyHp(state.Configuration, description.GetLevel(config.Level).Health);
        var position = new Point2F(config.X, config.Y);

        enemies.NodeGraph[enemy] = default;
        enemies.Enemies[enemy] = new EnemyComponent { Id = config.Id, Level = state.Configuration.Modifiers.EnemyLevel, ObjectId = config.ObjectId };
        enemies.Healths[enemy] = new HealthComponent { Health = health, Total = health };
        enemies.Positions[enemy] = new PositionComponent { Position = position };
        enemies.ActorTypes[enemy] = new ActorTypeComponent { Type = ActorType.Enemy };
        enemies.StateBehaviour[enemy] = default;
        enemies.Physics[enemy] = new PhysicComponent
        {
            Body = state.Physics.CreateEnemyBody(
                enemy, position, description.MoveAbility, description.Type, description.NpcType,
                description.ColliderType, description.Size, description.Weight, description.ColliderSize),
        };
        enemies.MoveAbilities[enemy] = new EnemyMoveAbilityComponent { MoveAbility = description.MoveAbility };

        AddTrap(enemies, enemy, description.Type, position, config);
        if (description.NpcType == NpcType.Npc)
        {
            enemies.Npcs[enemy] = new NpcComponent { EnemyType = description.Type };
            enemies.NpcInteractions[enemy] = new NpcInteractionComponent { RemainingTicks = description.NpcInteractionDelayTicks };
        }

        if (description.IgnoreToTarget)
        {
            enemies.IgnoreTargets[enemy] = default;
            enemies.IgnoreToExit[enemy] = default;
        }

        if (description.IgnoreContactDamage)
            enemies.IgnoreContactDamages[enemy] = default;
        return enemy;
    }

    /// <summary>An enemy that appears during play. It gets the level that all enemies have, not <paramref name="enemyLevel"/>.</summary>
    public static EntityId CallEnemy(GameState state, int enemyId, int enemyLevel, Point2F position, int objectId) => CreateEnemy(state, new AddEnemyConfig
    {
        Id = enemyId,
        Level = state.Configuration.Modifiers.EnemyLevel,
        X = position.X,
        Y = position.Y,
        ObjectId = objectId,
    });

    /// <summary>An enemy that the level places.</summary>
    public static EntityId StartAddEnemy(GameState state, LevelEnemyDescription enemy) => CreateEnemy(state, new AddEnemyConfig
    {
        Id = enemy.Id,
        Level = state.Configuration.Modifiers.EnemyLevel,
        X = enemy.X,
        Y = enemy.Y,
        MoveRange = enemy.MoveRange,
        ParamObject = enemy.ParamsObject,
        ObjectId = enemy.ObjectId,
    });

    public static int ModifyHp(EngineConfiguration configuration, int health)
    {
        health += configuration.Modifiers.IncreaseEnemyHp;
        return health + (int)(configuration.Modifiers.IncreaseEnemyHpPercent * health);
    }

    static void AddTrap(EnemyEntityManager enemies, EntityId enemy, EnemyType type, Point2F position, in AddEnemyConfig config)
    {
        switch (type)
        {
            case EnemyType.ShootingWall when config.ParamObject is ShootingWallDescription parameters:
                var wall = new EnemyShootingWallComponent { StartDelay = parameters.StartDelay, Delay = parameters.Delay, BulletId = parameters.BulletId };
                wall.Fill(parameters.ShootDirections ?? []);
                enemies.ShootingWalls[enemy] = wall;
                break;

            case EnemyType.Spears when config.ParamObject is SpearsDescription parameters:
                enemies.Spears[enemy] = new EnemySpearsComponent
                {
                    ActivateTicks = parameters.ActivateTicks,
                    ActiveTicks = parameters.ActiveTicks,
                    DeactivateTicks = parameters.DeactivateTicks,
                    DeactivatedTicks = parameters.DeactivatedTicks,
                    DamageCooldown = parameters.DamageCooldown,
                    StartDelay = parameters.StartDelay,
                };
                break;

            case EnemyType.Saw:
                var range = (config.ParamObject ?? config.MoveRange) as MoveRangeDescription;
                var saw = new EnemySawComponent { Position = position };
                if (range is not null)
                {
                    saw.Orientation = range.Orientation;
                    saw.From = range.From;
                    saw.To = range.To;
                }
                saw.SetRatio(position);
                Contract.True(saw.Ratio is >= 0f and <= 1f);
                enemies.Saws[enemy] = saw;
                break;
        }
    }
}
