using Game.Analytics;
using Game.Net;
using Game.Sessions;
using Game.Tutorials;
using Game.UI;
using Game.UI.Map;
using Game.UI.Views;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;
using Platform;
using Settings.Game.Entity;

namespace Journeys.Tests;

public class TutorialJourneys : Journey
{
    /// <summary>The check plays this one in a real window, with every frame drawn, so it stays short.</summary>
    [Fact]
    public void A_new_player_wins_the_first_battle()
    {
        Player.StartFirstTime(Account.New);
        Player.Picture("FirstRoom");
        while (Player.AwaitTutorialStep() != null && Player.World != null)
            Player.TakeTutorialStep();

        Player.See<MainMenu>();
        Player.Picture("FirstLobby");
        Assert.Equal(100, Player.OnServer.TutorProgress.CurrentStage);
        Assert.Equal(Price.Free, Player.Service<MissionLauncher>().Price);
    }

    [Fact]
    public void A_new_player_is_led_from_the_first_start_to_the_first_mission()
    {
        Player.StartFirstTime(Account.New);
        var count = 0;
        List<int> levels = [];
        Player.Service<IUiControl>().OnLevelUp.Subscribe(Game.Core.Lifetime.Eternal, levels.Add);
        Player.PlayTutorial(step => Player.Picture($"{++count:00}-{step}", after: 0.4));

        Player.Until(() => Player.World is { IsTutorial: false });
        AssertAllWasLearnt();
        Assert.Equal([2, 2, 3, 4], levels.Take(4));
        Assert.False(Player.Sees<TutorialHandComponent>());

        // Which kills and drops are seen depends on the fight; the ends of the list and all lessons don't.
        var reported = Services.Calls.Where(call => call.Text.StartsWith("Tutorial:")).Select(call => call.Text.Split("step_name=")[1].Split(',')[0]).ToList();
        Assert.Equal(("start_tutorial", "end_tutorial"), (reported[0], reported[^1]));
        Assert.Subset(reported.ToHashSet(), new HashSet<string>
        {
            "step_1_point3", "step_4_end", "step_6_end", "step_11_end", "step_12_end", "skills_window3_pressed", "step_13_kill_boss", "portal_4",
            "step_16_text_2", "step_21_end4", "step_26_chest_3", "step_31_end",
        });
    }

    /// <summary>Most steps begin anew after a restart, so the game is ended once at each step, and plays on to the next one that is new.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_game_may_be_killed_after_any_step_or_closed_before_it(bool isKilled)
    {
        Player.Start(Account.New);
        HashSet<string> taken = [];
        while (Player.AwaitTutorialStep() is { } step)
        {
            var state = Player.OnServer;
            var isNew = taken.Add($"{step} {state.TutorProgress.CurrentStage} {state.Inventory.Gold} {state.Inventory.Items!.Count} {Player.OpenHint?.Text}");
            Assert.InRange(taken.Count, 1, 150);
            if (isKilled || !isNew)
                Player.TakeTutorialStep();
            if (!isNew)
                continue;

            Player.Frames(10);
            if (isKilled)
                Player.Kill();
            else
                Player.Quit();
            Player.Start();
        }

        AssertAllWasLearnt();
    }

    /// <summary>Restarts as the popup of a lost connection does: unlike a kill, this ends every pointer and hint that shows.</summary>
    [Fact]
    public void The_game_may_start_anew_during_any_step()
    {
        Player.Start(Account.New);
        HashSet<string> met = [];
        while (Player.AwaitTutorialStep() is { } step)
        {
            if (!met.Add($"{step} {Player.OnServer.TutorProgress.CurrentStage}"))
            {
                Player.TakeTutorialStep();
                continue;
            }

            Root.Context.Restart();
            Player.Until(() => !Player.IsInGame);
            Player.Until(() => Player.IsInGame);
        }

        AssertAllWasLearnt();
    }

    [Theory]
    [InlineData("DropBefore")]
    [InlineData("DropAfter")]
    public void The_connection_may_be_lost_at_any_request(string kind)
    {
        string[] paths =
        [
            "*/tutor/stage", "*/tutor/finish", "*/inventory/equip", "*/inventory/upgrade", "*/inventory/fuse", "*/talents/roll",
            "*/talents/confirm", "*/chest/purchase",
        ];
        Player.Start(Account.New);
        Player.PlayTutorial(_ => Server.SetFaults([.. paths.Select(path => new { Path = path, Kind = kind, Calls = 1 })]));
        AssertAllWasLearnt();
    }

    [Fact]
    public void The_server_may_be_away_for_long_after_any_tap()
    {
        Player.Start(AtStage(100));
        var outages = 0;
        while (Player.AwaitTutorialStep() != null)
        {
            Player.Pass(1);
            Server.SetFaults(new { Path = "/lobby/*", Kind = "DropBefore", Calls = int.MaxValue });
            Player.TakeTutorialStep();
            Player.Skip(TimeSpan.FromSeconds(20), frameSeconds: 0.1);
            if (Player.Sees<ServicePopupComponent>())
                outages++;
            Server.SetFaults();
            Player.Until(() =>
            {
                Player.Reconnect();
                return Player.Service<RpcController>().Connected
                    && !Player.Sees<ServicePopupComponent>() && !Player.Service<ServiceSpinnerController>().IsVisible;
            });
        }

        AssertAllWasLearnt();
        Assert.InRange(outages, 10, 100);
    }

    [Fact]
    public void After_a_refusal_the_hand_points_again()
    {
        Player.Start(AtStage(100));
        string[] paths = ["*/inventory/equip", "*/talents/roll", "*/inventory/upgrade", "*/chest/purchase", "*/inventory/fuse"];
        Server.SetFaults([.. paths.Select(path => new { Path = path, Code = 1, Calls = 1 })]);
        Assert.Equal(2, Player.PlayTutorial().Count(step => step == nameof(ElementType.FuseButton)));
        AssertAllWasLearnt();
    }

    [Fact]
    public void The_hand_points_on_when_the_windows_size_changes()
    {
        Player.Start(AtStage(100));
        var width = Screen.Width;
        Player.PlayTutorial(_ =>
        {
            Player.Pass(0.5);
            Player.Host.Resize(Screen.Width == width ? width * 4 / 3 : width, Screen.Height);
            Player.Frames(10);
            Player.AwaitTutorialStep();
        });
        AssertAllWasLearnt();
    }

    [Fact]
    public void The_last_lesson_dresses_the_hero_though_the_server_fails_once()
    {
        Player.Start(AtStage(100));
        Player.Expect(RandomJourneys.FaultMessages);
        Player.PlayTutorial(step =>
        {
            if (step == nameof(ElementType.FuseButton))
                Server.SetFaults(new { Path = "*/inventory/equip", Status = 500 });
        });
        AssertAllWasLearnt();
    }

    [Fact]
    public void A_talent_that_was_not_confirmed_when_the_game_was_killed_is_still_learnt_in_its_lesson()
    {
        Player.Start(AtStage(410));
        while (Player.AwaitTutorialStep() != nameof(ElementType.MenuTalentBackButton))
            Player.TakeTutorialStep();
        Server.SetFaults(new { Path = "*/talents/confirm", Kind = "DropBefore", Calls = 1000 });
        Player.TakeTutorialStep();
        Player.Pass(1);
        Player.Kill();
        Server.SetFaults();
        Assert.Equal(410, Player.OnServer.TutorProgress.CurrentStage);

        Player.Start();
        while (Player.OnServer.TutorProgress.CurrentStage < 500 && Player.AwaitTutorialStep() != null)
            Player.TakeTutorialStep();
        Assert.Equal(1, Player.OnServer.Talents!.SumTalentLevel);
    }

    [Fact]
    public void Whoever_ends_the_game_as_soon_as_the_last_lesson_is_over_is_dressed_in_all_that_there_is()
    {
        Player.Launch(AtStage(930));
        Player.Until(() => Player.OnServer.TutorProgress.CurrentStage > 930);
        Player.Kill();
        Player.Start();
        Assert.All(Player.Service<UserEquipmentController>().GetAllSlots(), slot => Assert.True(slot.HasItem, $"{slot.SlotType} is empty"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_comes_back_to_a_chest_that_another_window_has_covered(bool isOpening)
    {
        Player.Start(AtStage(800));
        while (Player.AwaitTutorialStep() != nameof(ElementType.OpenChestButton))
            Player.TakeTutorialStep();
        if (isOpening)
            Player.TakeTutorialStep();

        var cover = Player.Service<UIConfig>().EquipmentListWindow.Open()!;
        Player.SeeNo<EquipmentPreviewWindow>();
        cover.Close();
        Assert.Equal(nameof(ElementType.OpenChestButton), Player.AwaitTutorialStep());
        Player.TakeTutorialStep();
        Assert.Equal(nameof(ElementType.OpenMoreChestButton), Player.AwaitTutorialStep());
    }

    [Fact]
    public void Taps_beside_the_hand_the_back_key_and_a_minimised_window_change_nothing()
    {
        Player.Start(Account.New);
        var random = new Random(1);
        Player.PlayTutorial(_ =>
        {
            var (element, hint) = (Player.PointedAt, Player.OpenHint);
            Player.Pass(0.6);
            Player.Back();
            Player.Minimise(TimeSpan.FromMinutes(1));
            for (var i = 0; i < 12 && element != null; i++)
            {
                var place = ScriptedPlayer.Pixel(random.NextSingle(), random.NextSingle());
                if (Sight.Bounds((UiRect)element.Object.Transform).Contains(place))
                    continue;

                Player.Click(place);
                Player.Drag(place, ScriptedPlayer.Pixel(1 - place.X / Screen.Width, 0.45f));
                Player.Wheel(place, 3);
                if (Player.PointedAt != element)
                    break;
            }

            Assert.Equal((element, hint), (Player.PointedAt, Player.OpenHint));
        });
        AssertAllWasLearnt();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(301)]
    [InlineData(303)]
    public void A_lost_level_begins_again(int stage)
    {
        Player.Start(AtStage(stage));
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var lost = Player.World!;
            PassHints();
            Player.Die();
            Player.Until(() => Player.World != null && Player.World != lost);
            Player.WaitUntilLoaded();
            Assert.Equal(stage % 100, Player.World!.MissionLevel.Step.Index);
        }

        while (Player.OnServer.TutorProgress.CurrentStage == stage && Player.AwaitTutorialStep() != null)
            Player.TakeTutorialStep();
        Assert.True(Player.OnServer.TutorProgress.CurrentStage > stage);
    }

    [Fact]
    public void The_health_that_is_learnt_in_one_room_is_there_in_the_next()
    {
        Player.Start(AtStage(300));
        var health = Player.Service<SessionHealthController>();
        Player.FightUntil(() => Player.Service<SessionLevelController>().CanApplyLevelUp, answersWindows: false);
        var before = health.TotalHealth;
        Player.Service<WorldPassiveAbilityController>().AddSessionLevelUpAbility(PlayerPassiveAbility.HpBoost);
        var learnt = health.TotalHealth;
        Player.FightUntil(() => Player.World is { MissionLevel.Step.Index: 1, Control.IsPlaying: true });
        Assert.Equal((true, learnt, learnt), (learnt > before, health.TotalHealth, health.Health));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_won_room_gives_one_perk_though_the_game_is_killed_before_the_gate(bool hasChosen)
    {
        Player.Start(AtStage(300));
        Player.FightUntil(() => Player.Service<SessionLevelController>().CanApplyLevelUp, answersWindows: false);
        if (hasChosen)
            Player.FightUntil(() => !Player.Service<SessionLevelController>().CanApplyLevelUp);
        Player.Kill();
        Player.Start();
        var levels = Player.Service<SessionLevelController>();
        Player.FightUntil(() => Player.World is { MissionLevel.Step.Index: 2, Control.IsPlaying: true } && !levels.CanApplyLevelUp);
        Assert.Equal(2, Player.Service<WorldPassiveAbilityController>().GetPlayerSessionPassiveAbility().Count);
    }

    [Fact]
    public void The_hand_shows_the_drag_until_it_is_tried_and_clicking_is_talked_out_of()
    {
        Player.Start(Account.New);
        Player.Cheat(DebugActionInput.DebugAction.ImmortalEnemy);
        PassHints();
        var hints = Player.Service<TutorialHintController>();
        Assert.True(hints.AnimationIsPlaying);
        Player.Picture("Swipe", after: 0.2);

        for (var i = 0; i < 2; i++)
            Player.DoubleTap(ScriptedPlayer.Pixel(0.5f, 0.8f));
        Assert.False(hints.HasActiveMessage);
        for (var i = 0; i < 2; i++)
            Player.DoubleTap(ScriptedPlayer.Pixel(0.5f, 0.8f));
        Assert.Equal(ScriptLocalization.do_not_tap, Assert.Single(Sight.All<TutorialHintPopup>()).Text);
        Player.Picture("Clicking");
        Assert.False(Player.World!.Control.IsPlaying);

        Player.Until(() => Player.OpenHint != null);
        Player.TakeTutorialStep();
        Player.Until(() => Player.World!.Control.IsPlaying);
    }

    [Fact]
    public void The_rules_of_steering_give_way_to_a_running_hero()
    {
        Player.Start(Account.New);
        PassHints();
        Player.See(ScriptLocalization.IntroTutorMove02_Text);
        Player.Hold(ScriptedPlayer.Pixel(0.5f, 0.8f));
        Player.Hold(ScriptedPlayer.Pixel(0.5f, 0.7f));
        Player.Picture("Running");
        Player.SeeNo(ScriptLocalization.IntroTutorMove02_Text);
        Player.Release(ScriptedPlayer.Pixel(0.5f, 0.7f));
        Player.See(ScriptLocalization.IntroTutorMove02_Text);
    }

    [Fact]
    public void The_rules_of_steering_end_at_the_guide()
    {
        Player.Start(AtStage(1));
        PassHints();
        Player.See(ScriptLocalization.IntroTutorMove02_Text);
        Player.FightUntil(() => Player.OpenHint != null);
        PassHints();
        Player.Pass(5);
        Assert.False(Player.Sees(ScriptLocalization.IntroTutorMove02_Text));
    }

    [Fact]
    public void A_restart_after_a_long_absence_comes_back_to_the_hint()
    {
        Player.Start(Account.New);
        Player.AwaitTutorialStep();
        Player.Minimise(TimeSpan.FromHours(1));
        Player.WaitUntilLoaded();
        PassHints();
    }

    [Fact]
    public void A_battle_stands_still_while_another_window_has_the_focus()
    {
        Player.Start(Account.New);
        PassHints();
        var engine = Player.InWorld<WorldEngineController>();
        Player.Host.Focus(false);
        var tick = engine.EngineTick;
        Player.Pass(3);
        Assert.Equal(tick, engine.EngineTick);
        Player.Host.Focus(true);
        Player.Until(() => engine.EngineTick > tick);
    }

    [Fact]
    public void A_player_who_only_stands_wins_the_first_room()
    {
        Player.Start(Account.New);
        PassHints();
        var hasWon = false;
        Player.Service<OutputAnalyticsProxy>().OnOutput.Subscribe(Player.World!.Lifetime, output => hasWon |= output is FinishOutput);
        Player.Until(() => hasWon, seconds: 20);
    }

    [Fact]
    public void A_player_who_cannot_pay_for_the_talent_is_not_locked_in()
    {
        Player.Start(AtStage(410).Gold(0));
        Player.Pass(2);
        Player.GoTo(MenuPageType.Hero);
        Assert.Null(Player.PointedAt);
    }

    [Fact]
    public void The_lock_gives_way_to_a_popup_and_opens_when_nothing_is_pointed_at()
    {
        Player.Start(AtStage(110));
        Player.AwaitTutorialStep();
        Player.Service<UIConfig>().InfoPopup.Open(new InfoPopupData { Title = "Notice", Content = "Something has come up.", DisabelCloseBtn = true });
        Player.Tap(ScriptLocalization.OK);
        Player.SeeNo<InfoPopup>();
        Player.Frames(2);
        Assert.False(Player.CanTap("Talents page"));

        Player.Service<TutorialHintController>().HideHand();
        Player.Pass(TutorialHandComponent.IdleLockSeconds - 1);
        Assert.False(Player.CanTap("Talents page"));
        Player.GoTo(MenuPageType.Talents);
    }

    [Fact]
    public void A_hint_holds_the_pause_through_its_fade_unless_its_owner_closes_it()
    {
        Player.Start();
        var hints = Player.Service<TutorialHintController>();
        var closings = 0;
        hints.ShowHintOverlay(new("By the player") { OnClose = () => closings++ });
        Player.Until(() => Player.OpenHint != null);
        Player.TakeTutorialStep();
        Player.Pass(0.5);
        Assert.Equal((true, 0), (hints.IsPause, closings));
        Player.Pass(0.2);
        Assert.Equal((false, 1), (hints.IsPause, closings));

        hints.ShowHintOverlay(new("By its owner") { OnClose = () => closings++ }).Terminate();
        Assert.False(hints.IsPause);
        Player.SeeNo<TutorialHintPopup>();
        Assert.Equal(2, closings);
    }

    static Account AtStage(int stage) => Account.New.With(character => character.TutorProgress.CurrentStage = stage);

    void PassHints()
    {
        Player.Pass(1.5);
        if (Player.OpenHint != null)
            Player.TakeTutorialStep();
        Player.Until(() => Player.World!.Control.IsPlaying);
        Player.Pass(0.8);
    }

    void AssertAllWasLearnt()
    {
        Player.Until(() =>
        {
            Player.Reconnect();
            return Player.OnServer.TutorProgress.IsFinished;
        });
        Player.Pass(1);
        var character = Player.OnServer;
        var equipment = Player.Service<UserEquipmentController>();
        Assert.Equal(1, character.Talents!.SumTalentLevel);
        Assert.All(equipment.GetAllSlots(), slot => Assert.True(slot.HasItem, $"{slot.SlotType} is empty"));
        var bow = character.Inventory.Items!.OfType<EquipmentItemDto>().Single(item => item.SlotType == SlotType.Weapon);
        Assert.Equal(EquipmentItemRarity.Uncommon, Server.Settings.Items.OfType<EquipmentDescriptor>().Single(row => row.Id == bow.DescriptorId).Rarity);
    }
}
