namespace Game;

/// <summary>The hash of the battle data that the game runs with, as text.</summary>
public sealed class BundleHash
{
    public string? Hash;
}
