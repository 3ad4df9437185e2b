using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Outputs;
using Platform;

namespace Game.Analytics;

/// <summary>The figures of the run and of the room in progress. Those named "Total" are the run's.</summary>
public sealed class AnalyticsStatisticsItem
{
    /// <summary>The perks are stored, so that a resumed run still knows them.</summary>
    const string PerksKey = "AnalyticsAbilities";

    readonly List<string> perks = [];
    readonly List<int> revivalRooms = [];
    readonly OrderedDictionary<string, int> healingKinds = [];
    int angelHealing;
    int? lastHealth;
    bool hasAddedUserDamage, hasAddedPetDamage;

    public int GoldOnStart { get; private set; }
    public int GoldTotal { get; private set; }
    public int ExperienceTotal { get; private set; }
    public int UserDamageTotal { get; private set; }
    public int PetDamageTotal { get; private set; }
    public int DemonspawnTotal { get; private set; }

    /// <summary>How often an angel has healed.</summary>
    public int AngelHealingTotal { get; private set; }

    /// <summary>The first maximum of the run; -1 until there is one.</summary>
    public int MaxHealthOnStart { get; private set; }

    public string ResurrectedOn => string.Join('_', revivalRooms);
    public string Perks => string.Join('_', perks);

    public int RoomNumber { get; set; }
    public ChapterStepCategory RoomCategory { get; set; }
    public int CurrentStage { get; private set; }
    public int Gold { get; private set; }
    public int KilledEnemies { get; private set; }
    public int HealthOnStart { get; private set; }
    public int HealthDecrease { get; private set; }

    /// <summary>The health that was healed, without that of revivals.</summary>
    public int HealthIncrease { get; private set; }

    public int HealthOnRevive { get; private set; }
    public int HealthHealing => RoomCategory == ChapterStepCategory.Angels ? angelHealing : HealthIncrease;

    /// <summary>In the order in which they first healed.</summary>
    public IReadOnlyDictionary<string, int> HealingKinds => healingKinds;

    /// <summary>Counts a change of health as damage, as healing or, when there was none left, as a revival.</summary>
    public void SetHealth(int health)
    {
        if (lastHealth is not { } last)
            HealthOnStart = health;
        else if (health < last)
            HealthDecrease += last - health;
        else if (last > 0)
            HealthIncrease += health - last;
        else if (health > 0)
            BookRevival();
        lastHealth = health;
    }

    public void SetMaxHealth(int health)
    {
        if (health < 1 || MaxHealthOnStart < 1)
            MaxHealthOnStart = health;
    }

    public void AddHealing(string kind, int health) => healingKinds[kind] = healingKinds.GetValueOrDefault(kind) + health;

    public void IncreaseAngelHealing(int health)
    {
        angelHealing = health;
        AngelHealingTotal++;
        AddHealing("Angel", health);
    }

    public void SetResurrectionRoomNumber(int roomNumber) => revivalRooms.Add(roomNumber);

    public void SetGoldOnStart(int gold) => GoldOnStart = gold;

    /// <summary>A stage is five rooms, in a long mission ten.</summary>
    public void CalculateStageId(int roomNumber, int totalLevels) => CurrentStage = Math.Max(roomNumber - 1, 0) / (totalLevels < 30 ? 5 : 10) + 1;

    /// <summary>Adds the yield of a room or of a wheel.</summary>
    public void SetStageSummary(StageSummary summary)
    {
        Gold += summary.Gold;
        GoldTotal += summary.Gold;
        ExperienceTotal += summary.Experience;
    }

    /// <summary>A session that has abilities is a resumed one, and gets its stored perks back.</summary>
    public void InitAbilities(IReadOnlyCollection<PlayerPassiveAbility> sessionAbilities)
    {
        perks.Clear();
        if (sessionAbilities.Count == 0)
            StorePerks();
        else
            perks.AddRange(Preferences.Plain.GetText(PerksKey).Split('_', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>A perk is the first letter of its source and the ability's code: L11.</summary>
    public void AddAbility(PlayerPassiveAbility ability, TypePassiveAbility source)
    {
        perks.Add($"{source}"[0] + AnalyticsHelper.GetPassiveAbilityCodeByName($"{ability}"));
        StorePerks();
    }

    /// <summary>Counts once in a room: the end of the room and the end of the run may both report its damage.</summary>
    public void IncreaseUserDamageTotal(int damage)
    {
        if (!hasAddedUserDamage)
            UserDamageTotal += damage;
        hasAddedUserDamage = true;
    }

    /// <inheritdoc cref="IncreaseUserDamageTotal"/>
    public void IncreasePetDamageTotal(int damage)
    {
        if (!hasAddedPetDamage)
            PetDamageTotal += damage;
        hasAddedPetDamage = true;
    }

    public void ProcessOutput(Output output)
    {
        switch (output)
        {
            case DeleteOutput: KilledEnemies++; break;
            case IncreaseHealthByHeartsOutput hearts: AddHealing("Hearts", hearts.RealIncreaseHealth); break;
            case FinishOutput finish: SetStageSummary(new(finish)); break;
            case PlayerReviveOutput: SetResurrectionRoomNumber(RoomNumber); break;
            case NpcInteractionOutput { EnemyType: EnemyType.Demon }: DemonspawnTotal++; break;
            case BloodThirstHealthOutput thirst: AddHealing("BloodThirst", thirst.IncreaseHealth); break;
        }
    }

    /// <summary>Begins a room.</summary>
    public void Reset()
    {
        healingKinds.Clear();
        lastHealth = null;
        hasAddedUserDamage = hasAddedPetDamage = false;
        Gold = KilledEnemies = HealthOnStart = HealthDecrease = HealthIncrease = HealthOnRevive = angelHealing = 0;
    }

    /// <summary>Begins a run.</summary>
    public void HardReset()
    {
        Reset();
        perks.Clear();
        revivalRooms.Clear();
        GoldTotal = ExperienceTotal = UserDamageTotal = PetDamageTotal = DemonspawnTotal = AngelHealingTotal = 0;
        MaxHealthOnStart = -1;
    }

    void BookRevival()
    {
        HealthOnRevive += MaxHealthOnStart;
        AddHealing("Ressurect", HealthOnRevive);
    }

    void StorePerks()
    {
        Preferences.Plain.Set(PerksKey, Perks);
        Preferences.Plain.Save();
    }
}
