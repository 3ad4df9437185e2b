using Platform;

namespace Game.UI;

/// <summary>Lets Enter press the highlighted one of the buttons in here, when a tap would reach it.</summary>
public sealed class EnterAnswer : Component, IUpdate
{
    readonly List<Button> buttons = [];
    readonly List<SceneObject> hits = [];

    /// <summary>By default the gold or green one.</summary>
    public Predicate<Button> IsHighlighted { get; init; } = button => button is ButtonColored { CurrentSettings.ButtonColor: EButtonColor.Gold or EButtonColor.Green };

    public void Update()
    {
        if (!Keys.WentDown(Key.Enter) || !Interface.Enabled || Interface.IsTyping)
            return;

        buttons.Clear();
        Object.GetAll(buttons, Find.Children);
        if (buttons.FindLast(button => button.CanBeUsed && IsHighlighted(button)) is { } answer && IsInReach(answer) && Keys.Take(Key.Enter))
            Interface.Click(answer.Object, new PointerInfo { Position = Host.MiddleOf(answer.Object) });
    }

    bool IsInReach(Button button)
    {
        hits.Clear();
        Interface.HitsAt(Host.MiddleOf(button.Object), hits);
        return hits.FirstOrDefault()?.Get<Button>(Find.Parents) == button;
    }
}
