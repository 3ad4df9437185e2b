using Platform;

namespace Game;

/// <summary>
/// The texts that code shows, in the player's language. The build adds a property for each text in <c>content/texts</c>; every
/// read looks the text up anew.
/// </summary>
public static partial class ScriptLocalization
{
    /// <summary>A text by its key, with or without the category; an unknown one is empty.</summary>
    public static string Get(string term) => Terms.Get(term);
}
