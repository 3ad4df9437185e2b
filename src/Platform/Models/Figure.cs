using System.Numerics;

namespace Platform.Models;

/// <summary>One copy of a model with its own pose: it plays clips, glides from one to the next, and lets loose ends follow.</summary>
public sealed class Figure
{
    const float GlideSeconds = 0.09f;

    /// <summary>How far a loose end may be from its place, as a share of its length.</summary>
    const float FarthestSway = 0.75f;

    const float BlinkSeconds = 0.13f, ShortestStare = 1.5f, LongestStare = 4.5f;

    /// <summary>The pose that shows, the same without an overlay, and the one from which that glides.</summary>
    readonly BonePose[] pose, played, last;

    readonly Matrix4x4[] skin;
    readonly Vector3[] tips, speeds;
    ModelClip? clip;
    Moods mood = Moods.Calm;
    float clipTime, glide = 1, untilBlink = Stare();
    bool areTipsSet;

    public Figure(Model model)
    {
        Model = model;
        pose = Array.ConvertAll(model.Bones, RestOf);
        played = [.. pose];
        last = [.. pose];
        skin = new Matrix4x4[model.Bones.Length];
        tips = new Vector3[model.Bones.Length];
        speeds = new Vector3[model.Bones.Length];
        Settle(0, Matrix4x4.Identity);
    }

    public Model Model { get; }

    /// <summary>What the face shows now.</summary>
    public Moods Mood => mood == Moods.Calm && untilBlink < 0 ? Moods.Blink : mood;

    /// <summary>For each bone, where it carries the skin, in the model's space.</summary>
    public ReadOnlySpan<Matrix4x4> Skin => skin;

    /// <summary>Takes the pose of a clip at a moment. After a change of clips the old pose passes into the new one.</summary>
    public void Show(ModelClip next, float time, float seconds)
    {
        if (!next.IsOverlay)
            GlideTo(next, time, seconds);
        played.CopyTo(pose, 0);
        if (next.IsOverlay && next.Apply(time, pose) is not Moods.Calm and var startled)
            mood = startled;
    }

    /// <summary>Poses each bone but the first like its namesake in another figure: so an archer's clips draw the bow that she carries.</summary>
    public void PoseLike(Figure other)
    {
        for (var i = 1; i < pose.Length; i++)
            if (other.Model.BoneNumber(Model.Bones[i].Name) is >= 0 and var namesake)
                pose[i] = other.pose[namesake];
    }

    /// <summary>Forgets the last clip and where the loose ends were, for a figure that begins anew somewhere else.</summary>
    public void Reset() => (areTipsSet, clip, glide) = (false, null, 1);

    /// <summary>Works out where the bones are after the given time; the matrix tells where the figure stands.</summary>
    public void Settle(float seconds, in Matrix4x4 world)
    {
        var bones = Model.Bones;
        for (var i = 0; i < bones.Length; i++)
        {
            var bone = bones[i];
            var parent = bone.Parent < 0 ? Matrix4x4.Identity : skin[bone.Parent];
            skin[i] = Carry(bone.Place, pose[i], parent);
            if (bone.Tip != Vector3.Zero && seconds > 0)
                Follow(i, bone, parent, seconds, world);
        }
        areTipsSet |= seconds > 0;
        untilBlink = untilBlink < -BlinkSeconds ? Stare() : untilBlink - seconds;
    }

    void GlideTo(ModelClip next, float time, float seconds)
    {
        // An attack may begin anew before it has swung out.
        if (clip != next || (time < clipTime && !next.IsLoop))
        {
            played.CopyTo(last, 0);
            glide = clip == null ? 1 : 0;
            clip = next;
        }
        clipTime = time;
        for (var i = 0; i < played.Length; i++)
            played[i] = RestOf(Model.Bones[i]);
        foreach (var track in next.Tracks)
            played[track.Bone] = BonePose.Rest;
        mood = next.Apply(time, played);
        glide += seconds / GlideSeconds;
        for (var i = 0; i < played.Length && glide < 1; i++)
            played[i] = BonePose.Lerp(last[i], played[i], glide);
    }

    static BonePose RestOf(Bone bone) => bone.IsHidden ? BonePose.Rest with { Size = Vector3.Zero } : BonePose.Rest;

    static float Stare() => float.Lerp(ShortestStare, LongestStare, Random.Shared.NextSingle());

    static Matrix4x4 Carry(Vector3 place, in BonePose pose, in Matrix4x4 parent)
    {
        var matrix = Matrix4x4.CreateScale(pose.Size) * Matrix4x4.CreateFromQuaternion(pose.Turn);
        matrix.Translation = place + pose.Move - Vector3.TransformNormal(place, matrix);
        return matrix * parent;
    }

    /// <summary>The loose end is drawn to its place by a spring, and the bone turns towards it.</summary>
    void Follow(int number, Bone bone, in Matrix4x4 parent, float seconds, in Matrix4x4 world)
    {
        var target = Vector3.Transform(Vector3.Transform(bone.Place + bone.Tip, skin[number]), world);
        if (!areTipsSet)
            (tips[number], speeds[number]) = (target, Vector3.Zero);
        var step = MathF.Min(seconds, 0.04f);
        var pull = 60 + 500 * bone.Stiffness;
        speeds[number] = (speeds[number] + (target - tips[number]) * pull * step) * MathF.Exp(-step * 9);
        tips[number] += speeds[number] * step;
        if (bone.IsCloak)
            StopAt(number, target, Vector3.TransformNormal(Vector3.UnitZ, skin[number] * world));
        // However fast the figure moves, the end hangs on.
        var (aside, reach) = (tips[number] - target, Vector3.TransformNormal(bone.Tip, world).Length() * FarthestSway);
        if (aside.Length() > reach)
            tips[number] = target + aside * (reach / aside.Length());

        if (!Matrix4x4.Invert(skin[number] * world, out var inverse))
            return;

        var (from, to) = (bone.Tip, Vector3.Transform(tips[number], inverse) - bone.Place);
        if (to.LengthSquared() < 1e-8f)
            return;

        to = Vector3.Normalize(Vector3.Normalize(from) * 0.35f + Vector3.Normalize(to));
        var (axis, cos) = (Vector3.Cross(Vector3.Normalize(from), to), Vector3.Dot(Vector3.Normalize(from), to));
        if (axis.LengthSquared() < 1e-10f)
            return;

        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Acos(Math.Clamp(cos, -1, 1)));
        skin[number] = Carry(bone.Place, pose[number] with { Turn = pose[number].Turn * turn }, parent);
    }

    /// <summary>A loose end that has swung forwards beyond its place has met the body, and stays there.</summary>
    void StopAt(int number, Vector3 target, Vector3 forward)
    {
        var beyond = Vector3.Dot(tips[number] - target, forward);
        if (beyond <= 0)
            return;

        var back = -forward / forward.LengthSquared();
        tips[number] += back * beyond;
        speeds[number] += back * MathF.Max(Vector3.Dot(speeds[number], forward), 0);
    }
}
