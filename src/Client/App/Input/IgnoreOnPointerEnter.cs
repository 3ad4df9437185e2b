using Platform;

namespace Game;

/// <summary>Marks an element that does not count when asked whether a pointer is over the interface.</summary>
public sealed class IgnoreOnPointerEnter : Component
{
    public bool Ignore { get; set; } = true;
}

public static class IgnoreOnPointEnterInputModule
{
    /// <summary>Whether a pointer is over an element of the interface that counts.</summary>
    public static bool IsPointerOverInterface(int pointer) =>
        Interface.Entered(pointer) is { } entered && entered.Get<IgnoreOnPointerEnter>() is not { Ignore: true };
}
