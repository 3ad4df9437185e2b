using Game.Controllers.States;
using Game.Descriptions;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.Tutorials;

/// <summary>
/// Plays the two tutorial missions level by level, each level with its script. It also chooses the first screen of a run, a battle or
/// the menu, and keeps the loading screen up until it has.
/// </summary>
public sealed class BattleTutorialOrchestrator : Controller
{
    [Inject] readonly Game game = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly TutorialProgressController progress = null!;
    [Inject] readonly TutorialSequenceController sequence = null!;
    [Inject] readonly StopTappingHintController stopTapping = null!;
    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly UserPassiveAbilityModel userAbilities = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly SessionLevelController levels = null!;

    // Made once: what a script has shown, it does not show again when its level is lost.
    readonly TutorialBattleController[] scripts =
    [
        new FirstBattleTutorial(), new SecondBattleTutorial(), new ThirdBattleTutorial(),
        new SecondMissionFirstBattleTutorial(), new SecondMissionSecondBattleTutorial(), new SecondMissionThirdBattle(),
        new SecondMissionFourthBattleTutorial(),
    ];

    MissionDescription? mission;
    IWorldHandler? world;

    public bool HasPendingBattles => tutorial.TutorialIsActive && !progress[SectionOf(GetCurrentMission())].IsFinished;
    public bool CanStartBattle => !sequence.IsRunning && HasPendingBattles;

    /// <summary>The tutorial mission that is played next, or was played last.</summary>
    public MissionId GetCurrentMission() => progress[TutorialProgressSection.Battle1].IsFinished ? MissionId.Mission2 : MissionId.Mission1;

    public void StartNextTutorialLevelIfNeeded()
    {
        if (HasPendingBattles && world == null)
            LoadTutorialLevel(FirstUnwonLevel(GetCurrentMission()), GetCurrentMission());
    }

    /// <summary>A level beyond the mission's last completes the mission.</summary>
    public void LoadTutorialLevel(int level, MissionId missionId)
    {
        mission = descriptions.Tutorials.First(description => description.MissionId == missionId);
        if (level >= mission.Steps.Length)
        {
            Complete(mission);
            return;
        }

        // Perks that an earlier game has left on this device don't count.
        if (level == 0)
            ForgetPerks();

        stateManager.SetState(GameState.Tutorial, usePreloader: true);
        var missionLevel = new MissionLevel
        {
            Chapter = Chapter.From(mission.ChapterId, ChapterType.Tutorial),
            Mission = Mission.From(missionId),
            Step = new() { Index = level },
            LevelId = mission.Steps[level].LevelsDescription[0].Begin,
        };
        var attempt = Lifetime.DefineNested("tutorial level");
        StartScript(attempt.Lifetime, missionLevel);

        world = worldController.Load(missionLevel);
        world.Lifetime.AddDefinition(attempt);
        attempt.Lifetime.AddAction(() => world = null);
        world.SubscribeOnReady(attempt.Lifetime, _ => stopTapping.SetParams(isTutorial: true, (int)missionId, level));
        world.SubscribeOnExit(attempt.Lifetime, exited => OnExit(exited.IsSuccess, level, mission));
    }

    /// <summary>For developers: the mission that is being played counts as won.</summary>
    public void ForceCompleteCurrentChapter()
    {
        if (world != null)
            Complete(mission!);
    }

    protected override void OnInitialize()
    {
        var choosing = Lifetime.DefineNested("first screen");
        preloader.Open(choosing.Lifetime);

        // After a restart, the game is ready to display from the start. So the player's scope, which starts later, must be waited for too.
        game.UserContext!.ExecuteOnReady(Lifetime, () => sequence.ExecuteOnReady(Lifetime, () => game.ExecuteOnReadyToDisplay(Lifetime, () =>
        {
            game.MarkAsReady();
            if (CanStartBattle)
                StartNextTutorialLevelIfNeeded();
            else
                stateManager.SetState(GameState.Menu, overrideSameState: true, usePreloader: true);
            choosing.Terminate();
        })));
    }

    static TutorialProgressSection SectionOf(MissionId mission) =>
        mission == MissionId.Mission1 ? TutorialProgressSection.Battle1 : TutorialProgressSection.Battle2;

    /// <summary>A player who ended the game between a room's level-up and its gate has won that room. Played again, it would give a second level-up.</summary>
    int FirstUnwonLevel(MissionId missionId)
    {
        var next = progress[SectionOf(missionId)].Step;
        var steps = descriptions.Tutorials.First(description => description.MissionId == missionId).Steps;
        while (next < steps.Length && steps[next].LevelUp > 0 && steps.Take(next + 1).Sum(step => step.LevelUp) <= levels.GainedLevels)
            next++;
        return next;
    }

    void StartScript(Lifetime attempt, MissionLevel level)
    {
        if (Array.Find(scripts, script => script.CanHandle(level)) is not { } found)
        {
            Log.Write(LogType.Error, $"no controller found for {level}");
            return;
        }

        injector.Inject(found);
        found.Initialize(attempt);
    }

    /// <summary>The room stays in sight until the loading screen covers it.</summary>
    void OnExit(bool isWon, int level, MissionDescription played)
    {
        var left = world;
        preloader.RunBehind(Lifetime, () =>
        {
            if (world == left)
                Leave(isWon ? level + 1 : level, played);
        });
    }

    void Leave(int next, MissionDescription played)
    {
        world?.Unload();
        progress[SectionOf(played.MissionId)] = new(next, IsFinished: next >= played.Steps.Length);
        LoadTutorialLevel(next, played.MissionId);
    }

    void Complete(MissionDescription completed)
    {
        world?.Unload();
        ForgetPerks();
        progress[SectionOf(completed.MissionId)] = new(completed.Steps.Length, IsFinished: true);
        stateManager.SetState(GameState.Menu, usePreloader: true);
    }

    void ForgetPerks()
    {
        userAbilities.ClearData();
        abilities.ClearSessionPlayerAbilities();
        levels.ResetForTutorial();
    }
}
