namespace ContentBuilder.Reading;

/// <summary>Where something stands in the content: every message names it, so that an editor can jump there.</summary>
public readonly record struct Place(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}

/// <summary>Stops the reading of one block; the reader notes it and goes on with the next block.</summary>
public sealed class ContentException(Place place, string message) : Exception(message)
{
    public Place Place { get; } = place;
}

/// <summary>All that is wrong with the content, collected so that one build shows every mistake at once.</summary>
public sealed class Problems
{
    readonly List<(Place Place, string Message)> found = [];

    public bool Any => found.Count > 0;

    /// <summary>One line each, "file:line: what is wrong; what to do", in the order of the files.</summary>
    public IEnumerable<string> Lines => found
        .Distinct()
        .OrderBy(problem => problem.Place.File, StringComparer.Ordinal)
        .ThenBy(problem => problem.Place.Line)
        .Select(problem => $"{problem.Place}: {problem.Message}");

    public void Add(Place place, string message) => found.Add((place, message));

    /// <summary>Runs one step of the reading; a mistake in it is noted and does not end the rest.</summary>
    public void Try(Action step)
    {
        try
        {
            step();
        }
        catch (ContentException mistake)
        {
            Add(mistake.Place, mistake.Message);
        }
    }
}
