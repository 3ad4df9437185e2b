using System.Numerics;

namespace Platform.Models;

/// <summary>A joint of a figure. Its place is given in the model's space, as the figure stands when nothing moves it.</summary>
/// <param name="Parent">The bone that carries this one; -1 for the first.</param>
/// <param name="Side">1 or -1 for the right or left one of a pair, 0 for a single bone.</param>
/// <param name="Tip">Where the loose end hangs that follows the movement, measured from the bone; zero for a stiff bone.</param>
/// <param name="Stiffness">How fast the loose end comes back, from 0 to 1.</param>
public sealed record Bone(string Name, int Parent, Vector3 Place, int Side, Vector3 Tip, float Stiffness);

/// <summary>A figure: bones, the skin round them and the clips that move them. content/models/materials.txt explains how one is written.</summary>
public sealed class Model(string name, float size, Bone[] bones, Mesh mesh, ModelClip[] clips)
{
    public string Name { get; } = name;

    /// <summary>The factor by which the figure is larger than it was written.</summary>
    public float Size { get; } = size;

    public Bone[] Bones { get; } = bones;
    public Mesh Mesh { get; } = mesh;
    public ModelClip[] Clips { get; } = clips;

    /// <summary>The same clips as animators play them; the object that plays them or one below it shows the figure.</summary>
    public IReadOnlyList<Clip> Movements => movements ??= [.. Clips.Select(Movement)];
    Clip[]? movements;

    /// <summary>A state and a trigger for each clip.</summary>
    public AnimatorPlan Plan => plan ??= AnimatorPlan.Of(Movements);
    AnimatorPlan? plan;

    public ModelClip? Clip(string name) => Array.Find(Clips, clip => clip.Name == name);

    static Clip Movement(ModelClip clip)
    {
        var movement = new Clip(clip.Name, clip.Length, (target, time) => (target.Get<ModelRenderer>() ?? target.Get<ModelRenderer>(Find.Children))?.Show(clip, time))
        {
            Loops = clip.IsLoop, SpeedFrom = clip.SpeedFrom,
        };
        movement.Events.AddRange(clip.Events);
        return movement;
    }

    /// <summary>The number of a bone, or -1.</summary>
    public int BoneNumber(string name) => Array.FindIndex(Bones, bone => bone.Name == name);
}
