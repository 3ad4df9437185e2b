using Platform;

namespace Game.UI;

/// <summary>The layers of the window, from back to front.</summary>
public static class CanvasLayers
{
    /// <summary>The views of the window manager.</summary>
    public const string Interface = nameof(Interface);

    public const string Loading = nameof(Loading);

    /// <summary>Messages about trouble with the servers. The player must be able to reach them at any time.</summary>
    public const string Service = nameof(Service);

    public const string Curtain = nameof(Curtain);

    public static void Define()
    {
        Scene.SortingLayers.Clear();
        Scene.SortingLayers.AddRange(["Default", Interface, Loading, Service, Curtain]);
    }
}
