namespace Platform;

/// <summary>A text that the player writes in a window of its own; ask it every frame how far that is. Enter ends a single line, Escape cancels.</summary>
public sealed class TextEntry
{
    readonly SystemWindow window;
    readonly TextField entry;
    readonly string before;

    internal TextEntry(string text, int limit, bool manyLines)
    {
        before = text;
        window = new SystemWindow("", back: () => End(cancelled: true));
        entry = window.Column.AddField("", manyLines).PreferredSize(height: manyLines ? 360 : 100);
        entry.Limit = limit;
        entry.Text = text;
        window.AddButton("green", "OK", () => End(cancelled: false));
        window.AddButton("gray", "Cancel", () => End(cancelled: true));
        entry.Ended.Wire(_ =>
        {
            if (Keys.WentDown(Key.Enter))
                End(cancelled: false);
        });
        entry.Focused = true;
    }

    /// <summary>What stands there now; after a cancel, what stood there before.</summary>
    public string Text { get => Cancelled ? before : entry.Text; set => entry.Text = value; }

    public bool Visible => !Done && !Cancelled;
    public bool Done { get; private set; }
    public bool Cancelled { get; private set; }

    void End(bool cancelled)
    {
        if (!Visible)
            return;

        Done = !cancelled;
        Cancelled = cancelled;
        window.Close();
    }
}
