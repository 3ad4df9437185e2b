using ContentBuilder.Reading;

namespace ContentBuilder.Graphs;

/// <summary>Walks along the words of one line.</summary>
sealed class WordReader(SourceLine line)
{
    int next;

    public SourceLine Line => line;
    public Place Place => line.Place;
    public bool AtEnd => next == line.Words.Length;
    public string? Peek => AtEnd ? null : line.Words[next];

    public string Take(string wanted) => AtEnd ? throw line.Wrong($"the line ends where {wanted} is expected") : line.Words[next++];

    /// <summary>Takes the given words if exactly they come next.</summary>
    public bool Takes(params ReadOnlySpan<string> words)
    {
        if (next + words.Length > line.Words.Length) return false;
        for (var i = 0; i < words.Length; i++)
            if (line.Words[next + i] != words[i])
                return false;
        next += words.Length;
        return true;
    }
}
