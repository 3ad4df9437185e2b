namespace ContentBuilder.Reading;

/// <summary>One "Member value value" of a line; several stand in a line with commas between them.</summary>
readonly record struct Setting(string Name, string[] Words, Place Place)
{
    public static IEnumerable<Setting> In(SourceLine line, int skip = 0)
    {
        var words = new List<string>();
        foreach (var word in line.Words.Skip(skip).Append(","))
        {
            if (word != ",")
            {
                words.Add(word);
                continue;
            }
            if (words.Count == 0) throw line.Wrong("a comma with nothing before it");
            yield return new Setting(words[0], [.. words.Skip(1)], line.Place);
            words.Clear();
        }
    }

    /// <summary>The settings of a block: the rest of its first line and all lines below.</summary>
    public static IEnumerable<Setting> Of(SourceLine head, int skip) =>
        (head.Words.Length > skip ? In(head, skip) : []).Concat(head.Below.SelectMany(line => In(line)));

    public string Word => Words.Length == 1 ? Words[0] : throw new ContentException(Place, $"{Name} takes one value, not {Words.Length}");
    public int Whole => Values.Whole(Word, Place);
    public double Number => Values.Number(Word, Place);
}
