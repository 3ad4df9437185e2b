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
            if (words.Count == 0)
                throw line.Wrong("a comma with no setting beside it; take it out");
            yield return new Setting(words[0], [.. words.Skip(1)], line.Place);
            words.Clear();
        }
    }

    /// <summary>The settings of a block: the rest of its first line and the lines below, except those that begin with one of the given words.</summary>
    public static List<Setting> Of(SourceLine head, int skip, params string[] except)
    {
        var settings = head.Words.Length > skip ? In(head, skip).ToList() : [];
        foreach (var line in head.Below.Where(line => !except.Contains(line.Words[0])))
        {
            line.ExpectNothingBelow();
            settings.AddRange(In(line));
        }

        var seen = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var setting in settings.Where(setting => !seen.Add(setting.Name)))
            throw setting.Wrong($"{setting.Name} is there twice; take one out");
        return settings;
    }

    public string Word => Exactly(1)[0];
    public int Whole => Values.Whole(Word, Place);
    public double Number => Values.Number(Word, Place);

    /// <summary>Its words, of which there is at least one.</summary>
    public string[] Several => Words.Length > 0 ? Words : throw Wrong($"{Name} has no value; write one or more behind it");

    public double[] Numbers() => Numbers(Several.Length);

    public double[] Numbers(int count)
    {
        var place = Place;
        return [.. Exactly(count).Select(word => Values.Number(word, place))];
    }

    public string[] Exactly(int count) => Words.Length == count
        ? Words
        : throw Wrong($"{Name} has {Words.Length} values and takes {count}; {(Words.Length < count ? "add what is missing" : "is a comma missing?")}");

    public ContentException Wrong(string message) => new(Place, message);
}
