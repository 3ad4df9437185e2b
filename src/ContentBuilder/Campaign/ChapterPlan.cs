using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;

namespace ContentBuilder.Campaign;

/// <summary>What the missions of a chapter share: "chapter 2" with its gold, its wheels and the rooms of angel and wheel.</summary>
sealed class ChapterPlan
{
    static readonly string[] words = ["gold", "common-item", "day", "evening", "night", "wheels", "A", "W"];

    /// <summary>The missions from which on it is day, evening or night.</summary>
    readonly Dictionary<ChapterPlace, int> firstAt = [];

    public ChapterPlan(SourceLine line, BattleContent battle)
    {
        Number = Values.Whole(line.Heading("chapter NUMBER")[1], line.Place);
        Place = line.Place;
        if (Number is < 1 or > (int)ChapterId.Chapter62)
            throw line.Wrong($"there is no chapter {Number}; take a number from 1 to 62");

        foreach (var setting in Setting.Of(line, 2))
        {
            if (setting.Name == "gold")
                GoldCoefficient = setting.Number;
            else if (setting.Name == "common-item")
                CommonItemGold = setting.Whole;
            else if (setting.Name is "day" or "evening" or "night")
                firstAt[Values.Member<ChapterPlace>(setting.Name, setting.Place)] = setting.Whole;
            else if (setting.Name == "wheels")
                ReadWheels(setting, battle);
            else if (setting.Name is "A" or "W")
                Rooms[setting.Name] = setting;
            else
                throw setting.Wrong($"a chapter has no \"{setting.Name}\"; {Names.Suggestion(setting.Name, words)}");
        }
        if (GoldCoefficient <= 0 || CommonItemGold <= 0)
            throw line.Wrong($"gold is worth nothing in chapter {Number}; give it \"gold\" and \"common-item\" above 0");
        if (Wheels.Count == 0)
            throw line.Wrong($"chapter {Number} has no wheels; add \"wheels START BOSS ADVERT\"");
    }

    public int Number { get; }
    public Place Place { get; }
    public double GoldCoefficient { get; }
    public int CommonItemGold { get; }
    public Dictionary<RouletteType, RouletteDescription> Wheels { get; } = [];

    /// <summary>The lines of rooms for the missions that have none of their own.</summary>
    public Dictionary<string, Setting> Rooms { get; } = [];

    public ChapterPlace PlaceOf(MissionNumber number, MissionType type) =>
        type == MissionType.Dungeon
            ? ChapterPlace.Dungeon
            : firstAt.Where(pair => pair.Value <= number.Mission).OrderBy(pair => pair.Value).LastOrDefault().Key;

    void ReadWheels(Setting setting, BattleContent battle)
    {
        var types = Enum.GetValues<RouletteType>();
        foreach (var (type, name) in types.Zip(setting.Exactly(types.Length)))
        {
            var id = battle.Names.Find("wheel", name, setting.Place);
            Wheels[type] = Array.Find(battle.Battle.Roulettes.Roulettes, wheel => wheel.Id == id && wheel.Type == type)
                ?? throw setting.Wrong($"\"{name}\" is no {type} wheel; name the wheels in the order {string.Join(", ", types)}");
        }
    }
}
