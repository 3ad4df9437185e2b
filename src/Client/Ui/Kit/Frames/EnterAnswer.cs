using Platform;

namespace Game.UI;

/// <summary>Lets Enter press the highlighted button of a row, the gold or green one, when a tap would reach it.</summary>
public sealed class EnterAnswer : Component, IUpdate
{
    readonly List<ButtonColored> buttons = [];
    readonly List<SceneObject> hits = [];

    public void Update()
    {
        if (!Keys.WentDown(Key.Enter) || !Interface.Enabled || Interface.IsTyping)
            return;

        buttons.Clear();
        Object.GetAll(buttons, Find.Children);
        if (buttons.FindLast(IsHighlighted) is { } answer && IsInReach(answer) && Keys.Take(Key.Enter))
            Interface.Click(answer.Object, new PointerInfo { Position = Host.MiddleOf(answer.Object) });
    }

    static bool IsHighlighted(ButtonColored button) => button is { CanBeUsed: true, CurrentSettings.ButtonColor: EButtonColor.Gold or EButtonColor.Green };

    bool IsInReach(Button button)
    {
        hits.Clear();
        Interface.HitsAt(Host.MiddleOf(button.Object), hits);
        return hits.FirstOrDefault()?.Get<Button>(Find.Parents) == button;
    }
}
