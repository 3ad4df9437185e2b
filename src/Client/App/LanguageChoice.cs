using Platform;

namespace Game;

/// <summary>The language that the player has chosen. It is kept outside the services, since the first texts show before those start.</summary>
public static class LanguageChoice
{
    const string Key = "Language";

    public static void Restore() => Terms.Language = Preferences.Plain.GetText(Key);

    public static void Choose(string language)
    {
        Terms.Language = language;
        Preferences.Plain.Set(Key, Terms.Language);
        Preferences.Plain.Save();
    }
}
