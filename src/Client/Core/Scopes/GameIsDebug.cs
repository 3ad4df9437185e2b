namespace Game.Core;

/// <summary>Whether the debug facilities are on. It always starts as false: the given default is ignored.</summary>
public sealed class GameIsDebug : ValueSubscriber<bool>
{
    public GameIsDebug(Lifetime lifetime, bool defaultValue) : base(lifetime, defaultValue) => Current = false;
}
