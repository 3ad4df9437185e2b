namespace Platform;

/// <summary>Is told when the player has chosen another language, also while its object is inactive.</summary>
public interface ILocalised
{
    void OnLanguageChanged();
}
