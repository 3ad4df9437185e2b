using System.Globalization;

namespace ContentBuilder.Reading;

/// <summary>Turns a word into a value: "8%" is 0.08, "melee+ground" two flags, "8m" eight minutes.</summary>
public static class Values
{
    static readonly Dictionary<char, TimeSpan> units = new()
    {
        ['s'] = TimeSpan.FromSeconds(1), ['m'] = TimeSpan.FromMinutes(1), ['h'] = TimeSpan.FromHours(1), ['d'] = TimeSpan.FromDays(1),
    };

    public static object Read(Type type, string word, Place place)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return word;
        if (type == typeof(int))
            return Whole(word, place);
        if (type == typeof(float))
            return (float)Number(word, place);
        if (type == typeof(double))
            return Number(word, place);
        if (type == typeof(bool))
            return Truth(word, place);
        if (type == typeof(TimeSpan))
            return Duration(word, place);
        if (type == typeof(DateTime))
            return Date(word, place);
        if (type.IsEnum)
            return Member(type, word, place);
        throw new ContentException(place, $"a {type.Name} can't be written as one word; leave it to the builder");
    }

    public static int Whole(string word, Place place) =>
        int.TryParse(word.Replace("_", ""), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value)
            ? value
            : throw new ContentException(place, $"\"{word}\" is no whole number; write digits, like 12");

    public static double Number(string word, Place place)
    {
        var share = word.EndsWith('%');
        if (!double.TryParse(share ? word[..^1] : word, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) || !double.IsFinite(value))
            throw new ContentException(place, $"\"{word}\" is no number; write it like 12, 0.5 or 8%");
        return share ? value / 100 : value;
    }

    public static bool Truth(string word, Place place) => word.ToLowerInvariant() switch
    {
        "yes" or "true" => true,
        "no" or "false" => false,
        _ => throw new ContentException(place, $"\"{word}\" is neither yes nor no; write one of the two"),
    };

    /// <summary>"30s", "8m", "4h", "2d", several joined as "1d12h", or "03:00" as a time of day.</summary>
    public static TimeSpan Duration(string word, Place place)
    {
        if (word == "0")
            return TimeSpan.Zero;
        if (word.Contains(':') && TimeSpan.TryParse(word, CultureInfo.InvariantCulture, out var time))
            return time;

        var total = TimeSpan.Zero;
        var digits = "";
        foreach (var letter in word)
        {
            if (char.IsDigit(letter))
            {
                digits += letter;
                continue;
            }
            if (!ushort.TryParse(digits, out var count) || !units.TryGetValue(letter, out var unit))
                throw new ContentException(place, $"\"{word}\" is no duration; write 30s, 8m, 4h or 2d");
            total += count * unit;
            digits = "";
        }
        return digits == "" ? total : throw new ContentException(place, $"\"{word}\" lacks its unit; write {word}s, {word}m, {word}h or {word}d");
    }

    /// <summary>The start of a day in UTC.</summary>
    static DateTime Date(string word, Place place) =>
        DateOnly.TryParseExact(word, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)
            ? day.ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc)
            : throw new ContentException(place, $"\"{word}\" is no date; write it like 2027-03-01");

    public static T Member<T>(string word, Place place) where T : struct, Enum => (T)Member(typeof(T), word, place);

    /// <summary>A member of an enumeration by its name in any letter case; flags are joined by "+".</summary>
    public static object Member(Type type, string word, Place place)
    {
        long value = 0;
        foreach (var name in word.Split('+'))
        {
            var found = Enum.GetNames(type).FirstOrDefault(known => known.Equals(name, StringComparison.OrdinalIgnoreCase))
                ?? throw new ContentException(place, $"no {type.Name} \"{name}\"; {Names.Suggestion(name, Enum.GetNames(type))}");
            var member = Convert.ToInt64(Enum.Parse(type, found), CultureInfo.InvariantCulture);
            if (word.Contains('+') && !type.IsDefined(typeof(FlagsAttribute), false))
                throw new ContentException(place, $"{type.Name} takes one name; take the others out");
            value |= member;
        }
        return Enum.ToObject(type, value);
    }

    public static string Text(double value) => value.ToString("0.#######", CultureInfo.InvariantCulture);
}
