using System.Numerics;

namespace Platform.Models;

/// <summary>What a track changes; Squash is the height of a bone that keeps its volume.</summary>
public enum ModelChannel { Move, Turn, Size, Squash }

/// <summary>The ways from one key to the next. Back overshoots once, Spring swings out, Hold waits and then jumps.</summary>
public enum KeyEase { Smooth, Line, In, Out, Back, Spring, Bounce, Hold }

/// <param name="Ease">The way to this key from the one before.</param>
public readonly record struct ModelKey(float Time, KeyEase Ease, Vector3 Value);

/// <summary>The keys of one bone in one clip.</summary>
/// <param name="isMirrored">True for the left bone of a pair whose keys were written for the right one.</param>
public sealed class ModelTrack(int bone, ModelChannel channel, bool isMirrored, ModelKey[] keys)
{
    public int Bone { get; } = bone;

    /// <summary>Adds what the track does at a moment to a pose.</summary>
    public void Apply(float time, ref BonePose pose)
    {
        var value = ValueAt(time);
        switch (channel)
        {
            case ModelChannel.Move:
                pose.Move += isMirrored ? value with { X = -value.X } : value;
                break;
            case ModelChannel.Turn:
                var angles = Vector3.DegreesToRadians(isMirrored ? value * new Vector3(1, -1, -1) : value);
                pose.Turn = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z) * pose.Turn;
                break;
            case ModelChannel.Size:
                pose.Size *= value;
                break;
            case ModelChannel.Squash:
                var width = 1 / MathF.Sqrt(MathF.Max(value.X, 0.01f));
                pose.Size *= new Vector3(width, value.X, width);
                break;
        }
    }

    Vector3 ValueAt(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0 || next == keys.Length)
            return keys[Math.Max(next - 1, 0)].Value;

        var (from, to) = (keys[next - 1], keys[next]);
        return Vector3.Lerp(from.Value, to.Value, Eased(to.Ease, (time - from.Time) / (to.Time - from.Time)));
    }

    static float Eased(KeyEase ease, float t) => ease switch
    {
        KeyEase.Line => t,
        KeyEase.In => t * t,
        KeyEase.Out => 1 - (1 - t) * (1 - t),
        KeyEase.Back => 1 + (t - 1) * (t - 1) * (2.9f * (t - 1) + 1.9f),
        KeyEase.Spring => 1 - (1 - t) * (1 - t) * MathF.Cos(t * 3.5f * MathF.PI),
        KeyEase.Bounce => Bounced(t),
        KeyEase.Hold => 0,
        _ => t * t * (3 - 2 * t),
    };

    /// <summary>One fall and two smaller hops.</summary>
    static float Bounced(float t)
    {
        if (t < 0.5f)
            return 4 * t * t;

        var (hop, height) = t < 0.82f ? ((t - 0.66f) / 0.16f, 0.22f) : ((t - 0.91f) / 0.09f, 0.06f);
        return 1 - (1 - hop * hop) * height;
    }
}
