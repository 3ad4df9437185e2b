using System.Numerics;
using Game;
using Game.Tutorials;
using Game.UI.Views;
using Platform;

namespace Journeys;

/// <summary>A new player, who fights, closes the hints, and otherwise taps only where the hand is.</summary>
public sealed partial class ScriptedPlayer
{
    /// <summary>A start makes this many calls, one after the other, before a lesson hears its answer.</summary>
    const int CallsOfStart = 30;

    /// <summary>
    /// Shorter than the time after which a forgotten lock opens by itself, since a lesson must never need that. Time for late answers comes on top.
    /// </summary>
    double LessonPatience => TutorialHandComponent.IdleLockSeconds - 1 + CallsOfStart * LongestAnswer;

    public bool IsInTutorial => Service<TutorialController>().TutorialIsActive;

    /// <summary>What the hand points at.</summary>
    public Element? PointedAt => Sight.All<TutorialHandComponent>() is [var hand] ? hand.Target : null;

    /// <summary>The hint that waits for a tap.</summary>
    public TutorialHintPopup? OpenHint => Sight.All<TutorialHintPopup>().Find(hint => hint.CanBeTapped);

    /// <summary>Fights or waits until the tutorial asks for a tap, and tells for which: the type of the element, or "Hint". None at its end.</summary>
    public string? AwaitTutorialStep()
    {
        var end = Clock.RealNow + LessonPatience;
        while (IsInTutorial)
        {
            Reconnect();
            if (!IsLoading() && OpenHint != null)
                return "Hint";
            if (!IsLoading() && PointedAt is { } element)
                return $"{element.Type}";

            var isBusy = World != null || IsLoading() || Sees<ComicsPopup>() || Service<ServiceSpinnerController>().IsVisible;
            if (isBusy)
                end = Clock.RealNow + LessonPatience;
            else if (Clock.RealNow > end)
                throw Failure("The tutorial shows nothing to do.");

            if (World is { } world)
                FightUntil(() => World != world || OpenHint != null || PointedAt != null || Sees<ServicePopupComponent>());
            Frames();
        }

        return null;
    }

    /// <summary>Closes the hint, or taps where the hand is once its element stands still.</summary>
    public void TakeTutorialStep()
    {
        if (OpenHint != null)
        {
            Click(Pixel(0.5f, 0.5f));
            return;
        }

        var element = PointedAt!;
        Vector2? place = null;
        Until(() =>
        {
            Reconnect();
            var before = place;
            place = Host.MiddleOf(element.Object);
            return before is { } last && Vector2.Distance(last, place.Value) < 1 && Interface.Enabled && element.IsUsable
                && Sight.TopHit(last)?.Get<TutorialHandComponent>() != null;
        }, what: $"{element.Type} to stand still");
        Click(place!.Value);
        Until(() => PointedAt != element, seconds: 1, $"the tap to reach {element.Type}");
    }

    /// <summary>Answers the popup of a lost connection, if it is there.</summary>
    public void Reconnect()
    {
        if (Sees<ServicePopupComponent>() && CanTap(ScriptLocalization.retry))
            Tap(ScriptLocalization.retry);
    }

    /// <summary>Plays the tutorial to its end.</summary>
    /// <param name="beforeStep">Is given the step that is about to be taken.</param>
    public List<string> PlayTutorial(Action<string>? beforeStep = null)
    {
        const int mostSteps = 150;
        List<string> steps = [];
        while (AwaitTutorialStep() is { } step)
        {
            if (steps.Count == mostSteps)
                throw Failure($"The tutorial goes round in circles: {string.Join(", ", steps.TakeLast(12))}");
            steps.Add(step);
            beforeStep?.Invoke(step);
            TakeTutorialStep();
        }

        return steps;
    }
}
