using System.Numerics;
using Platform;

namespace Game.Tutorials;

/// <summary>A member's name is that of its clip.</summary>
public enum HandAnimationType
{
    Swipe_down = 0, Swipe_down_hold = 1, Swipe_l = 2, Swipe_l_hold = 3, Swipe_r = 4, Swipe_r_hold = 5, Swipe_up = 6, Swipe_up_hold = 7,
    Tap = 8, hold_idle = 9, hold_idle_end = 10, hold_idle_start = 11,
}

/// <summary>The motions of the hand, as key poses of its fingertip.</summary>
static class HandClips
{
    public const string TapEvent = "tap", SwipeStartEvent = "swipe_start", SwipeEndEvent = "swipe_end";

    const float SwipeLength = 190, PressedScale = 0.88f;

    /// <summary>How far a lifted finger is from the point that it would touch.</summary>
    static readonly Vector2 lift = new(18, -30);

    /// <param name="Pressure">0 is lifted, 1 touches.</param>
    /// <param name="Event">The event that the clip fires when it reaches the pose.</param>
    readonly record struct Key(float Time, Vector2 At, float Pressure, float Alpha = 1, string? Event = null);

    public static List<Clip> All() => [.. Enum.GetValues<HandAnimationType>().Select(type => Make($"{type}", KeysOf(type)))];

    static Key[] KeysOf(HandAnimationType type) => type switch
    {
        HandAnimationType.Swipe_down => Swipe(-Vector2.UnitY),
        HandAnimationType.Swipe_down_hold => SwipeAndHold(-Vector2.UnitY),
        HandAnimationType.Swipe_l => Swipe(-Vector2.UnitX),
        HandAnimationType.Swipe_l_hold => SwipeAndHold(-Vector2.UnitX),
        HandAnimationType.Swipe_r => Swipe(Vector2.UnitX),
        HandAnimationType.Swipe_r_hold => SwipeAndHold(Vector2.UnitX),
        HandAnimationType.Swipe_up => Swipe(Vector2.UnitY),
        HandAnimationType.Swipe_up_hold => SwipeAndHold(Vector2.UnitY),
        HandAnimationType.Tap =>
            [new(0, default, 0), new(0.3f, default, 1, Event: TapEvent), new(0.45f, default, 1), new(0.85f, default, 0), new(1, default, 0)],
        HandAnimationType.hold_idle => [new(0, default, 1), new(0.6f, default, 0.9f), new(1.2f, default, 1)],
        HandAnimationType.hold_idle_end => [new(0, default, 1), new(0.4f, default, 0, Alpha: 0)],
        _ => [new(0, default, 0, Alpha: 0), new(0.35f, default, 1, Event: TapEvent), new(0.4f, default, 1)],
    };

    static Key[] Drag(Vector2 way) =>
        [new(0, default, 0, Alpha: 0), new(0.25f, default, 0), new(0.5f, default, 1, Event: SwipeStartEvent), new(1.3f, way * SwipeLength, 1)];

    static Key[] Swipe(Vector2 way) => [.. Drag(way), new(1.5f, way * SwipeLength, 1, Event: SwipeEndEvent), new(1.9f, way * SwipeLength, 0, Alpha: 0)];

    static Key[] SwipeAndHold(Vector2 way) => [.. Drag(way), new(2.4f, way * SwipeLength, 1)];

    static Clip Make(string name, Key[] keys)
    {
        var clip = Clip.Make(name, keys[^1].Time, (hand, time) => Pose(hand, keys, time));
        clip.Events.AddRange(keys.Where(key => key.Event != null).Select(key => new ClipEvent(key.Time, key.Event!)));
        return clip;
    }

    static void Pose(SceneObject hand, Key[] keys, float time)
    {
        var next = Math.Clamp(Array.FindLastIndex(keys, key => key.Time <= time) + 1, 1, keys.Length - 1);
        var (from, to) = (keys[next - 1], keys[next]);
        var share = Ease.InOutSine.At(Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1));
        var pressure = float.Lerp(from.Pressure, to.Pressure, share);
        ((UiRect)hand.Transform).Anchored = Vector2.Lerp(from.At, to.At, share) + lift * (1 - pressure);
        hand.Transform.LocalScale = new Vector3(new Vector2(float.Lerp(1, PressedScale, pressure)), 1);
        hand.Get<CanvasGroup>()!.Alpha = float.Lerp(from.Alpha, to.Alpha, share);
    }
}
