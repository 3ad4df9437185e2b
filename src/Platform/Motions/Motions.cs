using System.Numerics;

namespace Platform;

/// <summary>Makes and runs motions. Each takes its start value when its delay is over and steps first in the next frame.</summary>
public static partial class Motions
{
    static readonly List<Motion> running = [];

    /// <summary>Takes a setter from one number to another.</summary>
    public static Motion Value(float from, float to, float seconds, Action<float> set, PlatformObject? target = null) =>
        Make(target, seconds, _ => share => set(share == 1 ? to : from + (to - from) * share));

    /// <summary>Takes a setter through whole numbers; halves go to the even one.</summary>
    public static Motion Value(int from, int to, float seconds, Action<int> set, PlatformObject? target = null) =>
        Make(target, seconds, _ => share => set(share == 1 ? to : (int)MathF.Round(from + ((float)to - from) * share)));

    public static Motion Move(Transform target, Vector3 end, float seconds) =>
        To(target, end, seconds, () => target.Position, value => target.Position = value);

    public static Motion LocalMove(Transform target, Vector3 end, float seconds) =>
        To(target, end, seconds, () => target.LocalPosition, value => target.LocalPosition = value);

    public static Motion Scale(Transform target, Vector3 end, float seconds) =>
        To(target, end, seconds, () => target.LocalScale, value => target.LocalScale = value);

    public static Motion Scale(Transform target, float end, float seconds) => Scale(target, new Vector3(end), seconds);

    /// <summary>Turns to angles in degrees, the short way round.</summary>
    public static Motion Rotate(Transform target, Vector3 end, float seconds) =>
        Turn(target, end, seconds, () => target.Euler, value => target.Rotation = value);

    public static Motion LocalRotate(Transform target, Vector3 end, float seconds) =>
        Turn(target, end, seconds, () => target.LocalEuler, value => target.LocalRotation = value);

    public static Motion Fade(SpriteRenderer target, float end, float seconds) =>
        To(target, end, seconds, () => target.Colour.A, value => target.Colour = target.Colour with { A = value });

    public static Motion Material(Material target, string name, float end, float seconds) =>
        To(target, end, seconds, () => target.GetFloat(name), value => target.Set(name, value));

    public static Motion Material(Material target, string name, Colour end, float seconds) =>
        To(target, end, seconds, () => target.GetColour(name), value => target.Set(name, value));

    /// <summary>Moves through points in the world on a smooth curve at an even speed.</summary>
    public static Motion Path(Transform target, IReadOnlyList<Vector3> points, float seconds) => Make(target, seconds, motion =>
    {
        var start = target.Position;
        var path = new SmoothPath([start, .. points.Select(point => motion.IsRelative ? start + point : point)]);
        return share => target.Position = path.At(share);
    });

    /// <summary>Moves to a point in the world in hops.</summary>
    public static Motion Jump(Transform target, Vector3 end, float height, int count, float seconds) => Make(target, seconds, motion =>
    {
        var start = target.Position;
        var way = motion.IsRelative ? end : end - start;
        return share =>
        {
            var hop = share * Math.Max(1, count) % 1;
            target.Position = start + way * share + Vector3.UnitY * (height * 4 * hop * (1 - hop));
        };
    }).Ease(Ease.Linear);

    /// <summary>Shakes the rotation and leaves it as it was. A relative shake lets others turn the object meanwhile.</summary>
    /// <param name="strength">Degrees to either side for each axis.</param>
    /// <param name="vibrato">Swings in a second.</param>
    /// <param name="randomness">From 0 for even swings to 180 for wild ones.</param>
    public static Motion Shake(Transform target, float seconds, Vector3 strength, int vibrato = 10, float randomness = 90, bool fadeOut = true) =>
        Make(target, seconds, motion =>
        {
            var swings = new Vector3[Math.Max(2, (int)(vibrato * seconds)) + 1];
            for (var i = 1; i < swings.Length - 1; i++)
            {
                var power = fadeOut ? 1 - (i - 1f) / (swings.Length - 1) : 1;
                var chance = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle());
                swings[i] = strength * power * (i % 2 == 1 ? 1 : -1) * (Vector3.One - chance * (randomness / 180));
            }

            var (start, last) = (target.LocalRotation, Quaternion.Identity);
            return share =>
            {
                var turn = Angles.Turn(Between(swings, share));
                target.LocalRotation = (motion.IsRelative ? target.LocalRotation * Quaternion.Inverse(last) : start) * turn;
                last = turn;
            };
        }).Ease(Ease.Linear);

    /// <summary>Blows the scale up by an amount and lets it swing back.</summary>
    /// <param name="vibrato">Swings in a second.</param>
    /// <param name="elasticity">How far it swings beyond the start, from 0 to 1.</param>
    public static Motion Punch(Transform target, Vector3 amount, float seconds, int vibrato = 10, float elasticity = 1) => Make(target, seconds, _ =>
    {
        var swings = new Vector3[Math.Max(2, (int)(vibrato * seconds)) + 1];
        for (var i = 1; i < swings.Length - 1; i++)
            swings[i] = amount * (1 - (i - 1f) / (swings.Length - 1)) * (i % 2 == 1 ? 1 : -elasticity);
        var start = target.LocalScale;
        return share => target.LocalScale = start + Between(swings, share);
    }).Ease(Ease.Linear);

    public static Sequence Sequence()
    {
        var sequence = new Sequence();
        running.Add(sequence);
        return sequence;
    }

    /// <summary>Ends the motions of a target (of a scene object: also those of its components), or all.</summary>
    public static void KillAll(object? target = null, bool complete = false)
    {
        // Oldest first, so that the end values of the youngest stay; what their callbacks begin is left alone.
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var motion = running[i];
            if (motion.IsPart)
                continue;
            if (target == null || motion.Target == target || motion.Target is Component part && part.Object == target)
                motion.Kill(complete);
        }
    }

    /// <summary>Whether a motion of this target runs or waits.</summary>
    public static bool IsMoved(PlatformObject target)
    {
        foreach (var motion in running)
            if (motion.IsActive && motion.Target == target)
                return true;
        return false;
    }

    internal static void RunFrame()
    {
        Run(MotionClock.Game, Clock.FrameTime);
        Run(MotionClock.Real, Clock.RealFrameTime);
        running.RemoveAll(static motion => !motion.IsActive || motion.IsPart);
    }

    internal static void RunFixed() => Run(MotionClock.Fixed, Clock.FixedStep);

    internal static void Reset() => running.Clear();

    static void Run(MotionClock clock, double seconds)
    {
        var count = running.Count;
        for (var i = 0; i < count && i < running.Count; i++)
        {
            var motion = running[i];
            if (motion.RunsOn == clock && !motion.IsPart && motion.MadeInFrame != Clock.Frame)
                motion.Advance(seconds);
        }
    }

    static Motion Make(object? target, float seconds, Func<Motion, Action<float>> begin)
    {
        var motion = new Motion(target, seconds, begin);
        running.Add(motion);
        return motion;
    }

    static Motion To(object target, float end, float seconds, Func<float> get, Action<float> set) =>
        To(target, new Vector3(end), seconds, () => new Vector3(get()), value => set(value.X));

    static Motion To(object target, Vector2 end, float seconds, Func<Vector2> get, Action<Vector2> set) =>
        To(target, new Vector3(end, 0), seconds, () => new Vector3(get(), 0), value => set(new Vector2(value.X, value.Y)));

    static Motion To(object target, Vector3 end, float seconds, Func<Vector3> get, Action<Vector3> set) => Make(target, seconds, motion =>
    {
        var start = get();
        var goal = motion.IsRelative ? start + end : end;
        return share => set(share == 1 ? goal : start + (goal - start) * share);
    });

    static Motion To(object target, Colour end, float seconds, Func<Colour> get, Action<Colour> set) => Make(target, seconds, _ =>
    {
        var start = get();
        return share => set(share == 1 ? end : Colour.Lerp(start, end, share));
    });

    static Motion Turn(Transform target, Vector3 end, float seconds, Func<Vector3> get, Action<Quaternion> set) => Make(target, seconds, motion =>
    {
        var start = get();
        var way = motion.IsRelative ? end : end - start;
        if (motion.TurnsFully)
            return share => set(Angles.Turn(start + way * share));

        var (from, to) = (Angles.Turn(start), Angles.Turn(start + way));
        return share => set(Quaternion.Slerp(from, to, share));
    });

    /// <summary>A gentle way through evenly spaced stations.</summary>
    static Vector3 Between(Vector3[] stations, float share)
    {
        var at = Math.Clamp(share, 0, 1) * (stations.Length - 1);
        var from = Math.Min((int)at, stations.Length - 2);
        var part = at - from;
        return Vector3.Lerp(stations[from], stations[from + 1], part * part * (3 - 2 * part));
    }
}
