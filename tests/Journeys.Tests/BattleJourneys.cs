using System.Diagnostics;
using System.Numerics;
using Game.Core;
using Game.Descriptions;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Views;
using Game.Worlds;
using Game.Worlds.Components;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Simulation;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

/// <summary>Single rooms through the real views, steered by the pointer.</summary>
public class BattleJourneys : Journey
{
    WorldEngineController Engine => Player.InWorld<WorldEngineController>();
    PlayerActor Hero => Player.InWorld<WorldViewController>().Actors.Player!;
    List<GameLevel> Levels => [.. GameLevel.AllIn(Player.Service<GDDescriptions>().Chapters)];

    [Fact]
    public void The_hero_follows_a_drag_of_more_than_ten_pixels_and_stops_with_it()
    {
        EnterQuietRoom();
        var (start, down) = (Hero.Position, ScriptedPlayer.Pixel(0.5f, 0.8f));
        Player.Hold(down);
        for (var i = 0; i < 10; i++)
            Player.Hold(down + new Vector2(10, 0));
        Assert.Equal(start, Hero.Position);

        // One frame to be seen, and two at most until the next tick.
        for (var i = 0; i < 3; i++)
            Player.Hold(down + new Vector2(0, 11));
        Assert.True(Hero.IsMoving);
        Player.Pass(0.2);
        Assert.Equal(start.X, Hero.Position.X, 0.01);
        Assert.True(Hero.Position.Y > start.Y + 0.5f);

        Player.Release(down);
        Player.Frames(2);
        Assert.False(Hero.IsMoving);
    }

    [Fact]
    public void A_window_stops_the_battle_with_its_timers_and_drops_the_touch()
    {
        EnterQuietRoom();
        var down = ScriptedPlayer.Pixel(0.5f, 0.8f);
        Player.Hold(down);
        for (var i = 0; i < 4; i++)
            Player.Hold(down + new Vector2(0, 50));
        var ranAt = 0;
        var tick = Engine.EngineTick;
        Player.InWorld<WorldTimeController>().Execute(() => ranAt = Engine.EngineTick, 3);

        var window = Player.Service<UIConfig>().InfoPopup.Open(new InfoPopupData())!;
        Player.Until(() => !Engine.IsPlaying);
        var pausedAt = Engine.EngineTick;
        Player.Pass(1);
        Assert.Equal((pausedAt, 0f), (Engine.EngineTick, Clock.Scale));

        window.Close();
        Player.Pass(1);
        Assert.InRange(Engine.EngineTick - pausedAt, 28, 30);
        Assert.Equal(tick + 3, ranAt);

        // The finger is still down, but steers nobody until it comes down anew.
        var stick = Sight.All<InputJoystickView>().Single().GetJoystick.Handle;
        Assert.Equal((false, Vector2.Zero), (Hero.IsMoving, stick.Anchored));
        Player.Picture("HeldInVain", after: 0.4);
        Player.Release(down);
        Player.Hold(down);
        for (var i = 0; i < 4; i++)
            Player.Hold(down + new Vector2(0, 50));
        Assert.True(Hero.IsMoving && stick.Anchored.Y > 0);
    }

    [Fact]
    public void A_tick_timer_may_stop_and_start_others()
    {
        EnterQuietRoom();
        var timers = Player.InWorld<WorldTimeController>();
        var (start, stopped) = (Engine.EngineTick, 0);
        List<string> runs = [];
        timers.Repeat(() => Note("repeat"), 2);
        timers.Execute(() =>
        {
            timers.Stop(stopped);
            timers.Execute(() => Note("added"), 0);
        }, 1);
        stopped = timers.Repeat(() => Note("stopped"), 5);

        Player.Pass(1);
        Assert.Equal(["repeat 1", "repeat 2", "added 2"], runs);
        Assert.Equal((2, 2), (timers.ToTicks(0.05f), timers.ToTicks(2.5f / 30)));

        void Note(string name) => runs.Add($"{name} {Engine.EngineTick - start}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_replays_to_the_same_hashes_without_views_and_with_them(bool onWorkerThread)
    {
        Player.Start(Account.Ready.Strong().Wearing(SlotType.LeftPet, EquipmentItemRarity.Rare));
        var level = Levels.Last(level => level.Step.Category == ChapterStepCategory.Stage2);
        var fight = Player.LoadLevel(level);
        Player.Cheat(DebugAction.ImmortalPlayer);
        Player.Service<WorldPassiveAbilityController>().AddSessionPassiveAbility(PlayerPassiveAbility.Lightning, TypePassiveAbility.LevelUp);
        var live = RecordHashes();
        Player.FightUntil(() => fight.IsFinished);
        var snapshot = new EngineSnapshot(Engine.Snapshot().ToBytes());
        Assert.True(live.Count > 60);

        var bare = snapshot.Build();
        bare.Environment &= ~EngineEnvironment.Client;
        var engine = new Engine(bare);
        foreach (var (tick, hash) in live)
        {
            engine.FastForward(tick);
            Assert.Equal((tick, hash), (tick, StateHash.Of(engine)));
        }

        var replay = Player.LoadLevel(level, snapshot);
        if (onWorkerThread)
        {
            // The state can't be read while the worker runs; that the room is won shows that the ticks and their outputs arrive.
            Engine.IsMultiThread = true;

            // The worker needs real time, which stepped frames don't leave it.
            for (var watch = Stopwatch.StartNew(); !replay.IsFinished && watch.Elapsed.TotalMinutes < 3; Thread.Sleep(1))
                Player.Frames();
            Assert.True(replay.IsFinished);
            return;
        }

        var replayed = RecordHashes();
        Player.Until(() => replay.IsFinished, seconds: 300);
        Assert.All(replayed.Where(entry => live.ContainsKey(entry.Key)), entry => Assert.Equal(live[entry.Key], entry.Value));
    }

    /// <summary>A boss of each chapter and one level in forty; with ALL_LEVELS=1 in the environment, every level.</summary>
    [Fact]
    public void Levels_are_played_without_an_error_and_leave_no_view_behind()
    {
        Player.Start(Account.Ready.Strong());
        var stride = Environment.GetEnvironmentVariable("ALL_LEVELS") == null ? 40 : 1;
        var bosses = Levels.Where(level => level.Step.Category == ChapterStepCategory.Boss).DistinctBy(level => level.Mission.ChapterId);
        foreach (var level in bosses.Union(Levels.Where((_, index) => index % stride == 0)))
        {
            var world = Player.LoadLevel(level);
            Player.Cheat(DebugAction.ImmortalPlayer);
            Player.FightUntil(() => world.ExitResult != null, what: $"the end of {level.Path}");
            Assert.True(world.IsSuccess, level.Path);

            world.Unload();
            Player.Frames();
            Assert.Empty(Sight.All<MonoPoolItem>().Where(view => view is not (LevelEnvironmentComponent or UIView)).Select(view => $"{level.Path}: {view}"));
            Assert.Empty(Sight.All<WorldRoots>(Find.Children | Find.Inactive).SelectMany(Leftovers).Select(view => $"{level.Path}: {view}"));
        }

        static IEnumerable<Transform> Leftovers(WorldRoots roots) =>
            [.. roots.Enemies.Children, .. roots.Obstacles.Children, .. roots.Players.Children, .. roots.Projectiles.Children];
    }

    [Fact]
    public void A_level_that_is_missing_leads_to_the_lobby()
    {
        Player.Start();
        Player.Expect("LevelDescription not found at: Chapter1/Mission1/Stage1/999");
        var world = Player.Service<WorldController>().Load(MissionLevel.Default with { LevelId = 999 });
        Player.Until(() => world.Lifetime.IsTerminated);
        Player.WaitUntilLoaded();
        Assert.False(world.IsReady);
        Player.See<MainMenu>();
    }

    [Fact]
    public void A_load_that_is_overtaken_never_becomes_ready_and_a_chapter_keeps_its_surroundings()
    {
        EnterQuietRoom();
        var (surroundings, position) = (Player.World!.EnvironmentComponent, Player.World.MissionLevel);
        var first = Player.Service<WorldController>().Load(position);
        Player.Frames(2);
        var second = Player.Service<WorldController>().Load(position);
        Player.Until(() => second.IsReady);
        Player.WaitUntilLoaded();
        Assert.False(first.IsReady);
        Assert.Same(surroundings, Player.World.EnvironmentComponent);
    }

    void EnterQuietRoom()
    {
        Player.Start();
        Player.LoadLevel(Levels.First(level => level.Mission.ChapterId == ChapterId.Chapter1));
        Player.Cheat(DebugAction.DisableEnemyBehaviour);
        Player.Cheat(DebugAction.ImmortalEnemy);
        Player.Until(() => Engine.EngineTick > 3);
    }

    Dictionary<int, ulong> RecordHashes()
    {
        Dictionary<int, ulong> hashes = [];
        var engine = Engine;
        engine.OnAfterTick.Subscribe(engine.Lifetime, () => hashes[engine.EngineTick] = StateHash.Of(engine.GameState));
        return hashes;
    }
}
