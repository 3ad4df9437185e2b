using Game;
using Game.Core;
using Game.Descriptions;
using Game.Sessions;
using Game.Worlds;
using Journeys;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;

namespace Client.Tests.Sessions;

/// <summary>What a session keeps and draws, in the real client but without a battle.</summary>
public class SessionStateTests : Journey
{
    WorldPassiveAbilityController Abilities => Player.Service<WorldPassiveAbilityController>();
    SessionResultStorage<SessionResult> Storage => Player.Service<SessionResultStorage<SessionResult>>();

    [Fact]
    public void An_offer_stays_over_a_restart_until_it_is_drawn_anew()
    {
        Player.Start();
        var offer = Abilities.GetPassiveAbilities(ChapterId.Chapter1, TypePassiveAbility.Angel, 3);
        Player.Restart();

        Assert.Equal(offer, Abilities.GetPassiveAbilities(ChapterId.Chapter1, TypePassiveAbility.Angel, 3));
        var fresh = Abilities.GetPassiveAbilities(ChapterId.Chapter1, TypePassiveAbility.Angel, out var available, 3, cached: false);
        Assert.Equal(available.Take(3), fresh);
        Assert.Equal(fresh, Abilities.GetPassiveAbilities(ChapterId.Chapter1, TypePassiveAbility.Angel, 3));
    }

    [Fact]
    public void Neither_what_is_used_up_nor_what_a_later_chapter_brings_is_offered()
    {
        Player.Start();
        var rows = Player.Service<GDDescriptions>().Abilities;
        var twice = rows.First(row => row is { ChapterId: ChapterId.Chapter1, LevelUp: true, Count: > 1 });
        for (var i = 0; i < twice.Count; i++)
        {
            Assert.Contains(twice.Ability, Everything());
            Abilities.AddSessionPassiveAbility(twice.Ability, TypePassiveAbility.LevelUp);
        }

        Assert.DoesNotContain(twice.Ability, Everything());
        Assert.Empty(Everything().Except(Abilities.GetFullListPassiveAbilityForChapter(ChapterId.Chapter1)));
        Assert.Equal(twice.Count, WorldHelper.GetPassiveAbilities(Abilities).Count(twice.Ability));
        Assert.Throws<InvalidOperationException>(() => Abilities.AddSessionLevelUpAbility(twice.Ability));

        List<PlayerPassiveAbility> Everything() => Abilities.GetPassiveAbilities(ChapterId.Chapter1, TypePassiveAbility.LevelUp, 100);
    }

    [Fact]
    public void A_new_result_counts_on_from_the_last_id_and_an_id_without_a_record_is_dropped()
    {
        Player.Boot();
        Server.SetFaults(new { Path = "*/battle/complete", Status = 504, Calls = 1000 });
        Preferences.Plain.Set("/SessionResultStorage", "[2,7,0]");
        foreach (var id in (int[])[2, 0])
            Preferences.Plain.Set($"/SessionResultStorage_{id}", """{"DidDepositReward":true}""");
        Player.Restart();

        Storage.Add(new());
        Storage.Add(new());
        Assert.Equal([2, 0, 1, 3], Storage.Select(entry => entry.Id));
        Assert.False(Storage.UpdateElement(7, new()));
    }

    [Theory]
    [InlineData(0, "[]", 1)]
    [InlineData(1, "[1]", 2)]
    [InlineData(9, "[]", null)]
    [InlineData(0, "[1,", null)]
    public void The_revivals_that_are_left_outlast_a_restart(int used, string offline, int? next)
    {
        Player.Boot();
        Preferences.Plain.Set("/SessionReviveController/CurrentReviveStep", used);
        Preferences.Plain.Set("/SessionReviveController/ReviveIdsStr", offline);
        Player.Restart();

        var revives = Player.Service<SessionReviveController>();
        Assert.Equal(next, revives.CurrentReviveData?.Number);
        revives.Reset();
        Assert.Equal(Server.Settings.Revivals.Count, revives.ReviveCount);
    }

    [Fact]
    public void No_level_comes_again_while_its_category_has_others()
    {
        Player.Start();
        var descriptions = Player.Service<GDDescriptions>();
        var step = descriptions.GetMissionDescription(MissionLevel.Default.ChapterMission)!.Steps[0];
        step.LevelsToComplete = 5;
        step.LevelsDescription = [new() { Begin = 1, End = 3 }, new() { Begin = 7, End = 7 }];
        var session = new GameSession { CurrentMissionLevel = MissionLevel.Default };
        List<(int Level, StageResult Result)> played = [];
        for (var i = 0; i < 5; i++)
        {
            // A new flow each time, as after a restart: only what is stored can keep a level away.
            var flow = new SessionFlowController();
            Player.Service<IInjector>().Inject(flow);
            flow.InitializeLevelPass(session);
            played.Add((session.CurrentMissionLevel.LevelId, flow.SubmitResult(session, ExitReason.Success)));
        }

        Assert.Equal([1, 2, 3, 7], played.Take(4).Select(stage => stage.Level).Order());
        Assert.Equal([.. Enumerable.Repeat(StageResult.NextLevel, 4), StageResult.NextStep], played.Select(stage => stage.Result));
    }

    [Fact]
    public void An_adverts_wheel_adds_its_prize_without_using_the_encounter()
    {
        Player.Start();
        var session = Player.Session;
        session.SubmitAndDepositWheel(new(new() { Type = RouletteItemType.CoinAndExp, Count = 50 }, RouletteType.Advertising));
        Assert.False(session.GetGameSession().CurrentMissionLevel.NpcInteracted);
        session.SubmitAndDepositWheel(new(new() { Type = RouletteItemType.EquipmentPet, Count = 2, EquipmentId = 4 }, RouletteType.Start));
        Assert.True(session.GetGameSession().CurrentMissionLevel.NpcInteracted);

        var summary = session.AccumulativeSummary;
        Assert.Equal((50, 50, 50, 2), (summary.Gold, summary.WheelGold, summary.Experience, summary.WheelSpinCount));
        Assert.Equal([4, 4], summary.PetsId);
        Assert.Equal(50, Player.Service<SessionCoinController>().Coins);
    }

    [Fact]
    public void The_health_on_the_heros_page_is_the_one_that_the_rules_work_out()
    {
        Player.Start(Account.Ready.Strong().Wearing(SlotType.LeftTotem, EquipmentItemRarity.Epic, level: 20));
        Player.StartMission(1, 1);

        var battle = Player.InWorld<WorldEngineController>().GameState;
        var byTheRules = battle.Players.PlayerInfos[battle.Players.GetEntityId(0)].PlayerInfo.TotalHealth;
        Assert.Equal(byTheRules, Player.Service<HeroStatsCalculator>().MaxHealth);
        Assert.Equal(byTheRules, Player.Service<SessionHealthController>().BaseHealth);
    }
}
