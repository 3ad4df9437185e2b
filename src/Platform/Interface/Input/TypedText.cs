namespace Platform;

/// <summary>What was typed and which keys went down (again, while held), in order, for the text field that has the focus.</summary>
static class TypedText
{
    /// <summary>A text or a key, with the keys that were held at that moment: they may be up again before the frame comes.</summary>
    public readonly record struct Stroke(string Text, Key Key, bool WithShift = false, bool WithControl = false);

    static readonly List<Stroke> waiting = [];

    public static void Report(string text) => waiting.Add(new Stroke(text, Key.None));
    public static void Report(Key key) => waiting.Add(new Stroke("", key, Keys.Held(Key.Shift), Keys.Held(Key.Control)));

    /// <summary>Hands everything over; without a field it is lost.</summary>
    public static void Run()
    {
        for (var i = 0; i < waiting.Count; i++)
            if (Interface.Listens && TextField.Current.Live() is { } field)
                Guard.Run(field.Take, waiting[i]);
        waiting.Clear();
    }

    public static void Reset() => waiting.Clear();
}
