using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Weapons;

namespace ContentBuilder.Texts;

/// <summary>
/// The numbers that texts take from the battle's constants: "{PlayerDodgeChance:0%}". "-" or "1-" before the name turns the value round. The format
/// "shots" is for a number of ticks by which each shot comes sooner: the text then says how many per cent more shots the bow has.
/// </summary>
static partial class RuleNumbers
{
    const double ShotsStep = 0.05;

    public static bool AreIn(string text) => Number().IsMatch(text);

    /// <summary>Takes them out, so that only what the game fills in is left.</summary>
    public static string Remove(string text) => Number().Replace(text, "");

    public static string Write(string text, KalvoDescriptions battle, CultureInfo culture, Place place) => Number().Replace(text, number =>
    {
        var turn = number.Groups["turn"].Value;
        var name = number.Groups["name"].Value;
        var format = number.Groups["format"].Value;
        if (typeof(ConstantDescription).GetField(name) is not { } field)
        {
            var known = typeof(ConstantDescription).GetFields(BindingFlags.Public | BindingFlags.Instance).Select(it => it.Name);
            throw new ContentException(place, $"the battle has no constant \"{name}\"; {Names.Suggestion(name, known)}");
        }

        var value = Convert.ToDouble(field.GetValue(battle.Constants), CultureInfo.InvariantCulture);
        if (turn == "-")
            value = -value;
        if (turn == "1-")
            value = 1 - value;
        return format == "shots" ? MoreShots(value, battle).ToString("0%", culture) : value.ToString(format, culture);
    });

    /// <summary>A shot comes every delay + 1 ticks. Other weapons differ a little, so the share is rounded.</summary>
    static double MoreShots(double ticksSooner, KalvoDescriptions battle)
    {
        var pause = battle.Weapons.First(weapon => weapon.Type == WeaponType.Bow).DelayAttackTicks + 1;
        return Math.Round((pause / (pause - ticksSooner) - 1) / ShotsStep) * ShotsStep;
    }

    [GeneratedRegex(@"\{(?<turn>1?-)?(?<name>[A-Z]\w+)(:(?<format>[^{}]+))?\}")]
    private static partial Regex Number();
}
