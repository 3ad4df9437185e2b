namespace Platform;

/// <summary>A question of the system, above everything that the game shows.</summary>
/// <param name="Dismissed">The player closed it without choosing.</param>
public sealed record Dialog(string Title, string Text, Action? Dismissed, (string Text, Action? Chosen)[] Buttons);

/// <summary>Shows the system's own questions, one after another. Answers come in a later frame. Works while the interface is switched off.</summary>
public static class Dialogs
{
    static readonly Queue<Dialog> waiting = [];
    static SystemWindow? window;

    /// <summary>What is asked now.</summary>
    public static Dialog? Current { get; private set; }

    /// <summary>Without buttons there is one that only closes the dialog.</summary>
    public static void Show(string title, string text, Action? dismissed = null, params (string Text, Action? Chosen)[] buttons)
    {
        waiting.Enqueue(new Dialog(title, text, dismissed, buttons.Length > 0 ? buttons : [("OK", dismissed)]));
        ShowNext();
    }

    /// <summary>Closes the current dialog without an answer.</summary>
    public static void Dismiss()
    {
        if (Current != null) Close(Current.Dismissed);
    }

    internal static void Reset()
    {
        waiting.Clear();
        (Current, window) = (null, null);
    }

    static void ShowNext()
    {
        if (Current != null || !waiting.TryDequeue(out var next)) return;

        Current = next;
        window = new SystemWindow(next.Title, back: Dismiss);
        window.Column.AddText(next.Text, Theme.Note, wraps: true).Literal = true;
        foreach (var (text, chosen) in next.Buttons) window.AddButton("blue", text, () => Close(chosen));
    }

    static void Close(Action? answer)
    {
        window!.Close();
        (Current, window) = (null, null);
        if (answer != null) FrameLoop.Post(answer);
        ShowNext();
    }
}
