namespace Platform;

/// <summary>A language that the game is translated into, and the name of the country whose flag stands for it.</summary>
public sealed record TermLanguage(string Name, string Code, string Country = "", bool Enabled = true);

/// <summary>The game's texts in the language that the player chose. After a change of the language, the next call gives the new text.</summary>
public static class Terms
{
    static List<TermLanguage> languages = [];
    static Dictionary<string, string?[]> byKey = [], byName = [];
    static int current;

    /// <summary>The key of every text, by the very object and not by its letters: a player's name that reads like a text is none.</summary>
    static Dictionary<string, string> keysOfTexts = [];

    public static event Action? Changed;

    /// <summary>Names of the languages that can be chosen.</summary>
    public static List<string> Languages { get; private set; } = [];

    /// <summary>The current language; a name that is unknown or can't be chosen changes nothing.</summary>
    public static string Language
    {
        get => current < languages.Count ? languages[current].Name : "";
        set
        {
            var at = languages.FindIndex(l => l.Name == value && l.Enabled);
            if (at < 0 || at == current)
                return;

            current = at;
            TellScene();
            Guard.Raise(Changed);
        }
    }

    /// <summary>The current language's short name, such as "en".</summary>
    public static string Code => current < languages.Count ? languages[current].Code : "";

    public static bool Has(string language) => Languages.Contains(language);

    /// <summary>The name of the country whose flag stands for the language.</summary>
    public static string CountryOf(string language) => languages.Find(l => l.Name == language)?.Country ?? "";

    /// <summary>
    /// The text of a term by its full key ("Client/Armor") or by its bare name in any category. Without a text in this language, the first
    /// language that has one serves; a missing term gives "".
    /// </summary>
    public static string Get(string key)
    {
        if (!byKey.TryGetValue(key, out var texts) && !byName.TryGetValue(NameOf(key), out texts))
            return "";
        if (current < texts.Length && !string.IsNullOrEmpty(texts[current]))
            return texts[current]!;

        return Array.Find(texts, text => !string.IsNullOrEmpty(text)) ?? "";
    }

    /// <summary>Whether this is the full key of a term.</summary>
    internal static bool IsKey(string key) => byKey.ContainsKey(key);

    /// <summary>Replaces all terms; each has its texts in the order of the languages. The first language that can be chosen is the current one.</summary>
    public static void Fill(List<TermLanguage> all, Dictionary<string, string?[]> terms)
    {
        languages = all;
        Languages = [.. all.Where(l => l.Enabled).Select(l => l.Name)];
        current = Math.Max(0, all.FindIndex(l => l.Enabled));
        byKey = terms;
        byName = [];
        foreach (var (key, texts) in terms)
            byName.TryAdd(NameOf(key), texts);
        keysOfTexts = new(ReferenceEqualityComparer.Instance);
        foreach (var (key, texts) in terms)
            foreach (var text in texts.Where(text => !string.IsNullOrEmpty(text)))
                keysOfTexts.TryAdd(text!, key);
        Guard.Raise(Changed);
    }

    /// <summary>The key for which <see cref="Get"/> gave this text; none for any other, such as one with a number put in.</summary>
    internal static string? KeyOf(string text) => keysOfTexts.GetValueOrDefault(text);

    internal static void Reset(string? deviceLanguage)
    {
        Changed = null;
        Fill(TermReader.Standard.Languages, TermReader.ReadWithNumbers(Folders.Streaming));
        current = Math.Max(current, languages.FindIndex(language => language.Enabled && language.Code == deviceLanguage));
    }

    static void TellScene()
    {
        List<ILocalised> listeners = [];
        foreach (var root in Scene.Roots.ToArray())
        {
            root.GetAll(listeners, Find.Children | Find.Inactive);
            foreach (var listener in listeners)
                Guard.Run(listener.OnLanguageChanged);
        }
    }

    static string NameOf(string key) => key[(key.LastIndexOf('/') + 1)..];
}
