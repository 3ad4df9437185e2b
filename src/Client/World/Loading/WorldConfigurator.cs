using Game.Analytics;
using Game.Descriptions;
using Game.Shop;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Utils;
using Platform;
using Shared.Types.Enums;

namespace Game.Worlds;

/// <summary>Puts together what the engine needs for a level: the room, what mission and step change about it, and the hero.</summary>
sealed class WorldConfigurator(World world)
{
    /// <summary>The peddler and the duskbroker, who offer a wheel for an advert.</summary>
    static readonly int[] advertNpcIds = [2, 3];

    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly HeroStatsCalculator heroStats = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly SessionHealthController health = null!;
    [Inject] readonly SessionBuddyController buddies = null!;
    [Inject] readonly IItemDescriptionProvider items = null!;
    [Inject] readonly WorldLootLimitationController lootLimitation = null!;
    [Inject] readonly RewardedVideoController rewardedVideo = null!;
    [Inject] readonly ABTestConfiguration abTests = null!;

    public EngineConfiguration Build(PlayType playType)
    {
        var hasAds = rewardedVideo.HasAdsToShow();
        var level = world.WorldType == WorldType.Default ? world.LevelDescription : WonLevel();
        if (!hasAds)
            RemoveAdvertNpcs(level);
        return new()
        {
            MaxTicks = int.MaxValue,
            Environment = EngineEnvironment.Debug | EngineEnvironment.Client,
            LevelDescription = level,
            PlayersDescription = [Hero(level, playType)],
            Providers = world.DescriptionsProvider,
            RandomSeed = GameplayRandom.Current.Next(),
            Modifiers = Modifiers(playType, hasAds),
            LevelType = world.WorldType == WorldType.Continue ? LevelType.Stage : world.LevelType,
            DropProvider = new(world.Step.GetDrop(playType)),
            PlayType = playType,
            LootLimitation = WorldHelper.GetLimits(lootLimitation.GetLimitations()),
        };
    }

    /// <summary>The room of a resumed session: empty, but for someone who has not been met yet.</summary>
    LevelDescription WonLevel()
    {
        var level = world.LevelDescription.Clone();
        var position = world.MissionLevel;
        Log.Write(LogType.Log, $"World.InitializeContext: has npc {position.NpcIsActive}, type {position.NpcType}");
        level.Enemies = position.NpcIsActive ? [LevelDescriptionUtils.SpawnNpcAfterBoss(world.DescriptionsProvider, position.NpcType, level)] : [];
        if (!position.NpcIsActive)
            level.Waves = [];
        return level;
    }

    static void RemoveAdvertNpcs(LevelDescription level)
    {
        if (level.Waves is not [.., { Enemies: { } enemies } last])
            return;
        last.Enemies = [.. enemies.Except(advertNpcIds.Select(id => Array.Find(enemies, enemy => enemy.Id == id)))!];
    }

    LevelModifiers Modifiers(PlayType playType, bool hasAds)
    {
        var (mission, step) = (world.MissionDescription, world.Step);
        var (ofMission, ofStep) = (mission.GetModifier(playType), step.GetModifier(playType));
        var spawnsNpc = world.IsSpawnNpc && hasAds && !abTests[AbTestOptionalUi.HideBattleAds];
        var isPaid = world.WorldType == WorldType.Restoring;
        return new()
        {
            EnemyLevel = step.EnemyLevel,
            IncreaseEnemyDamagePercent = ofStep.IncreaseEnemyDamagePercent + ofMission.IncreaseEnemyDamagePercent,
            IncreaseEnemyHpPercent = ofStep.IncreaseEnemyHpPercent + ofMission.IncreaseEnemyHpPercent,
            IncreaseEnemyDamage = ofStep.IncreaseEnemyDamage + ofMission.IncreaseEnemyDamage,
            IncreaseEnemyHp = ofStep.IncreaseEnemyHp + ofMission.IncreaseEnemyHp,
            DoNotSpawnNpc = !spawnsNpc,
            SpawnDemon = spawnsNpc,
            ExperiencePercent = mission.ExperiencePercent,
            CoinsPercent = mission.CoinsPercent,
            Coins = isPaid ? 0 : step.Coins,
            Experience = isPaid ? 0 : step.Experience,
            DropHeartChance = step.DropHeartChance,
            IsCanExitWithoutEnterDoor = world.IsLastMission,
        };
    }

    PlayerDescription Hero(LevelDescription level, PlayType playType)
    {
        var isAtTheDoor = world.WorldType != WorldType.Default && !world.MissionLevel.NpcIsActive;
        var isFresh = health.IsWaitingForInit || (world.IsTutorial && world.MissionLevel.Step.Index == 0);
        var totalHealth = isFresh ? heroStats.MaxHealth : health.TotalHealth;
        return new()
        {
            PlayerIndex = world.PlayerIndex,
            UserId = new("UserId"),
            X = level.Size.X * 0.5f,
            Y = isAtTheDoor ? level.Size.Y - 0.5f : 0.5f,
            PlayerAbilities = WorldHelper.GetPassiveAbilities(abilities),
            Talents = Talents(),
            // A tutorial's rooms begin unhurt.
            Health = isFresh || world.IsTutorial ? totalHealth : health.Health,
            TotalHealth = totalHealth,
            Weapon = WorldHelper.GetWeapon(equipment),
            Armors = WorldHelper.GetArmors(equipment),
            Totems = WorldHelper.GetTotems(equipment),
            Pets = WorldHelper.GetPets(equipment, playType),
            Buddies = WorldHelper.GetBuddies(buddies.Buddies, items),
        };
    }

    PlayerTalents Talents() => new()
    {
        IncreaseDamage = talents.GetTalentValue(TalentType.Damage),
        IncreaseMaxHp = talents.GetTalentValue(TalentType.MaxHp),
        DecreaseContactDamage = talents.GetTalentValue(TalentType.CollisionDamage),
        DecreaseContactDamagePercent = talents.GetTalentPercent(TalentType.CollisionDamage),
        IncreaseMainSpecificationPercent = talents.GetTalentPercent(TalentType.MainSpecification),
        IncreaseHpRecoveryFromHearts = talents.GetTalentValue(TalentType.HpRecovery),
        IncreaseHpRecoveryFromHeartsPercent = talents.GetTalentPercent(TalentType.HpRecovery),
        IncreaseMoreCoins = talents.GetTalentValue(TalentType.Coins),
        IncreaseMoreCoinsPercent = talents.GetTalentPercent(TalentType.Coins),
    };
}
