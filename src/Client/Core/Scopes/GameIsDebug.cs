namespace Game.Core;

/// <summary>Whether the debug facilities are on. It starts as false whatever default it is given.</summary>
public sealed class GameIsDebug : ValueSubscriber<bool>
{
    public GameIsDebug(Lifetime lifetime, bool defaultValue) : base(lifetime, defaultValue) => Current = false;
}
