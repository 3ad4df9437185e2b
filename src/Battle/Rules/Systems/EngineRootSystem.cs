using Kalvo.Engine.Game.Systems.Bosses;
using Kalvo.Engine.Game.Systems.Buddies;
using Kalvo.Engine.Game.Systems.Bullets;
using Kalvo.Engine.Game.Systems.Damages;
using Kalvo.Engine.Game.Systems.DamageSystems;
using Kalvo.Engine.Game.Systems.Enemies;
using Kalvo.Engine.Game.Systems.Levels;
using Kalvo.Engine.Game.Systems.Loots;
using Kalvo.Engine.Game.Systems.Npcs;
using Kalvo.Engine.Game.Systems.Pets;
using Kalvo.Engine.Game.Systems.Physics;
using Kalvo.Engine.Game.Systems.Players;
using Kalvo.Engine.Game.Systems.Players.Abilities;
using Kalvo.Engine.Game.Systems.Players.Circles;
using Kalvo.Engine.Game.Systems.Players.Swords;
using Kalvo.Engine.Game.Systems.Spawns;
using Kalvo.Engine.Game.Systems.TrajectoryLines;

namespace Kalvo.Engine.Game.Systems;

public abstract class AbstractSystem : ISystem
{
    public abstract void OnTick(EngineContext context, GameState gameState, int tick);
}

/// <summary>Systems that run one after the other.</summary>
public abstract class SystemSequence(ISystem[] systems) : AbstractSystem, ISystemInitialize
{
    public ISystem[] Systems => systems;

    public virtual void OnInitialize(EngineContext context, GameState state)
    {
        foreach (var system in systems) (system as ISystemInitialize)?.OnInitialize(context, state);
    }

    /// <summary>All of them run, even after one of them has ended the battle.</summary>
    public override void OnTick(EngineContext context, GameState gameState, int tick)
    {
        foreach (var system in systems) system.OnTick(context, gameState, tick);
    }
}

/// <summary>
/// One tick of a battle. The order is a rule: a system sees what those before it did in this tick, and what those after it
/// did in the last one.
/// </summary>
public sealed class EngineRootSystem() : SystemSequence(
[
    new BeginPhysicSystem(),
    new PlayerPhysicMoveIntentSystem(),
    new BulletDeleteSystem(),
    new BulletSpeedControlSystem(),
    new BulletReturnSystem(),
    new BulletSinusoidControlSystem(),
    new PhysicClearContactsSystem(),
    new PhysicSystem(),
    new PlayerPhysicApplyPositionSystem(),
    new BulletPhysicApplyPositionSystem(),
    new EnemyPhysicApplyPositionSystem(),
    new EnemyStopLinearVelocitySystem(),
    new ShieldSystem(),
    new BulletPhysicContactSystem(),
    new EnemyPhysicContactSystem(),
    new PlayerTimeBetweenDamageSystem(),
    new LineDamageSystem(),
    new LightningCircleSystem(),
    new FireCircleSystem(),
    new FreezeCircleSystem(),
    new PoisonCircleSystem(),
    new LightningSwordSystem(),
    new FireSwordSystem(),
    new FreezeSwordSystem(),
    new PoisonSwordSystem(),
    new ImmortalStarSystem(),
    new ImmortalOnStartSystem(),
    new ImmortalAfterDamageSystem(),
    new FireDamageSystem(),
    new LightningDamageSystem(),
    new PoisonDamageSystem(),
    new PlayerFlameDamageNearbySystem(),
    new PlayerLightningDamageNearbySystem(),
    new FreezeSystem(),
    new FreezeCoolDownSystem(),
    new EnemyWeaknessStateSystem(),
    new EnemyTaskAfterDeathSystem(),
    new BulletTaskAfterDeathSystem(),
    new EnemyDropHeartsSystem(),
    new HeartsReceiverSystem(),
    new EnemyDropCoinsSystem(),
    new EnemyDropExperienceSystem(),
    new EnemyDropEquipmentsSystem(),
    new EnemyDropExtraSystem(),
    new PlayerBloodThirstSystem(),
    new TrajectoryLineDieSystem(),
    new DieSystem(),
    new FindEnemyTargetOnMoveSystem(),
    new FindEnemyTargetOnEnemyDieSystem(),
    new PlayerAttackSystem(),
    new PlayerMultiShootSystem(),
    new EnemyMultishootSystem(),
    new PetMultiShootSystem(),
    new BuddyMultishootSystem(),
    new CheckDamageSpawnDelaySystem(),
    new CheckDamageUseDelaySystem(),
    new PointDamageUseSystem(),
    new DamageSystem(),
    new PlayerDamageDecreaseSystem(),
    new PlayerIncreaseDamageSystem(),
    new PlayerIncreaseCritSystem(),
    new IncreaseAttackSpeedOnStartSystem(),
    new PlayerLastChanceSystem(),
    new SpawnEnemySystem(),
    new SpawnNpcSystem(),
    new EnemyGraphSystem(),
    new PetGraphSystem(),
    new BuddyGraphSystem(),
    new PlayerReviveSystem(),
    new BossLevelSpawnDemonSystem(),
    new OpenExitDoorSystem(),
    new KeysReceiverSystem(),
    new CoinsReceiverSystem(),
    new ExperienceReceiverSystem(),
    new EquipmentReceiverSystem(),
    new ReadyToOpenDoorOutputSystem(),
    new NpcInteractionSystem(),
    new NpcSystem(),
    new EndPhysicSystem(),
    new EnemyInvalidPositionSystem(),
    new ChangeWaveSystem(),
    new ReadyToOpenDoorSystem(),
    new FinishSystem(),
    new ExitSystem(),
]);
