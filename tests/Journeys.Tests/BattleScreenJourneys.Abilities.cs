using System.Text.RegularExpressions;
using Game.Descriptions;
using Game.UI;
using Game.UI.Presets;
using Game.UI.Views;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;

namespace Journeys.Tests;

public partial class BattleScreenJourneys
{
    static readonly PlayerPassiveAbility[] allAbilities = [.. PlayerPassiveAbilityHelper.Values.Where(ability => ability != PlayerPassiveAbility.Undefined)];

    UIConfig Views => Player.Service<UIConfig>();

    [Fact]
    public void Every_ability_has_an_icon_of_its_own_and_texts_that_fit_its_card()
    {
        Player.Start(hero);
        var icons = allAbilities.Select(Player.Service<AbilitySkillsPreset>().GetSprite).ToList();
        Assert.All(allAbilities.Zip(icons), ability =>
            Assert.True(ability.Second != null, $"{ability.First} has no icon; add one to {nameof(AbilitySkillsPreset)}"));
        Assert.Distinct(icons);

        foreach (var offer in allAbilities.Chunk(3))
        {
            var window = Views.AngelWindow.Open(new AngelWindowData([.. offer]))!;
            Player.See($"{offer[0]}");
            Player.Picture($"Cards {offer[0]}");
            window.Close();
        }
    }

    [Fact]
    public void Whoever_clicks_an_ability_too_soon_gets_it_by_going_on()
    {
        Player.Start(hero);
        Player.StartMission(1, 3);
        Player.Until(() => Sight.All<PassiveAbilityItem>().Count > 0);
        Player.Hurry(Host.MiddleOf(Sight.All<PassiveAbilityItem>()[0].Object));
        Player.SeeNo<LevelUpWindow>();
    }

    [Fact]
    public void Descriptions_tell_the_numbers_of_the_rules()
    {
        Player.Start(hero);
        var rules = Player.Service<GDDescriptions>().Constants;
        var converter = Player.Service<AbilityToDescriptionConverter>();
        (PlayerPassiveAbility Ability, float[] Numbers)[] cases =
        [
            (PlayerPassiveAbility.AttackBoostMajor, [25]),
            (PlayerPassiveAbility.AttackBoostMinor, [15]),
            (PlayerPassiveAbility.AttackBoostAfterDamage, [30, 4]),
            (PlayerPassiveAbility.CriticalAfterDamage, [20, 4]),
            (PlayerPassiveAbility.ImmortalStar, [rules.VulnerabilitySeconds, rules.InvulnerabilitySeconds]),
            (PlayerPassiveAbility.ImmortalOnStart, [6]),
            (PlayerPassiveAbility.ImmortalAfterDamage, [1.5f]),
            (PlayerPassiveAbility.AttackSpeedBoostMajor, [10]),
            (PlayerPassiveAbility.CriticalMinor, [100 * rules.PlayerMinorCriticalChance, 100 * rules.PlayerMinorIncreaseCriticalDamagePercent]),
            (PlayerPassiveAbility.SlowProjectile, [40]),
            (PlayerPassiveAbility.SpeedOfTheWing, [20]),
        ];
        Assert.All(cases, row => Assert.Equal(row.Numbers, NumbersIn(converter.Convert(row.Ability))));

        // No text has a number of its own, which a change of the rules would leave behind.
        foreach (var ability in allAbilities)
            Assert.All(TermReader.Standard.Terms[$"Client/{ability}_Desc"], text => Assert.Empty(NumbersIn(Regex.Replace(text!, @"\{[^}]+\}", ""))));

        static IEnumerable<float> NumbersIn(string text) =>
            Regex.Matches(text, @"(?<![#\w])\d+([.,]\d+)?").Select(number => float.Parse(number.Value.Replace(',', '.')));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void An_offer_from_a_pool_that_has_run_dry_still_lets_the_battle_go_on(int count)
    {
        Player.Start(hero);
        Player.StartMission(1, 1);
        Player.See<LevelUpWindow>().CloseSelf();
        Player.SeeNo<LevelUpWindow>();
        Views.LevelUpWindow.Open(new LevelUpWindowData(9, [.. allAbilities.Take(count)], [.. allAbilities.Take(count)]));
        Player.Picture($"Offer of {count}", after: 3);
        Player.DoubleTap(count == 0 ? ScriptLocalization.GetAbility_GoOn : $"{allAbilities[count - 1]}");
        Player.Until(() => Player.World!.Control.IsPlaying);
        Assert.False(Player.Service<SessionLevelController>().CanApplyLevelUp);
    }
}
