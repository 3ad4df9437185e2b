using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Battle;

/// <summary>
/// Equipment. "rarities" gives each rarity its levels, its growth per level and its base values; a kind of item ("weapon Bow")
/// is one short block for all its rarities and levels. A value is written once for all rarities, or once for each;
/// "*0.1" is a share of the base value of the level, which is the damage of weapons and the health of everything else.
/// </summary>
sealed class ItemBlocks(BattleContent content)
{
    const int KindFactor = 10;
    const int BareId = 1;

    readonly List<(SourceLine Line, Slot Slot)> kinds = [];

    public IEnumerable<Block> Blocks =>
    [
        new("rarities", line => { }, content.Rarities.Read),
        .. Slots.Select(slot => new Block(slot.Word, line => ReadKind(line, slot), line => DeclareKind(line, slot))),
        .. Slots.Select(slot => new Block($"every-{slot.Word}", line => { }, line => kinds.Add((line, slot)))),
    ];

    void DeclareKind(SourceLine line, Slot slot)
    {
        foreach (var (id, rarity) in Items(line, slot)) content.Names.Add(slot.Word, Name(line, rarity), id, line.Place);
    }

    static string Name(SourceLine line, int rarity) => $"{line.Words[1]}-{(RarityKind)rarity}".ToLowerInvariant();

    /// <summary>One item for each rarity. The kind "Undefined" is what a hero without gear has: one item, never sold.</summary>
    static IEnumerable<(int Id, int Rarity)> Items(SourceLine line, Slot slot)
    {
        var kind = Kind(line, slot);
        return kind == 0 ? [(BareId, 0)] : Enumerable.Range(0, RarityTable.Sold).Select(rarity => ((kind * KindFactor) + rarity, rarity));
    }

    void ReadKind(SourceLine line, Slot slot)
    {
        foreach (var (id, rarity) in Items(line, slot))
        {
            var item = Activator.CreateInstance(slot.Item)!;
            content.Records.Set(item, "Id", [$"{id}"], line.Place);
            content.Records.Set(item, "Type", [line.Words[1]], line.Place);
            content.Records.Set(item, "Rarity", [$"{(RarityKind)rarity}"], line.Place);
            content.Records.Set(item, "DropView", [Name(line, rarity)], line.Place);

            var levels = Array.CreateInstance(slot.Level, id == BareId ? 1 : content.Rarities.Levels(rarity));
            for (var level = 0; level < levels.Length; level++)
            {
                var record = Activator.CreateInstance(slot.Level)!;
                levels.SetValue(record, level);
                if (slot.Health != "" && id != BareId) content.Records.Set(record, "IncreaseMaxHp", [$"{content.Rarities.Value(slot.Health, rarity, level)}"], line.Place);
            }

            var common = kinds.Where(every => every.Slot == slot).SelectMany(every => Setting.Of(every.Line, 1));
            foreach (var setting in common.Concat(Setting.Of(line, 2)))
                if (setting.Name != "graph")
                    Apply(setting, item, levels, slot, rarity);

            slot.Item.GetField("Levels")!.SetValue(item, levels);
            if (item is PetDescription pet) pet.Graph = content.ReadGraph(GraphOf(line), $"pet {line.Words[1]}", Vocabularies.Pet);
            slot.Add(content.Battle, item);
        }
    }

    SourceLine GraphOf(SourceLine line) =>
        line.Below.Concat(kinds.Where(every => every.Slot.Word == "pet").SelectMany(every => every.Line.Below)).FirstOrDefault(below => below.Words[0] == "graph")
        ?? throw line.Wrong("a pet without a graph; write one below it or below \"every-pet\"");

    void Apply(Setting setting, object item, Array levels, Slot slot, int rarity)
    {
        var word = setting.Words.Length switch
        {
            1 => setting.Words[0],
            RarityTable.Sold => setting.Words[rarity],
            _ => throw new ContentException(setting.Place, $"{setting.Name} takes one value for all rarities or {RarityTable.Sold}, not {setting.Words.Length}"),
        };
        if (word == "-") return;
        if (RecordReader.Has(slot.Item, setting.Name))
        {
            content.Records.Set(item, setting.Name, [word], setting.Place);
            return;
        }
        for (var level = 0; level < levels.Length; level++)
        {
            var value = word.StartsWith('*')
                ? $"{(int)(Values.Number(word[1..], setting.Place) * content.Rarities.Value(slot.Base, rarity, level))}"
                : word;
            content.Records.Set(levels.GetValue(level)!, setting.Name, [value], setting.Place);
        }
    }

    static int Kind(SourceLine line, Slot slot) => line.Words.Length > 1
        ? Convert.ToInt32(Values.Member(slot.Type, line.Words[1], line.Place))
        : throw line.Wrong($"\"{slot.Word}\" without its kind; write {slot.Word} {string.Join(" or ", Enum.GetNames(slot.Type).Skip(1))}");

    /// <summary>Where an item is worn: its records, and the base values by which it grows.</summary>
    sealed record Slot(string Word, Type Type, Type Item, Type Level, string Base, string Health, Action<KalvoDescriptions, object> Add);

    static readonly Slot[] Slots =
    [
        new("weapon", typeof(WeaponType), typeof(WeaponDescription), typeof(WeaponLevelDescription), "weapon", "", (battle, item) => battle.Weapons = [.. battle.Weapons, (WeaponDescription)item]),
        new("armor", typeof(ArmorType), typeof(ArmorDescription), typeof(ArmorLevelDescription), "armor", "armor", (battle, item) => battle.Armors = [.. battle.Armors, (ArmorDescription)item]),
        new("totem", typeof(TotemType), typeof(TotemDescription), typeof(TotemLevelDescription), "totem", "totem", (battle, item) => battle.Totems = [.. battle.Totems, (TotemDescription)item]),
        new("pet", typeof(PetType), typeof(PetDescription), typeof(PetLevelDescription), "pet", "pet", (battle, item) => battle.Pets = [.. battle.Pets, (PetDescription)item]),
    ];
}
