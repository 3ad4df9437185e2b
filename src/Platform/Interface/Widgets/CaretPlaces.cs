namespace Platform;

/// <summary>Where a caret can stand in a text that is shown: before a character, or behind the last one.</summary>
readonly record struct CaretPlaces(TextLayout Layout, string Text)
{
    public int Lines => Layout.Lines.Length;

    public int StartOf(int line) => Layout.Lines[line].First;

    /// <summary>Behind the last letter of a line; the next index stands on the next line.</summary>
    public int EndOf(int line) => line + 1 < Lines ? Math.Max(StartOf(line), StartOf(line + 1) - 1) : Text.Length;

    public int LineOf(int caret) => Math.Max(0, Array.FindLastIndex(Layout.Lines, line => line.First <= caret));

    /// <summary>The distance from the left edge.</summary>
    public float PlaceOf(int caret)
    {
        var line = LineOf(caret);
        if (caret < Text.Length && Text[caret] != '\n')
            return Layout.Characters[caret].X;
        return caret > StartOf(line) ? Layout.Characters[caret - 1].X + Layout.Characters[caret - 1].Width : Layout.Lines[line].Left;
    }

    /// <summary>The caret nearest to a point that counts from the upper left corner, down.</summary>
    public int Nearest(float x, float down) => NearestOn(LineAt(down), x);

    public int NearestOn(int line, float x) => FirstNotBefore(line, x, share: 0.5f);

    /// <summary>The character under such a point.</summary>
    public int CharacterAt(float x, float down) => FirstNotBefore(LineAt(down), x, share: 1);

    int LineAt(float down) => Math.Max(0, Array.FindLastIndex(Layout.Lines, line => line.Top <= down));

    /// <param name="share">How much of a character must lie before the point, for the character to count as before it.</param>
    int FirstNotBefore(int line, float x, float share)
    {
        var at = StartOf(line);
        while (at < EndOf(line) && Layout.Characters[at].X + Layout.Characters[at].Width * share < x)
            at++;
        return at;
    }

    /// <summary>What lies between two carets, line by line; as wide as a caret where they are the same.</summary>
    public List<Rect> Areas(int from, int to, float caretWidth)
    {
        var areas = new List<Rect>();
        for (var i = LineOf(from); i <= LineOf(to); i++)
        {
            var (start, end) = (PlaceOf(Math.Max(from, StartOf(i))), PlaceOf(Math.Min(to, EndOf(i))));
            areas.Add(new Rect(Math.Min(start, end), Layout.Lines[i].Top, Math.Max(caretWidth, Math.Abs(end - start)), Layout.Lines[i].Height));
        }
        return areas;
    }
}
