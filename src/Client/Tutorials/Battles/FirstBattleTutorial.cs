using System.Numerics;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using static Game.Tutorials.TutorialStep;

namespace Game.Tutorials;

/// <summary>Teaches running: the hand shows the drag until the player tries it, and again whenever they rest for long.</summary>
public sealed class FirstBattleTutorial() : KillAnalyticsBattleController(MissionId.Mission1, 0)
{
    const float IdleTime = 3, SwipeInterval = 2;

    static readonly Vector2 swipeCentre = new(0, -600);

    [Inject] readonly GlobalTouchController touches = null!;

    float upTime;
    bool isDown;

    protected override TutorialStep[] Steps { get; } = [step_1_point1, step_1_point2, step_1_point3];
    protected override TutorialStep ExitStep => step_1_end;

    protected override void OnLevelLoaded()
    {
        Report(step_1_start);
        ShowMessage(ScriptLocalization.Tutor_Text_step01, TeachRunning);
        Report(step_1_text);
    }

    void TeachRunning()
    {
        // The level may have been lost with the button held.
        isDown = false;
        touches.OnDown.Subscribe(Lifetime, _ =>
        {
            isDown = true;
            Hints.HideHand();
        });
        touches.OnUp.Subscribe(Lifetime, _ =>
        {
            isDown = false;
            upTime = Clock.Now;
        });
        Run(ShowSwipes(), Lifetime);
    }

    IEnumerator<Wait> ShowSwipes()
    {
        while (true)
        {
            Hints.PlayHandAnimation(HandAnimationType.Swipe_up, swipeCentre, loop: false, lockInput: false);
            while (Hints.AnimationIsPlaying)
                yield return Wait.Seconds(SwipeInterval);
            yield return Wait.While(() => isDown || Clock.Now - upTime < IdleTime);
        }
    }
}
