using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Talents;
using Settings.Game;
using Settings.Game.Entity;

namespace ContentBuilder.Settings;

/// <summary>How an account grows: its levels, its talents and the price of each roll.</summary>
sealed class AccountSettings(ContentBuild content)
{
    const int RollsPerLevel = 3;

    readonly GameSettings settings = content.Settings.Document;
    readonly NamedRows economy = content.Settings.Economy;

    int LevelCount => economy["levels"].Whole is >= 2 and var count ? count : throw economy["levels"].Wrong("too few levels; write 2 or more");

    public void Add()
    {
        AddLevels();
        AddTalents();
        AddRolls();
    }

    /// <summary>Level L takes a (L - 1)² + b (L - 1). One more follows as an end mark, by which the client knows the width of the last.</summary>
    void AddLevels()
    {
        var curve = economy["level-xp"].Numbers(2);
        for (var level = 1; level <= LevelCount + 1; level++)
        {
            var isEnd = level > LevelCount;
            var row = economy[isEnd ? "last-xp" : "level-xp"];
            var experience = isEnd ? row.Whole : (int)((curve[0] * (level - 1) + curve[1]) * (level - 1));
            if (experience <= settings.Levelups.LastOrDefault()?.CumulativeXp)
                throw row.Wrong($"level {level} takes no more experience than level {level - 1}; let the curve rise");

            settings.Levelups.Add(new LevelupDescriptor
            {
                Id = level,
                Level = level,
                CumulativeXp = experience,
                BundleGroup = Reward(level % 5 == 0 ? "fifth-level-reward" : "level-reward"),
                AdBundleGroup = Reward("level-advert-reward"),
            });
        }
    }

    /// <summary>Nothing in a battle reads the talent Coins, so it is never offered.</summary>
    void AddTalents()
    {
        var power = economy["talent-power"].Numbers(2);
        foreach (var talent in content.Battle.Battle.Talents.Where(talent => talent.Type != TalentType.Coins))
        {
            var row = new TalentDescriptor
            {
                Id = (int)talent.Type + 1,
                Name = $"{talent.Type}",
                ClientId = (int)talent.Type,
                MaxLevel = talent.Levels.Length,
                BasePower = (int)power[0],
                PowerCoefficient = power[1],
            };
            content.Names.Add("talent", row.Name, row.Id, content.Places.Of(talent));
            settings.Talents.Add(row);
        }
    }

    /// <summary>Roll n costs (a + b n)(1 + c n). The first needs no level, since the tutorial buys it.</summary>
    void AddRolls()
    {
        var row = economy["talent-price"];
        var curve = Array.ConvertAll(row.Numbers(3), number => (decimal)number);
        for (var roll = 1; roll <= settings.Talents.Sum(talent => talent.MaxLevel); roll++)
        {
            var price = Curve.ToTens((curve[0] + curve[1] * roll) * (1 + curve[2] * roll));
            if (price <= 0)
                throw row.Wrong($"roll {roll} costs nothing; raise the curve");
            if (price < settings.TalentLevelupInfo.LastOrDefault()?.Price)
                throw row.Wrong($"roll {roll} costs less than roll {roll - 1}; let the curve rise");

            var gate = roll == 1 ? 1 : Math.Clamp(1 + (roll - 2) / RollsPerLevel, 2, LevelCount);
            settings.TalentLevelupInfo.Add(new TalentLevelupInfoDescriptor { Id = roll, Level = roll, Price = price, Gate = gate });
        }
    }

    int Reward(string name) => content.Settings.Rewards.Group(economy[name].Word, economy[name].Place);
}
