using System.Reflection;
using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Utils;

namespace Game.UI.Views;

/// <summary>Compares the item that went into a fusion with the one that came out, by the fields that their level records mark as stats.</summary>
public static class FuseComparison
{
    static readonly ItemFieldPairConverter numbers = new FloatItemFieldPairConverter(), traits = new ArmorAbilityFieldPairConverter();

    /// <summary>The row of the highest level comes first, then the others by their order. Of two with the same order, a new one comes first.</summary>
    public static List<ItemComparisonData> Rows(IItemDescriptionProvider items, EquipmentData old, EquipmentData fused)
    {
        var (before, after) = (items.GetEquipmentDescription(old.Id, old.Type)!, items.GetEquipmentDescription(fused.Id, fused.Type)!);
        IEnumerable<ItemComparisonData> rows = fused.Type switch
        {
            EquipmentType.Weapon => WithDamage(items.GetWeaponDPS(before.Rarity)!.Levels, items.GetWeaponDPS(after.Rarity)!.Levels),
            EquipmentType.Pet => WithDamage(items.GetPetDPS(before.Rarity)!.Levels, items.GetPetDPS(after.Rarity)!.Levels),
            EquipmentType.Armor => Changes(before.Levels, after.Levels, UserEquipmentController.GetEquipmentSortData(items.Armors)),
            EquipmentType.Totem => Changes(before.Levels, after.Levels, UserEquipmentController.GetEquipmentSortData(items.Totems)),
            _ => [],
        };
        return [.. rows.OrderByDescending(row => row.SortOrder + (row.IsNew ? 1L : 0))];

        IEnumerable<ItemComparisonData> WithDamage(IReadOnlyList<IEquipmentLevel> from, IReadOnlyList<IEquipmentLevel> to) =>
            Perks(before.Levels.ElementAtOrDefault(old.Level - 1), after.Levels.ElementAtOrDefault(fused.Level - 1)).Concat(Changes(from, to, from));

        IEnumerable<ItemComparisonData> Changes(
            IReadOnlyList<IEquipmentLevel> from, IReadOnlyList<IEquipmentLevel> to, IReadOnlyList<IEquipmentLevel> sortData) =>
        [
            new(ScriptLocalization.MaxStage, null, from.Count, to.Count, IsNew: false, int.MaxValue),
            .. ChangedStats(from.ElementAtOrDefault(old.Level - 1), to.ElementAtOrDefault(fused.Level - 1), sortData),
        ];
    }

    static IEnumerable<(int Position, FieldInfo Field)> StatsOf(IEquipmentLevel level) => level.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance)
        .OrderBy(field => field.MetadataToken).Index().Where(entry => entry.Item.IsDefined(typeof(StatsFieldAttribute)));

    static IEnumerable<ItemComparisonData> ChangedStats(IEquipmentLevel? before, IEquipmentLevel? after, IReadOnlyList<IEquipmentLevel> sortData) =>
        before == null || after == null ? [] : StatsOf(after)
            .Select(stat => new ItemFieldPair(stat.Field, stat.Field.GetValue(after)!, stat.Field.GetValue(before)!, sortData))
            .Select(pair => (pair.Value is ArmorAbilities ? traits : numbers).Convert(pair))
            .OfType<ItemComparisonData>();

    /// <summary>Weapons and pets list all their perks, also those that have not changed.</summary>
    static IEnumerable<ItemComparisonData> Perks(IEquipmentLevel? before, IEquipmentLevel? after) => after == null ? [] :
        from stat in StatsOf(after)
        let name = stat.Field.Name
        where !stat.Field.FieldType.IsEnum
        let old = before == null ? 0 : Convert.ToSingle(stat.Field.GetValue(before))
        let value = Convert.ToSingle(stat.Field.GetValue(after))
        where old + value != 0
        select new ItemComparisonData(
            ItemFieldPairConverter.NameOf(name, old, value), ScriptLocalization.Get($"Stats{name}_Desc"), old, value,
            IsNew: true, stat.Field.GetCustomAttribute<SortOrderAttribute>()?.Order ?? stat.Position, name.Contains("Percent"));
}
