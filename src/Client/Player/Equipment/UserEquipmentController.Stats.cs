using System.Reflection;
using Game.Extensions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Utils;
using Settings.Game.Entity;

namespace Game;

// What an item gives, as the lines that its screens show. The level records of the battle data say which of their fields are lines.
public sealed partial class UserEquipmentController
{
    /// <summary>For each description, from the commonest to the rarest, the record of its first level.</summary>
    public static IEquipmentLevel[] GetEquipmentSortData(IEnumerable<IEquipmentDescription> items) =>
        [.. items.OrderBy(item => item.Rarity).Select(item => item.Levels[0])];

    /// <summary>The number of records from the first one that has the stat to the end of the list; -1 when none has it.</summary>
    public static int GetRarity(IReadOnlyList<IEquipmentLevel> firstLevels, FieldInfo stat)
    {
        var count = firstLevels.SkipWhile(level => ValueOf(stat, level) <= 0).Count();
        return count > 0 ? count : -1;
    }

    /// <summary>Adds a line for each stat of a level record; none without a record.</summary>
    public static void FillItemDataList(List<ItemLevelData> lines, IEquipmentLevel? current, IEquipmentLevel? next, string suffix = "")
    {
        if (current == null)
            return;

        var fields = current.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance).OrderBy(field => field.MetadataToken);
        foreach (var (position, field) in fields.Index())
        {
            if (!field.IsDefined(typeof(StatsFieldAttribute)) || field.FieldType.IsEnum)
                continue;

            var order = field.GetCustomAttribute<SortOrderAttribute>()?.Order ?? position;
            AddItemToList(lines, field.Name + suffix, ValueOf(field, current), next == null ? null : ValueOf(field, next), order);
        }
    }

    /// <summary>A stat that is 0 now and at the next level gets no line.</summary>
    public static void AddItemToList(List<ItemLevelData> lines, string key, float current, float? next, int order)
    {
        if (current + (next ?? 0) != 0)
            lines.Add(ItemLevelData.CreateItem(key, current, next, order));
    }

    /// <summary>The lines in the order in which they are shown.</summary>
    public List<ItemLevelData> GetLevelData(EquipmentData item) => [.. GetRawLevelData(item).OrderBy(line => line.SortOrder)];

    public List<ItemLevelData> GetRawLevelData(EquipmentData item) => item.Type switch
    {
        EquipmentType.Weapon => [.. GetWeaponDPSData(item), .. GetWeaponLevelData(item)],
        EquipmentType.Armor => GetArmorLevelData(item),
        EquipmentType.Totem => GetTotemLevelData(item),
        EquipmentType.Pet => [.. GetPetLevelDPSData(item), .. GetPetLevelData(item)],
        _ => [],
    };

    public List<ItemLevelData> GetWeaponDPSData(EquipmentData item) => Lines(item, level => descriptions.GetWeaponLevelDPS(RarityOf(item), level));
    public List<ItemLevelData> GetWeaponLevelData(EquipmentData item) => Lines(item, level => descriptions.GetWeaponLevel(item.Id, level));
    public List<ItemLevelData> GetTotemLevelData(EquipmentData item) => Lines(item, level => descriptions.GetTotemLevel(item.Id, level));
    public List<ItemLevelData> GetPetLevelDPSData(EquipmentData item) => Lines(item, level => descriptions.GetPetLevelDPS(RarityOf(item), level));
    public List<ItemLevelData> GetPetLevelData(EquipmentData item) => Lines(item, level => descriptions.GetPetLevel(item.Id, level), "Pet");

    /// <summary>All traits of an armour share one line, which never shows a gain.</summary>
    public List<ItemLevelData> GetArmorLevelData(EquipmentData item)
    {
        var lines = Lines(item, level => descriptions.GetArmorLevel(item.Id, level));
        var traits = (item.Level > 0 ? descriptions.GetArmorLevel(item.Id, item.Level) : null)?.Abilities ?? ArmorAbilities.None;
        AddItemToList(lines, traits.ToString(), (int)traits, (int)traits, order: 0);
        return lines;
    }

    /// <inheritdoc cref="GetEquipmentSubTypeStr(int, EquipmentType)"/>
    public string? GetEquipmentSubTypeStr(EquipmentData item) => GetEquipmentSubTypeStr(item.Id, item.Type);

    /// <summary>"Bow", "Heavy", "Owl" and so on; "null" for an item that the settings don't know.</summary>
    public string? GetEquipmentSubTypeStr(int id, EquipmentType type)
    {
        if (type is < EquipmentType.Weapon or > EquipmentType.Pet)
            return nameof(EquipmentType.Undefined);

        return settings.Items.Find(row => row.ClientId == id && row.Type == type.ToEquipmentItemType()) switch
        {
            null => "null",
            WeaponDescriptor weapon => weapon.SubType.ToString(),
            ArmorDescriptor armor => armor.SubType.ToString(),
            TotemDescriptor totem => totem.SubType.ToString(),
            PetDescriptor pet => pet.SubType.ToString(),
            _ => null,
        };
    }

    static float ValueOf(FieldInfo stat, IEquipmentLevel level) => Convert.ToSingle(stat.GetValue(level));

    /// <summary>Level 0, that of the plain weapon and armour, has no record.</summary>
    static List<ItemLevelData> Lines(EquipmentData item, Func<int, IEquipmentLevel?> recordOf, string suffix = "")
    {
        var lines = new List<ItemLevelData>();
        if (item.Level > 0)
            FillItemDataList(lines, recordOf(item.Level), recordOf(item.Level + 1), suffix);
        return lines;
    }
}
