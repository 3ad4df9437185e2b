using System.Numerics;
using Platform;

namespace Game.UI.Map;

/// <summary>Marks the selected mission: the hero hops on its stone, with crossed swords beside her.</summary>
public sealed class MapSwords : Component
{
    /// <param name="besideIt">A door has no top to stand on.</param>
    public static MapSwords Add(UiRect point, bool besideIt)
    {
        var marker = point.AddPart("Swords").Anchor(Alignment.Centre, besideIt ? -84 : 0, besideIt ? 50 : -22, 0, 0);
        marker.AddPicture("hero/archer").Anchor(Alignment.Bottom, 0, 0, 124, 161).Rect.Floats(0, 5, 1.05f);
        marker.AddPicture("menu/play").Anchor(Alignment.Bottom, -66, -104, 62, 62).Rect.Floats(0, 7, 1.6f);
        marker.LocalScale = Vector3.Zero;
        Motions.Scale(marker, 1, 0.35f).Ease(Ease.OutBack).On(MotionClock.Real);
        return marker.Object.Add<MapSwords>();
    }

    public void DestroySwords()
    {
        Motions.KillAll(Transform);
        Motions.Scale(Transform, 0, 0.2f).On(MotionClock.Real).Completed(() => Scene.Destroy(Object));
    }
}
