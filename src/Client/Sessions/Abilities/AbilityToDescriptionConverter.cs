using System.Globalization;
using Game.Descriptions;
using Game.Net;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Game.UI;

/// <summary>Tells what an ability does, with the numbers that the battle's rules use.</summary>
public sealed class AbilityToDescriptionConverter : Controller, IConverter<PlayerPassiveAbility, string>
{
    const float Percent = 100;

    [Inject] readonly GDDescriptions descriptions = null!;

    Dictionary<PlayerPassiveAbility, object[]> numbers = [];

    public static string NameOf(PlayerPassiveAbility ability) => ScriptLocalization.Get($"{ability}_Name");

    public string Convert(PlayerPassiveAbility ability)
    {
        var text = ScriptLocalization.Get($"{ability}_Desc");
        return numbers.TryGetValue(ability, out var values) ? string.Format(CultureInfo.GetCultureInfo(Terms.Code), text, values) : text;
    }

    protected override void OnInitialize()
    {
        var rules = descriptions.Constants;
        numbers = new()
        {
            [PlayerPassiveAbility.AttackBoostMajor] = [rules.PlayerMajorAttackBoostPercent],
            [PlayerPassiveAbility.AttackBoostMinor] = [rules.PlayerMinorAttackBoostPercent],
            [PlayerPassiveAbility.ImmortalStar] = [rules.InvulnerabilitySeconds, rules.VulnerabilitySeconds],
            [PlayerPassiveAbility.Ricochet] = [rules.RicochetNumber, rules.RicochetDamageDecrease],
            [PlayerPassiveAbility.AttackBoostAfterDamage] = [rules.AttackBoostAfterDamage * Percent, Seconds(rules.AttackBoostAfterDamageTicks)],
            [PlayerPassiveAbility.CriticalAfterDamage] = [rules.IncreaseCritChanceAfterDamage * Percent, Seconds(rules.IncreaseCritAfterDamageTicks)],
            [PlayerPassiveAbility.ImmortalOnStart] = [Seconds(rules.ImmortalOnStartTicks)],
            [PlayerPassiveAbility.ImmortalAfterDamage] = [Seconds(rules.ImmortalAfterDamageTicks)],
        };

        float Seconds(int ticks) => MathF.Round((float)ticks / rules.TicksPerSecond, 2);
    }
}
