using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views.Overlay;

/// <summary>Covers the interface until the server answers again.</summary>
public sealed class CheckServerConnection : UIView
{
    public static SceneObject Build()
    {
        var root = UiTemplate.View("CheckServerConnection");
        root.AddShade(0.45f);
        root.AddSpinner(190);
        root.Object.Add<CheckServerConnection>();
        return root.Object;
    }
}
