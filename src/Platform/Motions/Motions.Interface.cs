using System.Numerics;

namespace Platform;

public static partial class Motions
{
    /// <summary>Moves a rectangle relative to its anchors.</summary>
    public static Motion MoveAnchored(UiRect target, Vector2 end, float seconds) =>
        To(target, end, seconds, () => target.Anchored, value => target.Anchored = value);

    public static Motion Fade(Graphic target, float end, float seconds) =>
        To(target, end, seconds, () => target.Colour.A, value => target.Colour = target.Colour with { A = value });

    public static Motion Fade(CanvasGroup target, float end, float seconds) =>
        To(target, end, seconds, () => target.Alpha, value => target.Alpha = value);

    public static Motion Fill(Image target, float end, float seconds) =>
        To(target, end, seconds, () => target.Fill, value => target.Fill = value);

    public static Motion Slide(Slider target, float end, float seconds) =>
        To(target, end, seconds, () => target.Value, value => target.Value = value);

    /// <summary>Moves the content of a scroll view to a position from 0 to 1.</summary>
    public static Motion Slide(ScrollView target, Vector2 end, float seconds) =>
        To(target, end, seconds, () => target.Normalised, value => target.Normalised = value);
}
