using Game.UI.Base.Components;
using Platform;

namespace Game.UI.Views.Overlay;

/// <summary>Covers the interface until the server answers again.</summary>
public sealed class CheckServerConnection : UIView
{
    protected override void Build(UiRect root) => root.AddWaiting();
}
