using System.Numerics;

namespace Platform.Models;

/// <summary>A joint of a figure. Its place is given in the model's space, as the figure stands when nothing moves it.</summary>
/// <param name="Parent">The bone that carries this one; -1 for the first.</param>
/// <param name="Side">1 or -1 for the right or left one of a pair, 0 for a single bone.</param>
/// <param name="Tip">Where the loose end hangs that follows the movement, measured from the bone; zero for a stiff bone.</param>
/// <param name="Stiffness">How fast the loose end comes back, from 0 to 1.</param>
public sealed record Bone(string Name, int Parent, Vector3 Place, int Side, Vector3 Tip, float Stiffness)
{
    /// <summary>Whether it has no size, so that nothing on it shows, except in the clips that move it: an arrow on the string, a puddle.</summary>
    public bool IsHidden { get; init; }

    /// <summary>Whether its loose end lies on the figure's back, and so cannot swing forwards.</summary>
    public bool IsCloak { get; init; }
}

/// <summary>How a bone differs from its resting place.</summary>
public record struct BonePose(Vector3 Move, Quaternion Turn, Vector3 Size)
{
    public static readonly BonePose Rest = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    public static BonePose Lerp(in BonePose from, in BonePose to, float t) =>
        new(Vector3.Lerp(from.Move, to.Move, t), Quaternion.Lerp(from.Turn, to.Turn, t), Vector3.Lerp(from.Size, to.Size, t));
}
