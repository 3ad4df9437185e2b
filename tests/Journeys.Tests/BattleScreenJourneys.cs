using Game.Analytics;
using Game.Controllers.States;
using Game.Descriptions;
using Game.UI;
using Game.UI.Presets;
using Game.UI.Views;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Outputs;
using Platform;
using MissionType = Shared.Types.Enums.MissionType;

namespace Journeys.Tests;

/// <summary>The screens of a battle, used as a hasty player does: every button is tapped twice. The game's own clock stands still behind them.</summary>
public partial class BattleScreenJourneys : Journey
{
    static readonly Account hero = Account.Ready.Strong().MissionDone(1, 4).Level(7).Crystals(100);

    IReadOnlyList<PlayerPassiveAbility> Learnt => Player.Service<WorldPassiveAbilityController>().GetPlayerSessionPassiveAbility();
    SessionHealthController Health => Player.Service<SessionHealthController>();

    [Fact]
    public void A_mission_is_played_from_the_play_button_to_the_lobby_that_shows_its_reward()
    {
        Player.Start(hero);
        Player.Tap("Play button");
        Player.Tap("Start");
        Player.See<LevelUpWindow>();
        Player.Picture("Spinning");
        Choose("First choice");
        Player.Picture("Learnt");

        Player.FightUntil(Player.Sees<WheelInLocationWindow>);
        Assert.Equal(0, Clock.Scale);
        Player.Picture("Wheel", after: 1);
        Player.DoubleTap(ScriptLocalization.Wheel_Spin);
        var wheel = Player.See<BonusWheel>();
        Player.Until(() => !wheel.IsRotate);
        Assert.True(wheel.UnderArrow.WinningSector);
        Assert.Equal(1, Player.Session.AccumulativeSummary.WheelSpinCount);
        Player.Picture("Wheel stopped");
        if (Player.Sees(ScriptLocalization.Wheel_Take))
            Player.DoubleTap(ScriptLocalization.Wheel_Take);
        Player.Until(() => wheel.Live() == null);

        Player.FightUntil(Player.Sees<LevelUpWindow>);
        Choose("Level-up");
        Player.FightUntil(Player.Sees<AngelWindow>);
        var count = Learnt.Count;
        Assert.Equal(0, Clock.Scale);
        Player.Picture("Dawnkeeper", after: 1);
        Player.DoubleTap($"{Player.See<AngelWindow>().Data!.PassiveAbility[1]}");
        Player.SeeNo<AngelWindow>();
        Assert.Equal(count + 1, Learnt.Count);

        Player.FightUntil(() => Player.Sees("Boss") && BossShare() < 0.7f);
        Player.See(ScriptLocalization.MaxHeroLevel);
        Player.Picture("Boss", after: 0);

        Player.FightUntil(() => Sight.All<WheelInLocationWindow>().Exists(window => window.IsAdvertising));
        var spins = Player.Session.AccumulativeSummary.WheelSpinCount;
        Player.Picture("Wheel for a video", after: 1);
        Player.DoubleTap(ScriptLocalization.Wheel_Spin);
        Player.WatchAdvert();
        Player.SeeNo<WheelInLocationWindow>();
        Assert.Equal(spins + 1, Player.Session.AccumulativeSummary.WheelSpinCount);

        // Whatever the wheels have given, there are crystals to count.
        if (Player.Session.AccumulativeSummary.Crystal == 0)
            Player.Session.SubmitAndDepositWheel(new(new() { Type = RouletteItemType.Crystal }, RouletteType.Advertising));
        Player.PlayMission();

        // The session is over, but its room still shows.
        Assert.True(Player.Sees(ScriptLocalization.MaxHeroLevel) && Player.InWorld<WorldViewController>().Actors.Player!.IsAlive);
        var result = SeeResult("Won");
        Assert.True(result.ShowNextMissionButton && !Player.Sees("Boss"));
        Player.DoubleTap(ScriptLocalization.SessionResult_Home);
        AssertLobbyShowsServersBalances();

        float BossShare() => Sight.Find("Boss").Select(boss => boss.Get<Bar>(Find.Children)?.Value).FirstOrDefault() ?? 1;
    }

    [Fact]
    public void The_next_mission_starts_from_the_result_and_is_paid_for_once()
    {
        Begin(mission: 1);
        Player.PlayMission();
        SeeResult("First mission");
        var energy = Player.OnServer.Inventory.Energy;

        Player.DoubleTap(ScriptLocalization.SessionResult_Next);
        Choose("Next mission");
        Assert.Equal((2, energy - Server.Settings.Constants.EnergyForBattle),
            ((int)Player.Session.ChapterMission.Mission.Id, Player.OnServer.Inventory.Energy));
        Assert.Single(Learnt);

        Assert.Equal(Player.Session.GetGameSession().CurrentMissionLevel, Player.World!.MissionLevel);
        Player.FightUntil(() => Player.Session.Handler is { IsFinished: true });
        Assert.Equal(1, Player.See<SkillProgressComponent>().Current);
    }

    [Fact]
    public void Without_energy_for_the_next_mission_the_result_leads_home_and_play_to_the_bank()
    {
        Player.Start(hero.Energy(Server.Settings.Constants.EnergyForBattle));
        Player.StartMission(1, 1);
        Player.PlayMission();
        SeeResult("Tired");
        Player.DoubleTap(ScriptLocalization.SessionResult_Next);
        Player.See(ScriptLocalization.NotEnoughEnergy);
        Player.Picture("Too tired", after: 1);
        AssertLobbyShowsServersBalances();
        Player.Tap("Play button");
        Player.Tap("Start");
        Player.Until(() => Player.CanTap("Price", near: "ShopEnergy_pack_01"));
    }

    [Fact]
    public void Who_goes_home_while_the_next_mission_is_on_its_way_is_asked_there()
    {
        AskToGoHomeWhileTheNextMissionIsOnItsWay();
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Player.Sees<MainMenu>());
        Player.AwaitsAnswers = true;
        Player.See(ScriptLocalization.SessionRestorePopup_Title);
        Player.Picture("Asked", after: 1);
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Player.World != null);
        Assert.Equal(2, (int)Player.Session.ChapterMission.Mission.Id);
    }

    [Fact]
    public void Who_goes_home_just_when_the_next_mission_begins_has_left_it()
    {
        AskToGoHomeWhileTheNextMissionIsOnItsWay();
        Player.Until(() => Player.CanTap(ScriptLocalization.OK));
        Player.AwaitsAnswers = true;
        Player.Tap(ScriptLocalization.OK);
        Player.Pass(3);
        Assert.Equal((true, null), (Player.Session.IsNewGame, Player.World));
    }

    [Fact]
    public void A_next_mission_that_the_server_refuses_leads_home()
    {
        Begin(mission: 1);
        Player.PlayMission();
        Server.SetFaults(new { Path = "*/battle/begin", Code = (int)ErrorCode.CampaignMissionClosed, Calls = 1 });
        SeeResult("Refused");
        Player.Tap(ScriptLocalization.SessionResult_Next);
        Player.See(ScriptLocalization.CampaignMissionClosed);
        AssertLobbyShowsServersBalances();
    }

    [Fact]
    public void A_mission_that_the_server_refuses_says_why()
    {
        Player.Start(Account.Ready.MissionDone(1, 3));
        Server.SetFaults(new { Path = "*/battle/begin", Code = (int)ErrorCode.CampaignMissionClosed, Calls = 1 });
        Player.Tap("Play button");
        Player.Tap("Start");
        Player.See(ScriptLocalization.CampaignMissionClosed);
    }

    [Fact]
    public void The_gold_of_a_mission_that_was_left_reaches_the_top_bar_though_its_result_is_closed_at_once()
    {
        Begin();
        Player.FightUntil(() => Player.Session.AccumulativeSummary.Gold > 0 && Player.World is { Control.IsPlaying: true });
        Player.ReturnToLobby();
        Player.CheckBalances();
    }

    [Fact]
    public void A_won_dungeon_is_played_again_from_its_result()
    {
        Player.Start(Account.Ready.Strong().MissionDone(1, 5));
        var dungeon = Server.Settings.CampaignMissions.First(row => row.Type == MissionType.Dungeon).Mission;
        Player.TapMission(1, dungeon);
        Player.Tap("Start");
        Player.FightUntil(() => Player.Session.LevelNumber == 1);

        // The next start selects a mission of the campaign; going on must select the dungeon again.
        Player.Kill();
        Player.Start();
        Player.See(ScriptLocalization.SessionRestorePopup_Title);
        Player.Tap(ScriptLocalization.OK);
        Player.Until(() => Player.World != null);
        Player.PlayMission();
        SeeResult("Dungeon won");
        var energy = Player.OnServer.Inventory.Energy;

        Player.DoubleTap(ScriptLocalization.SessionResult_Again);
        Player.See<LevelUpWindow>();
        Assert.Equal((true, 0), (Player.Session.IsDungeon, Player.Session.LevelNumber));
        Assert.Equal(energy - Server.Settings.Constants.EnergyForBattle, Player.OnServer.Inventory.Energy);

        Player.PlayMission();
        SeeResult("Dungeon won again");
        Player.Tap(ScriptLocalization.SessionResult_Home);
        AssertLobbyShowsServersBalances();
    }

    [Fact]
    public void A_new_level_of_the_account_is_celebrated_once_and_then_all_the_loot_shows()
    {
        Player.Start(Account.Ready.Level(3));
        var experience = Player.Service<UserExperienceController>();
        var weapon = new EquipmentData { Type = EquipmentType.Weapon, Id = Player.Service<GDDescriptions>().Weapons[^1].Id };
        var result = new SessionResult
        {
            ChapterMission = MissionLevel.Default.ChapterMission, AccountLevelBeforeDeposit = 2, Experience = 20, LevelsCompleted = 4,
            Gold = 12840, Crystal = 15, CommonKey = 2, RareKey = 1, MythicKey = 1, Equipment = [weapon, weapon],
        };
        Views.SessionResultWindow.Open(new(result, experience.ExperienceAccount, experience.DifferenceExperience, 3, finishChapter: true));
        Player.Picture("Rising", after: 2.2);
        Assert.Equal(3, Player.See<PlayerLevelUpWindow>().Data!.Level);

        SeeResult("Much loot");
        Assert.Equal(["12\u2005840", "15", "2", "1", "1", "1", "1"], Sight.All<PrizeAbilityItem>().Select(cell => cell.CountText));
        Assert.All(Sight.All<PrizeAbilityItem>(), cell => Assert.NotNull(cell.Icon));
        Assert.False(Player.Service<SessionResultWindow.LevelUpLock>().Locked);
    }

    [Fact]
    public void Whoever_hurries_a_result_starts_no_mission()
    {
        Player.Start(Account.Ready);
        var energy = Player.OnServer.Inventory.Energy;
        Views.SessionResultWindow.Open(new(new() { ChapterMission = MissionLevel.Default.ChapterMission, Gold = 10 }, 0, 0, 0, finishChapter: true));
        Player.Hurry(ScriptLocalization.SessionResult_Take);
        Player.SeeNo<SessionResultWindow>();
        Assert.Equal(energy, Player.OnServer.Inventory.Energy);
        Player.Tap("Play button");
        Player.Until(() => Player.OnServer.Inventory.Energy < energy);
    }

    [Fact]
    public void The_hero_gets_up_for_crystals()
    {
        Begin();
        var bullets = () => Player.InWorld<WorldViewController>().Actors.Collection.OfType<BulletActor>().Select(bullet => bullet.ActorComponent!.IsVisible);
        Player.FightUntil(() => bullets().Any());
        var crystals = Player.OnServer.Inventory.Crystal;
        var cost = Die().Data!.ReviveData.CrystalCost;
        Assert.Equal(0, Clock.Scale);
        Assert.Equal([false], bullets().Distinct());
        Player.Picture("Fallen");
        Player.DoubleTap(ScriptLocalization.Revive_GetUp);
        Player.SeeNo<RevivePopup>();
        Player.Until(() => Health.IsAlive && Player.Sees<WorldHud>());
        Assert.Equal([true], bullets().Distinct());
        Assert.Equal(crystals - cost, Player.OnServer.Inventory.Crystal);
    }

    [Fact]
    public void A_press_that_was_meant_for_the_battle_decides_nothing_over_a_hero_who_has_just_fallen()
    {
        Begin();
        Player.Die();
        while (!Player.Sees<RevivePopup>())
            Player.Click(ScriptedPlayer.Pixel(0.5f, 0.75f));
        var popup = Player.See<RevivePopup>();
        Player.Click(Host.MiddleOf(Sight.Find(ScriptLocalization.Revive_GiveUp)[0]));
        Player.Pass(1);
        Assert.Same(popup, Player.See<RevivePopup>());
    }

    [Fact]
    public void A_fallen_hero_gives_up_and_keeps_what_was_found()
    {
        Begin();
        Player.FightUntil(() => Player.Session.AccumulativeSummary.Gold > 0 && Player.Session.Handler is { IsFinished: false });
        Player.Until(() => Player.World is { Control.IsPlaying: true });
        var kills = Player.Session.AccumulativeSummary.BattleStatistics.KilledMonsters;
        Player.InWorld<OutputAnalyticsProxy>().OnOutput.Subscribe(Player.World!.Lifetime, output => kills += output is DeleteOutput ? 1 : 0);
        var before = kills;
        Player.FightUntil(() => kills > before);
        Die();
        Player.DoubleTap(ScriptLocalization.Revive_GiveUp);
        SeeNoLobbyBeforeLoadingScreen();
        Assert.True(SeeResult("Lost").ShowClaimButton);
        Assert.Equal(kills, Player.Session.LastResult!.BattleStatistics.KilledMonsters);
        Player.DoubleTap(ScriptLocalization.SessionResult_Take);
        AssertLobbyShowsServersBalances();
    }

    [Fact]
    public void A_revival_that_the_server_refuses_stays_and_the_counter_shows_what_the_server_holds()
    {
        Begin();
        var cost = Die().Data!.ReviveData.CrystalCost;
        var crystals = Player.OnServer.Inventory.Crystal;
        Server.SetFaults(new { Path = Revival, Code = 2 });
        var counter = Player.Service<UserModel>().Crystal;
        Player.Tap(ScriptLocalization.Revive_GetUp);
        Player.Until(() => counter.Current == crystals - cost);
        Player.Until(() => Health.IsAlive && counter.Current == crystals);
    }

    [Fact]
    public void A_boss_enters_when_every_level_has_been_chosen_one_after_the_other()
    {
        Player.Start(hero);
        var levels = Player.Service<SessionLevelController>();
        Player.Session.OnChapterChanged.Subscribe(Player.Session.Lifetime, category =>
        {
            if (category == ChapterStepCategory.Boss)
                levels.AddLevelUpPoint(2);
        });
        var boss = Player.Service<GDDescriptions>().GetMissionDescription(new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission5))!.Steps[^1];
        Player.StartMission(new()
        {
            ChapterMission = new(ChapterId.Chapter1, ChapterType.Default, MissionId.Mission5),
            UseCheat = true, StepCategory = boss.Category, LevelId = boss.LevelsDescription[0].Begin,
        });
        Player.FightUntil(() => Player.Session.ChapterCategory == ChapterStepCategory.Boss);
        for (var left = 2; left > 0; left--)
        {
            Player.See<LevelUpWindow>();
            Player.Pass(5);
            Assert.Single(Sight.All<LevelUpWindow>());
            Assert.True(Player.InWorld<WorldIntroController>().IsBossIntroActive);
            Choose($"Before the boss {left}");
        }

        Player.Until(() => Player.World!.Control.IsPlaying);
        Assert.False(levels.CanApplyLevelUp);
    }

    [Fact]
    public void The_pause_stops_the_battle_and_leads_on_or_home()
    {
        Begin();
        Player.FightUntil(() => Learnt.Count >= 3 && Player.World is { Control.IsPlaying: true });
        Player.Picture("Room", after: 0);
        Player.DoubleTap("Pause");
        Player.See<PauseWindow>();
        Assert.Equal((false, 0), (Player.World!.Control.IsPlaying, Clock.Scale));
        Player.Tap($"{Learnt[0]}");
        Player.Picture("Pause");
        Player.DoubleTap("Settings");
        Player.Tap(ScriptLocalization.SettingsGraphicsMedium);
        Player.Picture("Quality");
        Assert.Equal(QualityLevel.Medium, Player.Service<QualityController>().Level);
        Player.Back();
        Player.DoubleTap(ScriptLocalization.Pause_Continue);
        Player.Until(() => Player.World.Control.IsPlaying && Player.Sees<WorldHud>() && !Player.Sees<PauseWindow>());

        Player.Minimise(TimeSpan.FromSeconds(2));
        Player.See<PauseWindow>();
        Player.Back();
        Player.SeeNo<PauseWindow>();
        FrameLoop.Host.Focus(false);
        Player.See<PauseWindow>();
        FrameLoop.Host.Focus(true);
        Player.Back();
        Player.SeeNo<PauseWindow>();
        Player.Back();
        Player.DoubleTap(ScriptLocalization.SessionResult_Home);
        Player.DoubleTap(ScriptLocalization.OK);
        SeeNoLobbyBeforeLoadingScreen();
        Assert.False(SeeResult("Left").Data!.FinishChapter);
        Assert.Equal(GameState.Menu, Player.Service<IStateManager>().State);
        Player.Back();
        AssertLobbyShowsServersBalances();
    }

    void Begin(int mission = 5)
    {
        Player.Start(hero);
        Player.StartMission(1, mission);
        Choose(picture: null);
    }

    /// <summary>She has tapped "Next", the server takes four seconds for it, and the game asks whether she means to go home.</summary>
    void AskToGoHomeWhileTheNextMissionIsOnItsWay()
    {
        Begin(mission: 1);
        Player.PlayMission();
        SeeResult("Leaving");
        Server.SetFaults(new { Path = "*/battle/begin", Kind = "Delay", Delay = TimeSpan.FromSeconds(4), Calls = 1 });
        Player.AwaitsAnswers = false;
        Player.Tap(ScriptLocalization.SessionResult_Next);
        Player.SeeNo<SessionResultWindow>();
        Player.Back();
        Player.Tap(ScriptLocalization.SessionResult_Home);
    }

    /// <summary>Takes the second ability of the offer, on which its reel must have stopped.</summary>
    void Choose(string? picture)
    {
        var offer = Player.See<LevelUpWindow>().Data!.Abilities;
        var count = Learnt.Count;
        Assert.Equal(0, Clock.Scale);
        Player.Until(() => Sight.All<PassiveAbilityItem>()
            .Count(cell => offer.Contains(cell.PassiveAbility) && cell.Object.Get<Button>()!.Enabled) == offer.Count);
        Assert.Equal(offer.Select(Player.Service<AbilitySkillsPreset>().GetSprite), Sight.All<SlotLine>().Select(line => line.Middle));
        if (picture != null)
            Player.Picture(picture);
        Player.DoubleTap($"{offer[1]}");
        Player.SeeNo<LevelUpWindow>();
        Assert.Equal(count + 1, Learnt.Count);
        Assert.Contains(offer[1], Learnt);
    }

    RevivePopup Die()
    {
        Player.Die();
        return Player.See<RevivePopup>();
    }

    void SeeNoLobbyBeforeLoadingScreen()
    {
        Player.See<MainMenu>();
        Assert.Equal(1, Player.See<PreloaderViewComponent>().CanvasGroup.Alpha);
    }

    /// <summary>Waits for all that it shows, with the new levels of the account.</summary>
    SessionResultWindow SeeResult(string picture)
    {
        var window = Player.See<SessionResultWindow>();
        Player.Until(() =>
        {
            if (Player.Sees<PlayerLevelUpWindow>())
                Player.Back();
            return window.CloseButtonAlpha == 1;
        });
        Player.Picture(picture);
        return window;
    }

    void AssertLobbyShowsServersBalances()
    {
        Player.SeeNo<SessionResultWindow>();
        Player.WaitUntilLoaded();
        var inventory = Player.OnServer.Inventory;
        var bar = Player.See<MainMenuHud>();

        // Gains are counted up when the popups that greet the player have closed.
        Player.Pass(3);
        if (Player.Sees<MissionRewardsPopup>())
            Player.Back();
        Player.Until(() => (bar.Gold.Amount, bar.Crystals.Amount) == (inventory.Gold, inventory.Crystal),
            what: $"{inventory.Gold} gold and {inventory.Crystal} crystals");
    }
}
