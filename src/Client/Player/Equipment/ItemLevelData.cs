using Game.Utils.ExtensionMethods;

namespace Game;

public sealed partial class UserEquipmentController
{
    /// <summary>One line of an item's stats: its value now and at the next level.</summary>
    public sealed class ItemLevelData
    {
        public const string MissingKeyFormat = "!!{0}";

        public string ParameterName = "";

        /// <summary>A format, whose argument is the value.</summary>
        public string Name = "";

        public string Description = "";
        public float Amount;

        /// <summary>0 when there is no next level.</summary>
        public float AmountNext;

        public bool IsMaxLevel;
        public int SortOrder;

        public bool IsPercent => ParameterName.Contains("Percent");

        /// <summary>In decimals, which keep the seven true digits of a float: else 0.15 less 0.1 would read 0.050000004.</summary>
        decimal Gain => IsMaxLevel ? 0 : (decimal)AmountNext - (decimal)Amount;

        public static ItemLevelData CreateItem(string key, float current, float? next, int order)
        {
            var term = $"Stats{key}_Name";
            return new ItemLevelData
            {
                ParameterName = key,
                Name = ScriptLocalization.Get(term) is { Length: > 0 } name ? name : string.Format(MissingKeyFormat, term),
                Description = ScriptLocalization.Get($"Stats{key}_Desc"),
                Amount = current,
                AmountNext = next ?? 0,
                IsMaxLevel = next == null,
                SortOrder = order,
            };
        }

        /// <summary>The name with the value, and in brackets what the next level adds.</summary>
        public string GetShortStats()
        {
            var text = string.Format(Name, Amount);
            if (Gain <= 0)
                return text;

            var sign = ParameterName.Contains("Increase") ? "+" : ParameterName.Contains("Decrease") ? "-" : "";
            return $"{text} ({sign}{Gain:G7}{(IsPercent ? "%" : "")})";
        }

        /// <summary>The name with <see cref="GetFullValue"/> in it, each in its size. A value follows its sign without a blank.</summary>
        public string GetFullStats(int fontSize, int valueFontSize) =>
            string.Format($"<size={fontSize}>{Name}</size>", $"<size={valueFontSize}>{(Name.Contains("+{") ? "" : " ")}{GetFullValue()}</size>");

        /// <summary>The value in white and the next level's gain in green; the gain of a percentage is a plain fraction.</summary>
        public string GetFullValue()
        {
            var value = IsPercent ? Amount.ToPersentString() : Amount.ToString("G7");
            return $"<color=white>{value}</color>" + (Gain != 0 ? $"<color=lime> +{Gain:G7}</color>" : "");
        }
    }
}
