namespace ContentBuilder.Reading;

/// <summary>Walks along the words of one line.</summary>
sealed class WordReader(SourceLine line, int skip = 0)
{
    int next = skip;

    public SourceLine Line => line;
    public Place Place => line.Place;
    public bool AtEnd => next == line.Words.Length;
    public string? Peek => AtEnd ? null : line.Words[next];

    public string Take(string wanted) => AtEnd ? throw Wrong($"the line ends too early; add {wanted}") : line.Words[next++];

    public int TakeWhole(string wanted) => Values.Whole(Take(wanted), Place);

    public ContentException Wrong(string message) => line.Wrong(message);

    /// <summary>Takes the given words if exactly they come next.</summary>
    public bool Takes(params ReadOnlySpan<string> words)
    {
        if (next + words.Length > line.Words.Length)
            return false;

        for (var i = 0; i < words.Length; i++)
            if (line.Words[next + i] != words[i])
                return false;
        next += words.Length;
        return true;
    }
}
