namespace Platform;

/// <summary>What was typed and which keys went down (again, while held), in order, for the text field that has the focus.</summary>
static class TypedText
{
    public readonly record struct Stroke(string Text, Key Key);

    static readonly List<Stroke> waiting = [];

    public static void Report(string text) => waiting.Add(new Stroke(text, Key.None));
    public static void Report(Key key) => waiting.Add(new Stroke("", key));

    /// <summary>Hands everything over; without a field it is lost.</summary>
    public static void Run(TextField? field)
    {
        if (waiting.Count == 0)
            return;
        foreach (var stroke in waiting)
            Give(stroke, field);
        waiting.Clear();
    }

    static void Give(Stroke stroke, TextField? field)
    {
        if (field.Live() is { Focused: true } writing)
            Guard.Run(() => writing.Take(stroke), writing);
    }

    public static void Reset() => waiting.Clear();
}
