using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Components.Damages;
using Kalvo.Engine.Game.Components.Enemies;
using Kalvo.Engine.Game.Components.Players;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Managers;

/// <summary>Enemies, traps and the characters that one only meets.</summary>
public sealed class EnemyEntityManager : GameEntityManager
{
    public readonly ITable<ActorTypeComponent> ActorTypes;
    public readonly ITable<PositionComponent> Positions;
    public readonly ITable<PreviousPositionComponent> PreviousPositions;
    public readonly ITable<EnemyComponent> Enemies;
    public readonly ITable<ObjectIdComponent> ObjectIds;
    public readonly ITable<HealthComponent> Healths;
    public readonly ITable<DieComponent> Dies;
    public readonly ITable<EnemyMoveTargetComponent> MoveTargets;
    public readonly ITable<EnemyStateBehaviourComponent> StateBehaviour;
    public readonly ITable<PhysicComponent> Physics;
    public readonly ITable<EnemySawComponent> Saws;
    public readonly ITable<EnemySpearsComponent> Spears;
    public readonly ITable<EnemyShootingWallComponent> ShootingWalls;
    public readonly ITable<InvalidPositionComponent> InvalidPositions;
    public readonly ITable<EnemyIgnoreTargetComponent> IgnoreTargets;
    public readonly ITable<EnemyIgnoreToExitComponent> IgnoreToExit;
    public readonly ITable<EnemyRecieveDamageComponent> RecieveDamages;
    public readonly ITable<EnemyHideComponent> Hides;
    public readonly ITable<EnemyIgnoreContactDamageComponent> IgnoreContactDamages;
    public readonly ITable<EnemyParentComponent> Parents;
    public readonly ITable<EnemyMoveAbilityComponent> MoveAbilities;
    public readonly ITable<FireDamageComponent> FireDamage;
    public readonly ITable<FreezeComponent> Freeze;
    public readonly ITable<FreezeCoolDownComponent> FreezeCoolDowns;
    public readonly ITable<PoisonDamageComponent> PoisonDamage;
    public readonly ITable<LightningDamageComponent> LightningDamage;
    public readonly ITable<MultishootComponent> Multishoot;
    public readonly ITable<NpcComponent> Npcs;
    public readonly ITable<NpcInteractionComponent> NpcInteractions;
    public readonly ITable<EnemyDecreaseDamageComponent> DescreaseDamages;
    public readonly ITable<NodeGraphComponent> NodeGraph;
    public readonly ITable<ImmortalComponent> Immortals;

    public EnemyEntityManager(GameState state) : base(state)
    {
        Register(out ActorTypes);
        Register(out Positions);
        Register(out PreviousPositions);
        Register(out Enemies);
        Register(out ObjectIds);
        Register(out Healths);
        Register(out Dies);
        Register(out MoveTargets, new EnemyMoveTargetComponent.Hook(state.StatePool));
        Register(out StateBehaviour);
        Register(out Physics, new PhysicComponentHook(state));
        Register(out Saws);
        Register(out Spears);
        Register(out ShootingWalls);
        Register(out InvalidPositions);
        Register(out IgnoreTargets);
        Register(out IgnoreToExit);
        Register(out RecieveDamages);
        Register(out Hides);
        Register(out IgnoreContactDamages);
        Register(out Parents);
        Register(out MoveAbilities);
        Register(out FireDamage);
        Register(out Freeze);
        Register(out FreezeCoolDowns);
        Register(out PoisonDamage);
        Register(out LightningDamage);
        Register(out Multishoot);
        Register(out Npcs);
        Register(out NpcInteractions);
        Register(out DescreaseDamages);
        Register(out NodeGraph);
        Register(out Immortals);
    }

    /// <summary>Appends all enemies that stand in the cell; false when there are none.</summary>
    public bool Find(Point2 position, List<EntityId> result)
    {
        var found = false;
        foreach (var (id, component) in Positions)
        {
            if (GameState.Converter.ToTile2D(component.Position) != position)
                continue;

            result.Add(id);
            found = true;
        }

        return found;
    }

    /// <summary>An enemy with only a place and its health. The rules make theirs with <c>EnemyHelpers.CreateEnemy</c>.</summary>
    public EntityId CreateEnemy(Point3F position, EntityId user, int unitId, int unitLevel, int unitCount)
    {
        var enemy = GameState.CreateEntity<EnemyEntityManager>();
        ActorTypes[enemy] = new ActorTypeComponent { Type = ActorType.Enemy };
        Positions[enemy] = new PositionComponent { Position = position };
        Enemies[enemy] = new EnemyComponent { Id = unitId, Level = unitLevel };
        Healths[enemy] = new HealthComponent { Health = GameState.DescriptionsProvider.GetEnemy(unitId)!.Levels[unitLevel].Health };
        return enemy;
    }
}
