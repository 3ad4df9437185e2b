using Platform;

namespace Game.UI;

/// <summary>What lies over what in the window, from back to front.</summary>
public static class CanvasLayers
{
    public const string Interface = nameof(Interface), Loading = nameof(Loading), Comic = nameof(Comic), Service = nameof(Service), Overlay = nameof(Overlay),
        Curtain = nameof(Curtain);

    public static void Define()
    {
        Scene.SortingLayers.Clear();
        Scene.SortingLayers.AddRange(["Default", Interface, Loading, Comic, Service, Overlay, Curtain]);
    }
}
