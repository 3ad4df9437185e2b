using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Simulation;

namespace Balance;

/// <summary>
/// The simulated hero in a mission, led as the game leads a player: his wounds go with him from room to room, he chooses among the perks
/// that are offered, turns the wheel, and asks the angel for health when he needs it. He watches no adverts and buys no revival.
/// </summary>
sealed class MissionRun
{
    /// <summary>With less of his health he takes the angel's healing, else her perk.</summary>
    const double Wounded = 0.6;

    readonly PlayableContent content;
    readonly MissionDescription mission;
    readonly Hero? hero;
    readonly Random random;
    int health, fullHealth;

    /// <param name="hero">His gear and talents; without them he has bare hands.</param>
    /// <param name="firstPerk">What he takes before the first room, instead of one of three; it may be none.</param>
    public MissionRun(PlayableContent content, MissionDescription mission, Hero? hero, int seed, PlayerPassiveAbility? firstPerk = null)
    {
        this.content = content;
        this.mission = mission;
        this.hero = hero;
        random = new Random(seed);
        health = fullHealth = BaseHealth;
        if (firstPerk is { } perk)
            Take(perk);
        else if (mission.ChapterId != ChapterId.Tutorial)
            Learn(row => row.LevelUp);
    }

    public Attention Attention { get; init; } = Attention.Careful;
    public List<PlayerPassiveAbility> Perks { get; } = [];
    public List<RouletteItemDescription> Prizes { get; } = [];

    /// <summary>The levels played so far; only the last can be lost.</summary>
    public List<LevelResult> Levels { get; } = [];

    public bool IsWon => Levels[^1].IsWon;

    ConstantDescription Constants => content.Battle.Constants;
    int BaseHealth => hero?.Health ?? Constants.PlayerHealth;

    /// <summary>Plays the mission from its first room until it is won or lost.</summary>
    public MissionRun Play()
    {
        foreach (var step in mission.Steps)
        {
            var layouts = GameLevel.AllIn(mission, step).ToList();
            Levels.Add(Play(layouts[random.Next(layouts.Count)]));
            if (!IsWon)
                break;

            health = Levels[^1].Health;
            TakeGifts(step);
        }
        return this;
    }

    /// <summary>One level alone, unhurt and with the perks of the steps before it.</summary>
    public LevelResult PlayOnly(GameLevel level)
    {
        foreach (var step in mission.Steps.Take(level.Step.Index))
            TakeGifts(step);
        return Play(level);
    }

    LevelResult Play(GameLevel level) => new(content, level, Player(), new SimulatedHero(random.Next()) { Attention = Attention }, random.Next());

    void TakeGifts(ChapterStepDescription step)
    {
        if (step.LevelUp > 0)
        {
            Learn(row => row.LevelUp);
            Heal(Learnt(TalentType.UpRecovery).Value);
        }

        if (step.RouletteId != 0)
            TurnWheel(step.RouletteId);
        if (step.Category != ChapterStepCategory.Angels)
            return;

        if (health < Wounded * fullHealth)
            Heal((int)(Constants.PercentRecoveryHealthAngel * BaseHealth));
        else
            Learn(row => row.Angel);
    }

    void TurnWheel(int id)
    {
        var sectors = content.Battle.Roulettes.Roulettes.Single(wheel => wheel.Id == id).Items;
        var left = random.Next(sectors.Sum(sector => sector.Weight));
        var prize = sectors.First(sector => (left -= sector.Weight) < 0);
        if (prize.Type == RouletteItemType.Ability)
            Learn(row => row.Roulette, offered: 1);
        else
            Prizes.Add(prize);
    }

    void Learn(Func<ChapterAbilityDescription, bool> isOffered, int? offered = null)
    {
        var chapter = Math.Max(1, (int)mission.ChapterId);
        PlayerPassiveAbility[] pool =
        [
            .. from row in content.Battle.Abilities
               where (int)row.ChapterId <= chapter && isOffered(row) && Perks.Count(perk => perk == row.Ability) < row.Count
               select row.Ability,
        ];
        random.Shuffle(pool);
        Take(PerkChoice.Of(pool.Take(offered ?? Constants.CountAbilitiesInLevelUpWindow)));
    }

    void Take(PlayerPassiveAbility perk)
    {
        Perks.Add(perk);
        if (perk != PlayerPassiveAbility.HpBoost)
            return;

        var gain = (int)(Constants.PercentHpBoost * BaseHealth);
        fullHealth += gain;
        Heal(gain);
    }

    void Heal(int points) => health = Math.Min(fullHealth, health + points);

    PlayerDescription Player()
    {
        var player = new PlayerDescription
        {
            UserId = new UserId("hero"),
            Health = health,
            TotalHealth = fullHealth,
            Weapon = Worn<WeaponDescription, Weapon>((id, level) => new() { Id = id, Level = level }).FirstOrDefault(new Weapon { Id = ItemSlot.BareId }),
            Armors = Worn<ArmorDescription, Armor>((id, level) => new() { Id = id, Level = level }),
            Totems = Worn<TotemDescription, Totem>((id, level) => new() { Id = id, Level = level }),
            Pets = Worn<PetDescription, Pet>((id, level) => new() { Id = id, Level = level }),
            Talents = new PlayerTalents
            {
                IncreaseDamage = Learnt(TalentType.Damage).Value,
                IncreaseMaxHp = Learnt(TalentType.MaxHp).Value,
                IncreaseHpRecoveryFromHearts = Learnt(TalentType.HpRecovery).Value,
                DecreaseContactDamagePercent = Learnt(TalentType.CollisionDamage).Percent,
                IncreaseMainSpecificationPercent = Learnt(TalentType.MainSpecification).Percent,
            },
        };
        foreach (var perk in Perks)
            player.PlayerAbilities.AddAbilities(perk);
        return player;
    }

    TWorn[] Worn<TItem, TWorn>(Func<int, int, TWorn> wear) =>
        [.. (hero?.Items ?? []).Where(worn => worn.Item is TItem).Select(worn => wear(worn.Item.Id, worn.Level))];

    TalentLevelDescription Learnt(TalentType talent) => hero?.Talents.GetValueOrDefault(talent) ?? new TalentLevelDescription();
}
