namespace Platform;

/// <summary>A question of the system, above everything that the game shows.</summary>
/// <param name="Dismissed">The player closed it without choosing.</param>
public sealed record Dialog(string Title, string Text, Action? Dismissed, (string Text, Action? Chosen)[] Buttons)
{
    /// <summary>A sprite that tells who asks.</summary>
    public string? Emblem { get; init; }

    /// <summary>The first answer is highlighted, and Enter gives it. Set it to false where that answer costs money.</summary>
    public bool HighlightsFirst { get; init; } = true;
}

/// <summary>Shows the system's own questions, one after another. Answers come in a later frame. Works while the interface is switched off.</summary>
public static class Dialogs
{
    const float EmblemSize = 176;

    static readonly List<Dialog> waiting = [];
    static SystemWindow? window;

    /// <summary>The dialog that is open now.</summary>
    public static Dialog? Current { get; private set; }

    /// <summary>Without buttons there is one that only closes the dialog.</summary>
    public static Dialog Show(string title, string text, Action? dismissed = null, params (string Text, Action? Chosen)[] buttons) =>
        Show(new(title, text, dismissed, buttons.Length > 0 ? buttons : [("OK", dismissed)]));

    public static Dialog Show(Dialog dialog)
    {
        waiting.Add(dialog);
        ShowNext();
        return dialog;
    }

    /// <summary>Takes a question back, also while it waits behind another one. Nobody is told.</summary>
    public static void Withdraw(Dialog dialog)
    {
        if (ReferenceEquals(dialog, Current))
            Close(null);
        else
            waiting.Remove(dialog);
    }

    /// <summary>Closes the current dialog without an answer.</summary>
    public static void Dismiss()
    {
        if (Current != null)
            Close(Current.Dismissed);
    }

    internal static void Reset()
    {
        waiting.Clear();
        Current = null;
        window = null;
    }

    static void ShowNext()
    {
        if (Current != null || waiting.Count == 0)
            return;

        var next = Current = waiting[0];
        waiting.RemoveAt(0);
        window = new SystemWindow(next.Title, back: Dismiss);
        if (next.Emblem != null)
            window.Column.AddPicture(next.Emblem).PreferredSize(height: EmblemSize).KeepsAspect = true;
        window.Column.AddText(next.Text, Theme.Note, wraps: true).Literal = true;
        foreach (var (text, chosen) in next.Buttons)
            if (next.HighlightsFirst && text == next.Buttons[0].Text)
                window.AddHighlightedButton(text, () => Close(chosen));
            else
                window.AddButton(text == "Cancel" ? "gray" : "blue", text, () => Close(chosen));
    }

    static void Close(Action? answer)
    {
        window!.Close();
        Current = null;
        window = null;
        if (answer != null)
            FrameLoop.Post(answer);
        ShowNext();
    }
}
