using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>An icon that bursts out, hangs for a moment and flies to its counter, in real time.</summary>
public sealed class MoveParticlePathComponent : MonoPoolItem
{
    const float Size = 88, ScatterUnit = 260;
    const float FadeInSeconds = 0.3f, FadeOutDelay = 0.85f, FadeOutSeconds = 0.15f;

    Action<MoveParticlePathComponent>? onFlightEnded;

    public required Image CurrentImage { get; init; }

    /// <summary>Seconds of the scatter, of the flight, and of the rest before the icon is used again.</summary>
    public float StartDelay { get; set; } = 0.35f;
    public float MoveDuration { get; init; } = 0.9f;
    public float DestroyTime { get; init; } = 0.2f;

    public static SceneObject Build(string sprite)
    {
        var root = UiRect.New("FlyingIcon");
        var icon = root.AddPicture(sprite).Anchor(Alignment.Centre, 0, 0, Size, Size);
        icon.KeepsAspect = true;
        return root.Object.Add(new MoveParticlePathComponent { CurrentImage = icon }).Object;
    }

    public void RandomMove(ParticlePathItem item, Vector3[] points, Curve curve, Action<MoveParticlePathComponent> onEnd)
    {
        onFlightEnded = onEnd;
        var scatter = new Vector3(Between(-0.8f, 0.5f), Between(-0.7f, 0.5f), 0) * ScatterUnit;
        if (item.CurrentType == ParticleType.Energy)
            StartDelay = Between(0.3f, 0.8f);

        CurrentImage.Colour = CurrentImage.Colour with { A = 0 };
        Motions.Fade(CurrentImage, 1, FadeInSeconds).On(MotionClock.Real);
        Motions.LocalMove(CurrentImage.Rect, CurrentImage.Rect.LocalPosition + scatter, StartDelay).On(MotionClock.Real).Completed(() =>
        {
            Motions.Fade(CurrentImage, 0, FadeOutSeconds).Delay(FadeOutDelay).On(MotionClock.Real);
            MoveByPath(points, curve);
        });
    }

    /// <summary>Flies from where it is now through all points but the first.</summary>
    public void MoveByPath(Vector3[] points, Curve curve) =>
        Motions.Path(CurrentImage.Rect, points[1..], MoveDuration).Ease(curve).On(MotionClock.Real).Completed(() => onFlightEnded?.Invoke(this));

    public void KillTweens() => Motions.KillAll(CurrentImage.Object);

    static float Between(float low, float high) => float.Lerp(low, high, Random.Shared.NextSingle());
}
