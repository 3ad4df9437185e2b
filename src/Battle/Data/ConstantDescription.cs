namespace Kalvo.Engine.Descriptions;

/// <summary>
/// The numbers that tune the battle. The defaults are part of the data format: a field that the data leaves out has its default,
/// and so has one that was written as zero, since zeros are not written.
/// </summary>
[Serializable]
public sealed class ConstantDescription
{
    public float ObstacleSideSize = 1f; // side of an obstacle's square body and view (cells)
    public int TicksPerSecond = 30; // the tick rate; one physics step lasts 1 / TicksPerSecond seconds
    public int PlayerHealth = 100; // the hero's base health
    public float PlayerSizeRadius = 0.4f; // radius of the player's body (also read by the non-player-character rules) (cells)
    public float PlayerAttackRadius = 7f; // how far the bullets of heroes, pets and buddies fly (cells)
    public float PlayerMoveDistancePerTick = 10f; // a speed, in cells per second, despite its name
    public float PlayerHeadShootPercent = 0.1f; // chance of a head shot per count of HeadShot
    public float PlayerCriticalChance = 0.1f; // base critical-hit chance of the player
    public float PlayerMinorCriticalChance = 0.05f; // critical chance added per count of CriticalMinor
    public float PlayerMajorCriticalChance = 0.1f; // critical chance added per count of CriticalMajor
    public float PlayerCriticalDamagePercent = 1f; // extra damage of a critical hit
    public float PlayerMajorIncreaseCriticalDamagePercent = 0.4f; // critical damage added per count of CriticalMajor
    public float PlayerMinorIncreaseCriticalDamagePercent = 0.2f; // critical damage added per count of CriticalMinor
    public float PlayerDodgeChance = 0.1f; // dodge chance added per count of Dodge
    public int PlayerMeleeContactDamageCoolDownTicks = 15; // pause between two hits by touch on the player, whichever enemies deal them (ticks)
    public int PlayerReviveImmortalTicks = 60; // immortality after a revive (ticks)
    public float PlayerMajorAttackBoostPercent; // attack added per count of AttackBoostMajor
    public float PlayerMinorAttackBoostPercent; // attack added per count of AttackBoostMinor
    public int PlayerDamage = 150; // the attack that screens show for a hero without a weapon; no rule reads it
    public float PlayerFindTargetMaxDistance = 20f; // farthest enemy the player's targeting considers (cells)
    public float PlayerWeight = 1f; // weight of the player's and the buddies' bodies
    public int DamageActorPoolCount = 5; // nothing reads it
    public float FrontShootDamageDecrease = 0.25f; // damage cut of all parallel shots for each one beyond the first
    public float SpeedOfTheWingPercent = 0.1f; // with SpeedOfTheWing the move length becomes the whole part of PlayerMoveDistancePerTick x (1 - this)
    public float PlayerIncreaseCoinsPercent = 0.1f; // coin bonus of IncreaseCoins, however often it is held
    public float PlayerIncreaseExperiencePercnet = 0.1f; // experience bonus of IncreaseExperience, however often it is held
    public int PlayerTicksBetweenDamage = 30; // shortest pause between two damages taken by the player (ticks)
    public int SpawnEnemyAfterDeathDelay = 15; // delay before the enemies summoned by a death are spawned (ticks)
    public int EnemyWaveSpawnDelay = 10; // spawn delay of a wave that comes to an empty room; a wave already on its way has at most this left (ticks)
    public float BuddySizeRadius = 0.4f; // radius of a buddy's body (cells)
    public int BuddyDamage = 75; // a buddy's base damage
    public float BuddyCriticalChance = 0.1f; // a buddy's critical chance
    public float BuddyCriticalDamagePercent = 1f; // a buddy's extra critical damage
    public float EnemyDamageDecreasePercent = 0.1f; // cut of an enemy's damage caused by DestroyingShoot
    public float CircleAbilityDistance = 2f; // distance of the element circles from the player (cells)
    public float CircleAbilityRadius = 0.5f; // radius of each ball of an element circle (cells)
    public float CircleAbilityRotationDegreePerTick = 1f; // turning speed of the circles and of the shield (degrees per tick)
    public float CircleAbilityDamagePercent = 0.15f; // damage share of a circle hit
    public float SwordAbilityRadius = 1.5f; // half the length of an element sword (cells)
    public float SwordAbilityRotationDegreePerTick = 1f; // turning speed of the swords (degrees per tick)
    public float SwordAbilityHeight = 0.1f; // half the thickness of a sword's body (cells)
    public float LightningDistance = 3f; // reach of a lightning jump to nearby enemies (cells)
    public int LightningDelayToDamage = 1; // nothing reads it
    public float PlayerLightningDamagePercent = 0.2f; // damage share of lightning (shot, sword, circle, armour)
    public int LightningDamageNearbyDelayTicks = 30; // period of the armour ability LightningDamageNearby (ticks)
    public int FireDelayToDamage = 10; // period of fire damage (ticks)
    public float PlayerFireDamagePercent = 0.2f; // damage share of fire
    public int FireTicks = 10; // duration of burning (ticks)
    public int FlameDamageNearbyDelayTick = 30; // period of the armour ability FlameDamageNearby (ticks)
    public int PoisonDelayToDamage = 15; // period of poison damage (ticks)
    public float PlayerPoisonDamagePercent = 0.2f; // damage share of poison
    public int PoisonTicks = 15; // duration of poisoning (ticks)
    public int FreezeTicks = 10; // duration of freezing (ticks)
    public int FreezeCoolDownTicks = 30; // pause before the same enemy can be frozen again (ticks)
    public float HolyAbilityDamagePercent = 0.2f; // damage share of the holy bullets (HolyTouch, HolyDeath)
    public float HolyBulletRadius = 0.2f; // radius of a holy bullet (cells)
    public float HolyBulletWeight = 0.0001f; // weight of a holy bullet (mass)
    public float HolyBulletSpeed = 20f; // speed of a holy bullet
    public int HolyBulletId = 1; // bullet description of the holy bullets
    public int RicochetNumber = 2; // ricochets granted by Ricochet
    public float RicochetDamageDecrease = 0.3f; // damage cut per ricochet
    public float RicochetRadius = 5f; // search radius for the next ricochet target (cells)
    public int DeathBombRadius = 1; // radius of the death bomb (cells)
    public float DeathBombDamagePercent = 0.2f; // damage share of the death bomb
    public int DeathBombBulletId = 1; // bullet description of the death bomb
    public int AttackSpeedBoostMajorTicks = 5; // attack delay removed per count of AttackSpeedBoostMajor (ticks)
    public int AttackSpeedBoostMinorTicks = 1; // attack delay removed per count of AttackSpeedBoostMinor (ticks)
    public int MultiShotDelayTicks = 2; // pause between the shots of a multi-shot (ticks)
    public float ShotOffset = 0.1f; // sideways spacing of parallel shots (cells)
    public float ShieldRadius = 0.5f; // radius of each ball of the shield (cells)
    public float ShieldDistance = 2f; // distance of the shield's balls from the player (cells)
    public int RouletteYOffset = 3; // the roulette character is placed this far below the level's top edge (cells)
    public int DemonYOffset = 2; // the demon character is placed this far below the level's top edge (cells)
    public float NpcSpawnX = 5.5f; // x position at which a non-player character is placed (cells)
    public int PoisonAllEnemiesUponEnteringARoomTicks = 60; // poisoning of the armour ability PoisonAllEnemiesUponEnteringARoom (ticks)
    public int FireAllEnemiesUponEnteringARoomTicks = 60; // burning of the armour ability FireAllEnemiesUponEnteringARoom (ticks)
    public float FlameNearbyDamageRadius = 1.5f; // reach of FlameDamageNearby (cells)
    public float LightningNearbyDamageRadius = 1f; // reach of LightningDamageNearby (cells)
    public float SlowProjectileCooficient = 0.3f; // factor on the speed of enemy projectiles under SlowProjectile
    public int CountAbilitiesInLevelUpWindow = 3; // abilities offered on a level-up
    public int CountAbilitiesInAngelWindow = 3; // abilities offered by the angel
    public int CountAbilitiesInDevilWindow = 1; // nothing reads it
    public int CountAbilitiesInRouletteWindow = 3; // abilities on the level's fortune wheel
    public int InvulnerabilitySeconds = 2; // immortal phase of ImmortalStar (seconds)
    public int VulnerabilitySeconds = 10; // vulnerable phase of ImmortalStar (seconds)
    public int ImmortalOnStartTicks = 60; // immortality at the start of a level with ImmortalOnStart (ticks)
    public int ImmortalAfterDamageTicks = 150; // immortality after a hit with ImmortalAfterDamage (ticks)
    public int MinDamageToPlayer; // least damage a hit on the player deals
    public float LootDropRadius = 2f; // scatter radius of dropped loot (cells)
    public int LootLifeTicks = 30; // how long hearts and experience lie before they are collected (ticks)
    public int HeartIncreaseHp = 30; // health restored by a heart
    public float HeartIncreaseHpPercent = 0.1f; // share of maximum health restored by a heart
    public float StrongHeartPercent = 0.1f; // heart bonus per count of StrongHeart
    public float BloodThirstPercent = 0.01f; // health regained by BloodThirst
    public float PercentHpBoost = 0.2f; // HpBoost raises health and maximum health by the whole part of this share of the base health
    public float PercentHealthDealWithDevil = 0.2f; // the devil's deal lowers maximum health by this share of the base health, to no less than 1
    public float PercentRecoveryHealthAngel = 0.2f; // health restored by the angel
    public float DurationAnimMovingToNewLocation = 2f; // nothing reads it
    public float ArrowDestroyDelay = 1f; // how long a bullet's view stays after the bullet ends (seconds)
    public float DecreaseDamageOnBouncyWallPercent = 0.1f; // damage cut per wall bounce of a bullet
    public float DecreaseDamageOnPiercingPercent = 0.1f; // damage cut after the first enemy pierced; further ones cost nothing
    public float PlayerProjectileDecreaseDamage = 0.7f; // hits in quick succession fade: each deals this share of the one before it
    public int DecDamageCooldownTicks = 30; // how long hits fade, from the first one on (ticks)
    public float PlayerLastChanceHealthPercent = 0.1f; // share of the health before the hit that the last-chance rescue leaves (at least 1)
    public int LastChanceCooldownTicks = 30; // shortest pause between two last-chance rescues (ticks)
    public float MultiShotDecreaseAttackSpeedPercent = 0.1f; // attack slow-down per count of MultiShot
    public float MultiShotDecreaseDamagePercent = 0.15f; // damage cut per count of MultiShot
    public float NpcInteractionThreshold = 2f; // distance within which the player meets a non-player character (cells)
    public float PetSpawnRadius = 2f; // pets appear within this distance of the player (cells)
    public float BuddySpawnRadius = 2f; // buddies appear within this distance of the player (cells)
    public float SpiritAttackBoostPercent = 0.1f; // SpiritAttackBoost for pets and buddies
    public float SpiritAttackSpeedBoostPercent = 0.2f; // SpiritAttackSpeedBoost for pets and buddies
    public float SpiritCriticalBoostPercent = 0.1f; // SpiritCriticalBoost: extra critical damage of pets and buddies
    public float SpiritCriticalChancePercent = 0.1f; // SpiritCriticalBoost: extra critical chance of pets and buddies
    public float SpiritMultishootDecreaseDamage = 0.1f; // damage cut per count of SpiritMultiShot
    public float ForceBulletToEnemy = 10000f; // push a bullet hit gives an enemy, divided by the enemy's mass
    public float KillWhenHpLessPercentPercent; // chance that a hit may finish an enemy off by its weapon's KillWhenHpLessPercent
    public float PingDelay = 0.5f; // nothing reads it
    public float FirstTickDelay = 0.3f; // pause between the loading screen closing and the first tick of a battle (seconds)
    public int NpcTicksToSpawn = 45; // delay before the after-boss character is spawned (ticks)
    public float ImmortalAbilityRemainingTimeToHideView = 1f; // how long the view of immortality takes to come and to go (seconds)
    public int DelayToOpenDoorTicks = 30; // countdown before the exit door opens once the level is cleared (ticks)
    public int DelayToReadyOpenDoorTicks = 30; // countdown before the door is ready to open (ticks)
    public int DelayToExitWithoutEnterDoorTicks = 30; // countdown before a level may be left without the door (ticks)
    public float AttackBoostAfterDamage = 0.1f; // attack bonus of AttackBoostAfterDamage
    public int AttackBoostAfterDamageTicks = 10; // its duration after a hit (ticks)
    public float IncreaseCritAfterDamage = 0.1f; // extra critical damage of CriticalAfterDamage
    public float IncreaseCritChanceAfterDamage = 0.1f; // extra critical chance of CriticalAfterDamage
    public int IncreaseCritAfterDamageTicks = 10; // their duration after a hit (ticks)
    public bool OpenDoorWithNpc; // a living non-player character doesn't keep the door shut

    // Nothing calls these two: talents and revivals cost what the server's settings say.
    public int GetTalentCost(int abilitiesLevel) => 200 + 200 * abilitiesLevel;
    public int GetPriceForContinueGame() => 20;
}
