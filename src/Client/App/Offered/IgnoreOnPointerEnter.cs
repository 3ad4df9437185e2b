using Platform;

namespace Game;

/// <summary>Offered to templates: marks an element that does not count when asked whether a pointer is over the interface.</summary>
public sealed class IgnoreOnPointerEnter : Component
{
    public bool Ignore { get; set; } = true;
}

/// <summary>Offered to templates: asks whether a pointer is over the interface.</summary>
public static class IgnoreOnPointEnterInputModule
{
    /// <summary>Whether a pointer is over an element of the interface that counts.</summary>
    public static bool IsPointerOverInterface(int pointer) =>
        Interface.Entered(pointer) is { } entered && entered.Get<IgnoreOnPointerEnter>() is not { Ignore: true };
}
