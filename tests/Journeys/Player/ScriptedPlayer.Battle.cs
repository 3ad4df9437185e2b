using System.Numerics;
using System.Runtime.CompilerServices;
using Game.Controllers.States;
using Game.Core;
using Game.Descriptions;
using Game.Sessions;
using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Game.UI.Views;
using Game.Worlds;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Inputs;
using Platform;
using Simulation;

namespace Journeys;

/// <summary>Battles. The simulated hero says where to go, and the player gets there as a person does: by dragging the pointer.</summary>
public sealed partial class ScriptedPlayer
{
    const float StickRadius = 60;
    const double RoomPatience = 300;

    readonly List<float> presses = [];
    (World World, SimulatedHero Hero)? steered;
    int steeredTick;
    float? heading;
    bool isSteering;

    /// <summary>The world that runs; none in the lobby and while one loads.</summary>
    public World? World => Service<WorldController>().World;

    public GameSessionController Session => Service<GameSessionController>();

    /// <summary>A controller of the running world.</summary>
    public T InWorld<T>() where T : class => World?.Injector.Resolve<T>() ?? throw new JourneyException($"There is no world with a {typeof(T).Name}.");

    /// <summary>Starts a mission as its button does, and waits until its first room is there.</summary>
    public void StartMission(int chapter, int mission) =>
        StartMission(new() { ChapterMission = new((ChapterId)chapter, ChapterType.Default, (MissionId)mission) });

    public void StartMission(SessionStartController.SessionStartOptions options)
    {
        var before = World;
        Service<SessionStartController>().Start(options);
        Until(() => World != null && World != before, what: "the mission's first room");
        WaitUntilLoaded();
    }

    /// <summary>Shows one level by itself, without a session and without asking the server: for pictures, and for trying every level.</summary>
    public IWorldHandler LoadLevel(GameLevel level, EngineSnapshot? replay = null)
    {
        var type = level.Mission.ChapterId == ChapterId.Tutorial ? ChapterType.Tutorial : ChapterType.Default;
        Session.Reset();
        Service<SessionLevelController>().ApplyLevelUp();
        Service<UIContext>().Resolve<UIController>()!.CloseAll(UICloseParams.EVERYTHING);
        Service<IStateManager>().SetState(GameState.PlayEmpty);
        var handler = Service<WorldController>().Load(
            new MissionLevel
            {
                Chapter = Chapter.From(level.Mission.ChapterId, type),
                Mission = Mission.From(level.Mission.MissionId),
                Step = new() { Index = Array.IndexOf(level.Mission.Steps, level.Step) },
                LevelId = level.Layout,
            },
            replay);
        Until(() => handler.IsReady || handler.Lifetime.IsTerminated);
        if (!handler.IsReady)
            throw Failure($"{level.Path} did not load.");
        WaitUntilLoaded();
        return handler;
    }

    /// <summary>The developers' switch, for journeys that must not depend on the hero's luck. It lasts for this room.</summary>
    public void Cheat(DebugActionInput.DebugAction action) => World!.Control.GetInput()!.AddDebugAction(action);

    /// <summary>Lets the hero fall in the running room.</summary>
    public void Die()
    {
        var health = Service<SessionHealthController>();
        World!.Control.GetInput()!.SetHealth(1, health.TotalHealth);
        Cheat(DebugActionInput.DebugAction.ImmortalEnemy);
        Until(() =>
        {
            if (health.IsAlive)
                Cheat(DebugActionInput.DebugAction.DamageToPlayer100);
            return !health.IsAlive;
        });
    }

    /// <summary>Fights and walks, from room to room, until the condition holds.</summary>
    /// <param name="answersWindows">Abilities are taken and wheels are spun as they come; otherwise a window waits for the journey.</param>
    public void FightUntil(Func<bool> condition, bool answersWindows = true, double seconds = RoomPatience,
        [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var end = Clock.RealNow + seconds;
        while (!condition())
        {
            if (Clock.RealNow > end)
                throw Failure($"The player fought in vain for {what}.");
            if (World is { Control.IsPlaying: true } world)
                Steer(world);
            else if (isSteering)
                LetGo();
            else if (OpenHint != null)
                TakeTutorialStep();
            else if (answersWindows && BattleChoice() is { } choice)
                Click(choice);
            else
                Frames();
        }

        if (isSteering)
            LetGo();
    }

    /// <summary>Plays until the session has ended, or the hero is dead and a revival is offered.</summary>
    public void PlayMission() => FightUntil(() => Session.IsNewGame || Sees<RevivePopup>(), seconds: 4 * RoomPatience);

    /// <summary>One frame of the hand.</summary>
    void Steer(World world)
    {
        var engine = InWorld<WorldEngineController>();
        if (steered?.World != world)
            steered = (world, new SimulatedHero());
        if (steeredTick != engine.EngineTick)
            heading = steered.Value.Hero.Steer(engine.GameState);
        steeredTick = engine.EngineTick;

        if (heading is not { } degrees || !isSteering && !MayPress())
        {
            if (isSteering)
                LetGo();
            else
                Frames();
            return;
        }

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        Hold(StickCentre + (isSteering ? new Vector2(cos, sin) * StickRadius : Vector2.Zero));
        isSteering = true;
    }

    /// <summary>The simulated hero stops and starts faster than a person, whom the first missions would ask to stop clicking.</summary>
    bool MayPress()
    {
        const int pressesInASecond = 4;
        presses.RemoveAll(time => Math.Abs(Clock.Now - time) > 1.1f);
        if (presses.Count == pressesInASecond)
            return false;

        presses.Add(Clock.Now);
        return true;
    }

    static Vector2 StickCentre => Pixel(0.5f, 0.84f);

    void LetGo()
    {
        isSteering = false;
        Release(StickCentre);
    }

    /// <summary>Where to tap in the window that holds the battle up, once something in it can be tapped. Videos are declined.</summary>
    static Vector2? BattleChoice()
    {
        if (Sight.All<UIView>().FindLast(view => view is LevelUpWindow or AngelWindow or WheelInLocationWindow or EquipmentRewardWindow) is not { } window)
            return null;

        List<Button> buttons = [];
        window.Object.GetAll(buttons, Find.Children);
        return buttons.Where(IsChoice).Select(button => Sight.TapPoint(button.Object)).FirstOrDefault(point => point != null);

        bool IsChoice(Button button) => button.Enabled && (window is not (LevelUpWindow or AngelWindow) || button.Object.Get<PassiveAbilityItem>() != null);
    }
}
