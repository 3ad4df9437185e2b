using System.Numerics;

namespace Platform.Models;

/// <summary>How a bone differs from its resting place.</summary>
public record struct BonePose(Vector3 Move, Quaternion Turn, Vector3 Size)
{
    public static readonly BonePose Rest = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    public static BonePose Lerp(in BonePose from, in BonePose to, float t) =>
        new(Vector3.Lerp(from.Move, to.Move, t), Quaternion.Lerp(from.Turn, to.Turn, t), Vector3.Lerp(from.Size, to.Size, t));
}

/// <summary>A movement of a figure, from a few keys for each bone.</summary>
public sealed class ModelClip(string name, float length, bool isLoop, string? speedFrom, ModelTrack[] tracks, ClipEvent[] events)
{
    public string Name { get; } = name;
    public float Length { get; } = length;
    public bool IsLoop { get; } = isLoop;

    /// <summary>The animator's parameter that says how fast it plays, if any.</summary>
    public string? SpeedFrom { get; } = speedFrom;

    public ClipEvent[] Events { get; } = events;

    /// <summary>Writes the pose at a moment; bones that the clip doesn't name rest.</summary>
    public void Sample(float time, Span<BonePose> pose)
    {
        pose.Fill(BonePose.Rest);
        time = IsLoop && Length > 0 ? time % Length : Math.Clamp(time, 0, Length);
        foreach (var track in tracks)
            track.Apply(time, ref pose[track.Bone]);
    }
}

/// <summary>What a track changes; Squash is the height of a bone that keeps its volume.</summary>
public enum ModelChannel { Move, Turn, Size, Squash }

public readonly record struct ModelKey(float Time, string Ease, Vector3 Value);

/// <summary>The keys of one bone in one clip.</summary>
public sealed class ModelTrack(int bone, ModelChannel channel, int side, ModelKey[] keys)
{
    const float Overshoot = 1.9f;

    /// <summary>The ways from one key to the next.</summary>
    public static readonly string[] Eases = ["smooth", "line", "in", "out", "back", "bounce", "hold"];

    public int Bone { get; } = bone;

    public void Apply(float time, ref BonePose pose)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        var value = next == 0 ? keys[0].Value
            : next == keys.Length ? keys[^1].Value
            : Vector3.Lerp(keys[next - 1].Value, keys[next].Value, Ease(keys[next].Ease, (time - keys[next - 1].Time) / (keys[next].Time - keys[next - 1].Time)));
        switch (channel)
        {
            case ModelChannel.Move:
                pose.Move += side < 0 ? value * new Vector3(-1, 1, 1) : value;
                break;
            case ModelChannel.Turn:
                var angles = value * (MathF.PI / 180) * (side < 0 ? new Vector3(1, -1, -1) : Vector3.One);
                pose.Turn = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z) * pose.Turn;
                break;
            case ModelChannel.Size:
                pose.Size *= value;
                break;
            default:
                var width = 1 / MathF.Sqrt(MathF.Max(value.X, 0.01f));
                pose.Size *= new Vector3(width, value.X, width);
                break;
        }
    }

    static float Ease(string name, float t)
    {
        switch (name)
        {
            case "line": return t;
            case "in": return t * t;
            case "out": return 1 - (1 - t) * (1 - t);
            case "hold": return 0;
            case "back": return 1 + (Overshoot + 1) * MathF.Pow(t - 1, 3) + Overshoot * MathF.Pow(t - 1, 2);
            case "bounce":
                // One fall and two smaller hops.
                if (t < 0.5f)
                    return 4 * t * t;
                var hop = t < 0.82f ? (t - 0.66f) / 0.16f : (t - 0.91f) / 0.09f;
                return 1 - (1 - hop * hop) * (t < 0.82f ? 0.22f : 0.06f);
            default: return t * t * (3 - 2 * t);
        }
    }
}
