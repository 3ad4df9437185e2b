namespace ContentBuilder.Graphs;

/// <summary>How a step hurts the hero, and so which warning he is owed.</summary>
enum Attack
{
    None,

    /// <summary>Hurts only a hero who touches the owner, which needs no warning.</summary>
    Touch,

    /// <summary>A blow, shot or beam: the steps before it announce it.</summary>
    Strike,

    /// <summary>Shows the ground that it will hit, and announces itself.</summary>
    Area,
}

/// <summary>A word that sets a member of a step's node: to the value behind it, or by itself when <paramref name="Value"/> is given.</summary>
sealed record Key(string Word, string Member, string? Value)
{
    /// <summary>Reads "word=Member word=Member:Value …".</summary>
    public static Key[] ListOf(string text) =>
    [
        .. from key in text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
           let parts = key.Split('=', ':')
           select new Key(parts[0], parts[1], parts.ElementAtOrDefault(2)),
    ];
}

/// <summary>A step that a graph can be told to do, with what the checks must know of it.</summary>
/// <param name="main">The member that takes the bare value behind the verb.</param>
/// <param name="keys">Its further words, in the form of <see cref="Key.ListOf"/>.</param>
sealed class Verb(string name, Type node, string main = "", string keys = "")
{
    /// <summary>For <see cref="Lasts"/>: the step takes time, but none of its members says how much.</summary>
    public const string AWhile = "a while";

    public string Name => name;
    public Type Node => node;
    public string Main => main;
    public string[] Words { get; } = name.Split(' ');
    public Key[] Keys { get; } = Key.ListOf(keys);

    /// <summary>The switch that tells two verbs of one node apart, such as "take off" and "land".</summary>
    public (string Field, bool Value)? Sets { get; init; }

    /// <summary>The member that says how many ticks the owner stays in the step.</summary>
    public string? Lasts { get; init; }

    /// <summary>Whether the player sees by this step that an attack is coming.</summary>
    public bool Warns { get; init; }

    /// <summary>The clips that the owner's figure plays in the step, parted by blanks, each in the time that the step takes.</summary>
    public string Clips { get; init; } = "";

    public Attack Attack { get; init; }

    /// <summary>The member that says how many ticks an attack is shown before it hurts.</summary>
    public string? Delay { get; init; }

    /// <summary>The members without which the step does nothing, parted by blanks: each must be above 0.</summary>
    public string Needs { get; init; } = "";

    /// <summary>The step fails until its owner has found the hero.</summary>
    public bool NeedsTarget { get; init; }

    /// <summary>The node has a way "Fail" that it never takes.</summary>
    public bool NeverFails { get; init; }

    public bool Fits(GraphNode stored) => stored.Shape.Type == Node && (Sets is not var (field, value) || value.Equals(stored.Field(field)));

    /// <summary>What an author writes to set a member.</summary>
    public string WordFor(string member) => Array.Find(Keys, key => key.Member == member)?.Word ?? Name;

    /// <summary>The verb with all its words; a value is called by the member that it sets.</summary>
    public override string ToString() =>
        string.Join(' ', [$"{Name} {Main}".TrimEnd(), .. Keys.Select(key => key.Value == null ? $"[{key.Word} {key.Member}]" : $"[{key.Word}]")]);
}
