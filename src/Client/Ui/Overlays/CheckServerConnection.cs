using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views.Overlay;

/// <summary>Covers the interface until the server answers again.</summary>
public sealed class CheckServerConnection : UIView
{
    public const string Path = "Prefabs/Overlay/CheckServerConnection";

    public static SceneObject Build()
    {
        var root = UiTemplate.View("CheckServerConnection");
        root.AddWaiting();
        root.Object.Add<CheckServerConnection>();
        return root.Object;
    }
}
