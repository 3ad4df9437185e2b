using Game.UI;
using Platform;

namespace Game.Social;

/// <summary>The field in which a line is written. Enter sends and keeps the focus; the back key throws the line away.</summary>
public sealed class GameChatInput : APropertyBindableBehaviour
{
    const int MaxLength = 200;

    TextField field = null!;

    /// <summary>False when the line could not go, and so stays in the field.</summary>
    public required Func<string, bool> Send { get; init; }

    public void SendClick()
    {
        if (field.Text != "" && Send(field.Text))
            field.Text = "";
    }

    /// <summary>For a line that has gone and could not be delivered. One that was begun meanwhile stays.</summary>
    public void TakeBack(string text)
    {
        if (field.Live() != null && field.Text == "")
            field.Text = text;
    }

    protected override void Build(UiRect root)
    {
        field = root.AddTextField(() => ScriptLocalization.Chat_Hint).Named("Message").Fill(right: 134);
        field.Limit = MaxLength;
        field.Ended.Wire(_ => OnEnded());
        root.AddIconButton(EButtonColor.Blue, "glyph/send", SendClick).Named("Send").Anchor(Alignment.Right, 0, 0, 120, 104);
    }

    protected override void OnWake() => MakeBindReady();

    void OnEnded()
    {
        if (Keys.WentDown(Key.Enter))
        {
            SendClick();
            field.Focused = true;
        }
        else if (field.WasCancelled)
        {
            field.Text = "";
        }
    }
}
