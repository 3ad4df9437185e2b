using Platform;

namespace Game.UI.Views;

/// <summary>The time and the beginning of a message, marked in the colour of its type.</summary>
public sealed class ConsoleWindowLogElement : APropertyBindableBehaviour
{
    const int ShownLetters = 110;
    const float Height = 116;

    LoggerController.Message message;
    Action<string> onClick = null!;

    public string Text => $"{message.Text}\n{message.StackTrace}\n";

    public Colour TextColor => Colour.Parse(message.Type switch
    {
        LogType.Warning => "#FFEB04",
        LogType.Error => "#cb4154",
        LogType.Exception => "#FF0000",
        _ => "#FFFFFF",
    });

    string Beginning => (message.Text.Length > ShownLetters ? message.Text[..ShownLetters] + "…" : message.Text).ReplaceLineEndings(" ");

    public void Init(LoggerController.Message shown, Action<string> showWhole)
    {
        message = shown;
        onClick = showWhole;
        MakeBindReadyAndRebindAll();
    }

    protected override void Build(UiRect root)
    {
        root.DefaultSize(900, Height).Object.Add(new Image { Sprite = Sprite.Of("console/row") });
        root.OnTap(() => onClick(Text));
        root.AddPicture("console/stripe").Anchor(Alignment.Left, 12, 0, 14, Height - 28).BindColour(() => TextColor);
        root.AddText(() => $"{message.Date:HH:mm:ss}", Theme.Small, Alignment.Left).Anchor(Alignment.Left, 40, 0, 124, 40);
        var text = root.AddText(() => Beginning, Theme.Note with { Size = 26 }, Alignment.Left).Fill(168, 6, 16, 6);
        text.Options = TextOptions.Wraps | TextOptions.Shrinks;
        text.Literal = true;
    }
}
