using Platform;

namespace Game.UI;

/// <summary>
/// Lets Enter press the highlighted button in here, if a tap would reach it. If there is none, Enter taps the object itself, if that listens to
/// taps: this serves views that go on when the player taps anywhere.
/// </summary>
public sealed class EnterAnswer : Component, IUpdate
{
    readonly List<Button> buttons = [];
    readonly List<SceneObject> hits = [];

    /// <summary>The start of the last series of quick presses whose first press was for something in here.</summary>
    float begunHere = float.MinValue;

    /// <summary>By default the gold or green one.</summary>
    public Predicate<Button> IsHighlighted { get; init; } = button =>
        button is ButtonColored { CurrentSettings.ButtonColor: EButtonColor.Gold or EButtonColor.Green };

    public void Update()
    {
        if (!Keys.WentDown(Key.Enter) || !Interface.Enabled || Interface.IsTyping)
            return;

        buttons.Clear();
        Object.GetAll(buttons, Find.Children);
        if (buttons.FindLast(button => button.CanBeUsed && IsHighlighted(button)) is { } answer && HitAt(answer.Object)?.Get<Button>(Find.Parents) == answer)
            Click(answer.Object);
        else if (Object.Get<PointerEvents>() is { } ground && HitAt(Object) is { } hit && hit.Get<Button>(Find.Parents) == null
            && hit.Get<PointerEvents>(Find.Parents) == ground)
            Click(Object);
    }

    SceneObject? HitAt(SceneObject target)
    {
        hits.Clear();
        Interface.HitsAt(Host.MiddleOf(target), hits);
        return hits.FirstOrDefault();
    }

    void Click(SceneObject target)
    {
        Keys.Take(Key.Enter);
        var presses = Keys.PressesOf(Key.Enter);
        if (presses.Count == 1)
            begunHere = presses.First;
        Interface.Click(target, new PointerInfo
        {
            Position = Host.MiddleOf(target),
            Clicks = presses.Count,
            Presses = presses.Count,
            FirstPress = presses.First,
            FirstTarget = presses.First == begunHere ? target : null,
            IsSurprised = presses.GoesOn && target.Get<Button>() is { } answer && Clock.RealNow - answer.ShownAt < Interface.SurpriseSeconds,
        });
    }
}
