namespace Platform.Models;

/// <summary>
/// A figure: bones, the skin round them and the clips that move them. content/models/README.md explains how one is written. The skin is made
/// as fine as the picture needs it, each fineness when it is first asked for.
/// </summary>
/// <param name="build">Makes the skin with edges of about the given length.</param>
public sealed class Model(string name, float size, Bone[] bones, Func<float, Mesh> build, ModelClip[] clips)
{
    /// <summary>In a battle a cell is about 50 pixels wide; with edges of this length a ball then looks round.</summary>
    const float UsualPixels = 50, UsualGrain = 0.115f;

    /// <summary>How often the number of pixels may be halved and doubled from the usual one.</summary>
    const int Coarser = 2, Finer = 4;

    readonly Mesh?[] meshes = new Mesh[Coarser + 1 + Finer];
    Clip[]? movements;
    AnimatorPlan? plan;

    public string Name { get; } = name;

    /// <summary>The factor by which the figure is larger than it was written.</summary>
    public float Size { get; } = size;

    /// <summary>Whether it leans back under a camera that looks steeply down, so that its face shows.</summary>
    public bool Leans { get; init; }

    public Bone[] Bones { get; } = bones;
    public ModelClip[] Clips { get; } = clips;

    /// <summary>The skin as a battle shows it.</summary>
    public Mesh Mesh => MeshFor(UsualPixels);

    /// <summary>The clips as animators play them; the object that plays them or one below it shows the figure.</summary>
    public IReadOnlyList<Clip> Movements => movements ??= [.. Clips.Select(Movement)];

    /// <summary>A state and a trigger for each clip. What neither loops nor stays returns to "Idle".</summary>
    public AnimatorPlan Plan => plan ??= MakePlan();

    /// <summary>The skin for a picture in which a length of 1, as it was written, takes so many pixels.</summary>
    public Mesh MeshFor(float pixels)
    {
        var doublings = (int)Math.Clamp(MathF.Round(MathF.Log2(MathF.Max(pixels, 1) / UsualPixels)), -Coarser, Finer);
        // A straight edge strays from a curve by the square of its length.
        return meshes[Coarser + doublings] ??= build(UsualGrain / MathF.Pow(2, doublings / 2f));
    }

    public ModelClip? Clip(string name) => Array.Find(Clips, clip => clip.Name == name);

    /// <summary>The number of a bone, or -1.</summary>
    public int BoneNumber(string name)
    {
        for (var i = 0; i < Bones.Length; i++)
            if (Bones[i].Name == name)
                return i;
        return -1;
    }

    AnimatorPlan MakePlan()
    {
        var usual = AnimatorPlan.Of(Movements);
        return new AnimatorPlan(usual.States.Select(AsWritten), usual.Transitions);

        AnimatorState AsWritten(AnimatorState state)
        {
            var clip = Clip(state.Clip!.Name)!;
            return new AnimatorState(state.Name, state.Clip) { Next = clip.Stays ? null : state.Next, IsOverlay = clip.IsOverlay };
        }
    }

    static Clip Movement(ModelClip clip)
    {
        var movement = new Clip(clip.Name, clip.Length, (target, time) => target.Get<ModelRenderer>(Find.Children)?.Show(clip, time))
        {
            Loops = clip.IsLoop,
            SpeedFrom = clip.SpeedFrom,
        };
        movement.Events.AddRange(clip.Events);
        return movement;
    }
}
