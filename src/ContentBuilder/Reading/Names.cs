namespace ContentBuilder.Reading;

/// <summary>The names that authors use instead of numbers: "plumdrop" is an enemy, "arrow" a bullet. Each kind has names of its own.</summary>
public sealed class Names
{
    readonly Dictionary<(string Kind, string Name), (int Id, Place Place)> ids = [];
    readonly Dictionary<(string Kind, int Id), string> names = [];

    public void Add(string kind, string name, int id, Place place)
    {
        if (id < 1)
            throw new ContentException(place, $"the game takes the id {id} for none; count from 1");
        if (ids.TryGetValue((kind, name), out var other))
            throw new ContentException(place, $"{kind} \"{name}\" is there already ({other.Place}); take another name");
        if (names.TryGetValue((kind, id), out var taken))
            throw new ContentException(place, $"id {id} is also \"{taken}\" ({ids[(kind, taken)].Place}); take another number");

        ids[(kind, name)] = (id, place);
        names[(kind, id)] = name;
    }

    public int Find(string kind, string name, Place place)
    {
        if (ids.TryGetValue((kind, name), out var found))
            return found.Id;
        if (int.TryParse(name, out var number) && names.ContainsKey((kind, number)))
            return number;

        throw new ContentException(place, $"no {kind} \"{name}\"; {Suggestion(name, Of(kind))}");
    }

    public IEnumerable<string> Of(string kind) => ids.Keys.Where(key => key.Kind == kind).Select(key => key.Name);

    public bool TryFind(string kind, string name, out int id)
    {
        var known = ids.TryGetValue((kind, name), out var found);
        id = found.Id;
        return known;
    }

    /// <summary>The name behind a number; the number itself when it has none.</summary>
    public string NameOf(string kind, int id) => names.GetValueOrDefault((kind, id), $"{id}");

    /// <summary>"did you mean …?" when a known word is near, else the list of known words.</summary>
    public static string Suggestion(string word, IEnumerable<string> known)
    {
        var list = known.Distinct().ToList();
        if (list.Count == 0)
            return "there is none yet";

        var near = list.Select(name => (Name: name, Distance: Distance(word.ToLowerInvariant(), name.ToLowerInvariant()))).MinBy(pair => pair.Distance);
        return near.Distance <= Math.Max(2, word.Length / 3) ? $"did you mean \"{near.Name}\"?" : $"known are {Some(list.Order(StringComparer.Ordinal))}";
    }

    /// <summary>A list for a message: its beginning, when it is long.</summary>
    public static string Some(IEnumerable<string> words)
    {
        const int MaxListed = 12;
        var list = words.ToList();
        return string.Join(", ", list.Take(MaxListed)) + (list.Count > MaxListed ? $" and {list.Count - MaxListed} more" : "");
    }

    /// <summary>How many letters must change to make one word of the other.</summary>
    public static int Distance(string from, string to)
    {
        var row = Enumerable.Range(0, to.Length + 1).ToArray();
        for (var i = 1; i <= from.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= to.Length; j++)
            {
                var above = row[j];
                row[j] = Math.Min(Math.Min(row[j], row[j - 1]) + 1, diagonal + (from[i - 1] == to[j - 1] ? 0 : 1));
                diagonal = above;
            }
        }
        return row[^1];
    }
}
