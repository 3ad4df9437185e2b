using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>Keeps elements of the interface over points of the battle.</summary>
public static class ScreenProjection
{
    /// <summary>Puts the element where the point shows, shifted by an offset in the interface. False when it was there already.</summary>
    public static bool PlaceOver(this Transform element, Vector3 point, Camera worldCamera, Camera uiCamera, Vector3 offset = default)
    {
        var onCanvas = uiCamera.FromScreen(worldCamera.ToScreen(point)) + offset;
        var local = (element.Parent?.ToLocal(onCanvas) ?? onCanvas) with { Z = 0 };
        if (local == element.LocalPosition)
            return false;

        element.LocalPosition = local;
        return true;
    }
}
