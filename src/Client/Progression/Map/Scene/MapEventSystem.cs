using System.Numerics;
using Platform;

namespace Game.UI.Map;

/// <summary>Something on the map that can be tapped.</summary>
public interface IMapClickHandler
{
    void OnClick();
}

/// <summary>Hands the taps that the camera reports to what lies under them. Nothing on the map is a button, so a drag may begin anywhere.</summary>
public sealed class MapEventSystem(MapCamera touchCamera) : Component
{
    protected override void OnStart() => touchCamera.Tapped += tap => HandlerAt(tap.Position)?.OnClick();

    IMapClickHandler? HandlerAt(Vector2 pixel)
    {
        List<IMapClickHandler> handlers = [];
        Object.GetAll(handlers, Find.Children);
        return handlers.FindLast(handler => ((Component)handler).Transform is UiRect rect && rect.FromScreen(pixel).Length() <= rect.Size.X / 2);
    }
}
