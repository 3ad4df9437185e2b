using System.Globalization;
using Kalvo.Engine.Descriptions.Talents;
using Platform;

namespace Game.UI.Views;

static class TalentValues
{
    /// <summary>What a talent gives at a level: "28", or "2.5%". Level 0 gives nothing.</summary>
    public static string ValueText(this UserTalentController talents, TalentType type, int level) => talents.GainText(type, 0, level);

    /// <summary>The gain between two levels of a talent.</summary>
    public static string GainText(this UserTalentController talents, TalentType type, int from, int to)
    {
        var (lower, higher) = (talents.GetTalentLevelDescription(type, from), talents.GetTalentLevelDescription(type, to));
        return talents.IsPercentTalent(type)
            ? string.Create(CultureInfo.GetCultureInfo(Terms.Code), $"{Math.Round((higher.Percent - lower.Percent) * 100, 1)}%")
            : $"{higher.Value - lower.Value}";
    }
}
