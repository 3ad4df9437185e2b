using Platform;

namespace Game.UI;

/// <summary>What lies over what in the window, from back to front.</summary>
public static class CanvasLayers
{
    /// <summary>The views of the window manager.</summary>
    public const string Interface = nameof(Interface);

    public const string Loading = nameof(Loading);

    /// <summary>What tells of trouble with the servers; it must be reached whatever else is open.</summary>
    public const string Service = nameof(Service);

    public const string Curtain = nameof(Curtain);

    public static void Define()
    {
        Scene.SortingLayers.Clear();
        Scene.SortingLayers.AddRange(["Default", Interface, Loading, Service, Curtain]);
    }
}
