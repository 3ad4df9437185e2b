using System.Diagnostics.CodeAnalysis;

namespace ContentBuilder.Reading;

/// <summary>The names that authors use instead of numbers: "plumdrop" is an enemy, "arrow" a bullet. Each kind has names of its own.</summary>
public sealed class Names
{
    readonly Dictionary<(string Kind, string Name), (int Id, Place Place)> ids = [];
    readonly Dictionary<(string Kind, int Id), string> names = [];

    public void Add(string kind, string name, int id, Place place)
    {
        if (ids.TryGetValue((kind, name), out var other))
            throw new ContentException(place, $"{kind} \"{name}\" is there already (line {other.Place.Line} of {other.Place.File})");
        if (names.TryGetValue((kind, id), out var taken))
            throw new ContentException(place, $"id {id} is also \"{taken}\" (line {ids[(kind, taken)].Place.Line} of {ids[(kind, taken)].Place.File})");

        ids[(kind, name)] = (id, place);
        names[(kind, id)] = name;
    }

    public int Find(string kind, string name, Place place)
    {
        if (int.TryParse(name, out var number) && (number == 0 || names.ContainsKey((kind, number)))) return number;
        if (ids.TryGetValue((kind, name), out var found)) return found.Id;

        throw new ContentException(place, $"no {kind} \"{name}\"; {Suggestion(name, ids.Keys.Where(key => key.Kind == kind).Select(key => key.Name))}");
    }

    public bool TryFind(string kind, string name, out int id)
    {
        var known = ids.TryGetValue((kind, name), out var found);
        id = found.Id;
        return known;
    }

    public bool TryName(string kind, int id, [NotNullWhen(true)] out string? name) => names.TryGetValue((kind, id), out name);

    public Place PlaceOf(string kind, string name) => ids[(kind, name)].Place;

    /// <summary>"did you mean …?" when a known word is near, else the list of known words.</summary>
    public static string Suggestion(string word, IEnumerable<string> known)
    {
        var list = known.Distinct().ToList();
        var near = list.Select(name => (Name: name, Distance: Distance(word.ToLowerInvariant(), name.ToLowerInvariant()))).OrderBy(pair => pair.Distance).FirstOrDefault();
        if (near.Name != null && near.Distance <= Math.Max(2, word.Length / 3)) return $"did you mean \"{near.Name}\"?";
        return list.Count == 0 ? "there is none yet" : $"known are {string.Join(", ", list.Order(StringComparer.Ordinal).Take(12))}{(list.Count > 12 ? " …" : "")}";
    }

    /// <summary>How many letters must change to make one word of the other.</summary>
    static int Distance(string from, string to)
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
