namespace Platform;

/// <summary>A text that the player writes in a window of its own; ask it every frame how far that is.</summary>
public sealed class TextEntry
{
    readonly UiRect window;
    readonly TextField entry;
    readonly string before;

    internal TextEntry(string text, int limit, bool manyLines)
    {
        before = text;
        window = SystemWindow.Open("");
        entry = window.AddField("", manyLines).Wants(height: manyLines ? 360 : 100);
        (entry.Limit, entry.Text) = (limit, text);
        window.AddButton("green", "OK").Wants(height: 110).Clicked.Wire(() => End(cancelled: false));
        window.AddButton("gray", "Cancel").Wants(height: 110).Clicked.Wire(() => End(cancelled: true));
        entry.Focused = true;
    }

    /// <summary>What stands there now; after a cancel, what stood there before.</summary>
    public string Text { get => Cancelled ? before : entry.Text; set => entry.Text = value; }

    public bool Visible => !Done && !Cancelled;
    public bool Done { get; private set; }
    public bool Cancelled { get; private set; }

    void End(bool cancelled)
    {
        (Done, Cancelled) = (!cancelled, cancelled);
        SystemWindow.Close(window);
    }
}
