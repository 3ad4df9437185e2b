/*
 * Turns the text blocks of weapons, armors, totems and pets into the battle's equipment records.
 * In the phase Curves the table of rarities is built and the "every-" lines are put aside by slot.
 * In the phase Battle, ReadKind joins those shared settings with the kind's own, then creates an
 * item for each rarity, applies the settings and adds it to the battle. Names are declared before
 * all this, because Create looks up an item's name by its id.
 */
using ContentBuilder.Graphs;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Pets;

namespace ContentBuilder.Battle;

/// <summary>
/// Equipment. A kind of item ("weapon Bow") is one short block for all its rarities and levels, "every-weapon" holds what the kinds share.
/// A value is written once for all rarities, or once for each; "*0.1" is a share of the level's value in the table of rarities.
/// </summary>
sealed class ItemBlocks(BattleContent content)
{
    /// <summary>
    /// An id is the kind times 10 plus the rarity, so kind 2 at rarity 3 is 23. Ids stay distinct
    /// as long as no more than ten rarities are sold.
    /// </summary>
    const int KindFactor = 10;
    const string Graph = "graph", Steps = "steps";

    readonly Dictionary<ItemSlot, SourceLine> shared = [];

    public IEnumerable<Block> Blocks =>
    [
        new("rarities", Phase.Curves, ReadRarities) { OnceIn = "battle/items.txt" },
        .. ItemSlot.All.Select(slot => new Block($"every-{slot.Word}", Phase.Curves, line => Share(line, slot))),
        .. ItemSlot.All.Select(slot => new Block(slot.Word, Phase.Battle, line => ReadKind(line, slot)) { Declare = line => DeclareKind(line, slot) }),
    ];

    void ReadRarities(SourceLine line)
    {
        content.Rarities = new RarityTable(line);
        content.Battle.WeaponAttacks = content.Rarities.WeaponAttacks();
        content.Battle.PetDPS = content.Rarities.PetAttacks();
    }

    void Share(SourceLine line, ItemSlot slot)
    {
        // The line is just kept here; ReadKind takes the settings out of it for each kind. A
        // second line for the same slot is refused, so the order of files cannot decide which one
        // counts.
        if (!shared.TryAdd(slot, line))
            throw line.Wrong($"\"{line.Words[0]}\" is there already ({shared[slot].Place}); make one of the two");
    }

    void DeclareKind(SourceLine line, ItemSlot slot)
    {
        foreach (var (id, rarity) in Items(line, slot))
            content.Names.Add(slot.Word, $"{line.Words[1]}-{rarity}".ToLowerInvariant(), id, line.Place);
    }

    static IEnumerable<(int Id, RarityKind Rarity)> Items(SourceLine line, ItemSlot slot)
    {
        var kind = Convert.ToInt32(Values.Member(slot.Kind, line.Heading($"{slot.Word} KIND")[1], line.Place));
        return kind == 0
            ? [(ItemSlot.BareId, RarityKind.Common)]
            : Enumerable.Range(0, RarityTable.Sold).Select(rarity => (kind * KindFactor + rarity, (RarityKind)rarity));
    }

    void ReadKind(SourceLine line, ItemSlot slot)
    {
        string[] noSettings = slot == ItemSlot.Pet ? [Graph, Steps] : [];
        var common = shared.GetValueOrDefault(slot);
        // The shared settings stand first, so the kind's own are applied after them. A "-" in the
        // kind's own setting sets nothing and thus keeps the shared value. A pet's graph and steps
        // are no members of a record and are left to ReadGraph.
        List<Setting> settings = [.. common == null ? [] : Setting.Of(common, 1, noSettings), .. Setting.Of(line, 2, noSettings)];
        // Read once for the kind: all rarities of a pet hold the same graph object, so changing it
        // through one changes it for all.
        var graph = slot == ItemSlot.Pet ? ReadGraph(line, common) : null;

        foreach (var (id, rarity) in Items(line, slot))
        {
            var item = Create(line, slot, id, rarity);
            foreach (var setting in settings)
                Apply(setting, item, slot);
            if (item is PetDescription pet)
                pet.Graph = graph;
            slot.Add(content.Battle, item);
        }
    }

    IEquipmentDescription Create(SourceLine line, ItemSlot slot, int id, RarityKind rarity)
    {
        var item = (IEquipmentDescription)content.Records.Create(slot.Item, line.Place);
        Set(item, "Id", id);
        Set(item, "Type", line.Words[1]);
        Set(item, "Rarity", rarity);
        Set(item, "DropView", content.Names.NameOf(slot.Word, id));

        // The bare item has a single level. The levels must be in place before ReadKind calls
        // Apply, which walks through them.
        var levels = Array.CreateInstance(slot.Level, id == ItemSlot.BareId ? 1 : content.Rarities.Levels((int)rarity));
        for (var index = 0; index < levels.Length; index++)
        {
            var level = content.Records.Create(slot.Level, line.Place);
            // For armor, totem and pet the row named after the slot is health. The row "weapon" is
            // damage instead, which ReadRarities puts into WeaponAttacks.
            if (slot != ItemSlot.Weapon && id != ItemSlot.BareId)
                Set(level, "IncreaseMaxHp", content.Rarities.Value(slot.Word, (int)rarity, index));
            levels.SetValue(level, index);
        }
        slot.Item.GetField("Levels")!.SetValue(item, levels);
        return item;

        void Set(object record, string member, object value) => content.Records.Set(record, member, [$"{value}"], line.Place);
    }

    void Apply(Setting setting, IEquipmentDescription item, ItemSlot slot)
    {
        var rarity = (int)item.Rarity;
        // With four values the rarity's number picks one: "5 - 7 9" gives 5, nothing, 7 and 9.
        var word = setting.Words.Length switch
        {
            1 => setting.Words[0],
            RarityTable.Sold => setting.Words[rarity],
            var count => throw setting.Wrong($"{setting.Name} has {count} values; write one for all rarities, or {RarityTable.Sold} with \"-\" for none"),
        };
        if (word == "-")
            return;

        // A member of the item takes precedence over one of the same name in its levels, and is
        // set once. Any other name is set on every level.
        if (RecordReader.Has(slot.Item, setting.Name))
        {
            content.Records.Set(item, setting.Name, [word], setting.Place);
            return;
        }
        foreach (var (index, level) in item.Levels.Index())
        {
            // Where the slot's row is worth 200 at a level, "*0.1" asks for the part 0.1 of 200,
            // so one written share follows the table's growth.
            var value = word is ['*', .. var share]
                ? $"{Curve.Part(Values.Number(share, setting.Place), content.Rarities.Value(slot.Word, rarity, index))}"
                : word;
            content.Records.Set(level, setting.Name, [value], setting.Place);
        }
    }

    /// <summary>A pet's own graph, or that of "every-pet" with the pet's own "steps" in it.</summary>
    GraphDescription ReadGraph(SourceLine line, SourceLine? common)
    {
        // The pet's own lines are searched first, so its graph wins over the shared one.
        var graph = line.Below.Concat(common?.Below ?? []).FirstOrDefault(below => below.Words[0] == Graph)
            ?? throw line.Wrong("a pet without a graph; write one below it or below \"every-pet\"");
        return content.ReadGraph($"pet {line.Words[1]}", graph, Vocabularies.Pet, line.Below.Where(below => below.Words[0] == Steps));
    }
}
