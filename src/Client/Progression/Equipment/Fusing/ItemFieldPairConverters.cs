using System.Reflection;
using Game.Net;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Utils;

namespace Game.UI.Views;

/// <summary>What a fusion has made of one stat. Rows with a higher order stand first.</summary>
/// <param name="IsTrait">The amounts only tell one trait of an armour from another.</param>
public sealed record ItemComparisonData(
    string Name, string? Description, float PreviousAmount, float CurrentAmount, bool IsNew, int SortOrder, bool IsPercent = false, bool IsTrait = false);

/// <summary>One stat before and after a fusion.</summary>
/// <param name="SortData">Level records, from the commonest or lowest on. The sooner one of them has the stat, the higher its row stands.</param>
public sealed record ItemFieldPair(FieldInfo FieldInfo, object Value, object OldValue, IReadOnlyList<IEquipmentLevel> SortData);

/// <summary>Makes a row of a stat that has changed.</summary>
public abstract class ItemFieldPairConverter : IConverter<ItemFieldPair, ItemComparisonData?>
{
    public const string MissingKeyFormat = "!MissingKey {0}";

    public static string Text(string term) => ScriptLocalization.Get(term) is { Length: > 0 } text ? text : string.Format(MissingKeyFormat, term);

    /// <summary>The stat's name with its value. It lacks the value where the row shows the amounts before and after.</summary>
    public static string NameOf(string stat, float old, float value) =>
        string.Format(Text($"Stats{stat}_Name"), old == 0 || old == value ? value : "").TrimEnd(':', ' ', '+');

    public ItemComparisonData? Convert(ItemFieldPair pair)
    {
        var (old, value) = (System.Convert.ToSingle(pair.OldValue), System.Convert.ToSingle(pair.Value));
        if (value == old)
            return null;

        var order = pair.FieldInfo.GetCustomAttribute<SortOrderAttribute>()?.Order + UserEquipmentController.GetRarity(pair.SortData, pair.FieldInfo) ?? 0;
        var stat = GetStatName(pair);
        return new(
            NameOf(stat, old, value), Text($"Stats{stat}_Desc"), old, value, IsNew: old == 0, order, stat.Contains("Percent"), pair.Value is ArmorAbilities);
    }

    protected abstract string GetStatName(ItemFieldPair pair);
}

public class FloatItemFieldPairConverter : ItemFieldPairConverter
{
    protected override string GetStatName(ItemFieldPair pair) => pair.FieldInfo.Name;
}

/// <summary>An armour's traits are named after themselves.</summary>
public sealed class ArmorAbilityFieldPairConverter : FloatItemFieldPairConverter
{
    protected override string GetStatName(ItemFieldPair pair) => $"{(ArmorAbilities)pair.Value}";
}
