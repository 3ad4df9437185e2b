using Platform;

namespace PellucorSDK;

public sealed record LocalizationEntry(string key, string value);

/// <summary>The overlay's texts in one language.</summary>
public sealed record LocalizationAsset(List<LocalizationEntry> entries);

/// <summary>The overlay's own texts. One that a language lacks shows as its key between two "#", never in another language.</summary>
public sealed class LocalizationManager
{
    public const string FALLBACK_LANGUAGE = "en";

    /// <summary>The category of the overlay's texts among those of the game.</summary>
    const string Category = "Overlay/";

    static LocalizationManager? instance;

    Dictionary<string, string> textTable = [];

    LocalizationManager() => UpdateLanguage(FALLBACK_LANGUAGE);

    public static LocalizationManager Instance => instance ??= new();

    public static LocalizationAsset? GetLocalizationAsset(string languageCode) => Resources.BuiltIn.Load<LocalizationAsset>(AssetName(languageCode));

    /// <summary>False, and nothing changes, when there is no such language.</summary>
    public bool UpdateLanguage(string languageCode)
    {
        if (GetLocalizationAsset(languageCode) is not { } asset)
            return false;

        textTable = asset.entries.ToDictionary(entry => entry.key, entry => entry.value);
        return true;
    }

    public bool HasKey(string key) => textTable.ContainsKey(key);
    public string GetText(string key) => textTable.GetValueOrDefault(key) ?? $"#{key}#";

    /// <summary>Makes an asset of each language's column.</summary>
    internal static void Install()
    {
        instance = null;
        var (languages, terms) = TermReader.Standard;
        var own = terms.Where(term => term.Key.StartsWith(Category, StringComparison.Ordinal)).ToList();
        foreach (var (column, language) in languages.Index())
        {
            var entries =
                from term in own
                let text = term.Value.ElementAtOrDefault(column)
                where !string.IsNullOrEmpty(text)
                select new LocalizationEntry(term.Key[Category.Length..], text);
            Resources.BuiltIn.Put(AssetName(language.Code.Replace('-', '_')), new LocalizationAsset([.. entries]));
        }
    }

    static string AssetName(string languageCode) => $"Localization/localization_asset_{languageCode.ToLowerInvariant()}";
}
