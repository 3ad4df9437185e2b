using System.Numerics;

namespace Platform.Models;

/// <summary>The bones of a figure while it is read. The two of a pair answer to their common name, and each to its own with R or L behind it.</summary>
sealed class Skeleton
{
    public List<Bone> Bones { get; } = [];

    /// <summary>1 and -1 for what is there twice, right and left; else 0.</summary>
    public static int[] Sides(bool isPair) => isPair ? [1, -1] : [0];

    public static Matrix4x4 Mirror(int side) => Matrix4x4.CreateScale(side < 0 ? -1 : 1, 1, 1);

    public void Read(ScriptLine line)
    {
        var name = line.Word("the bone's name");
        var parent = line.HasNumber ? null : line.Word("the bone's place");
        var place = line.Vector("the bone's place");
        var (isPair, isHidden, isCloak) = (line.Take("pair"), line.Take("hidden"), line.Take("cloak"));
        var (tip, stiffness) = (line.Option("tip", Vector3.Zero), line.Option("stiff", 0.5f));
        line.End("tip", "stiff");
        if (Matching(name).Any())
            throw line.Error($"there is a bone '{name}' already");

        foreach (var side in Sides(isPair))
        {
            var above = parent == null ? -1 : One(line, parent, side);
            Bones.Add(new Bone(name + Suffix(side), above, Vector3.Transform(place, Mirror(side)), side, Vector3.Transform(tip, Mirror(side)), stiffness)
            {
                IsHidden = isHidden,
                IsCloak = isCloak,
            });
        }
        if (Bones.Count > byte.MaxValue)
            throw line.Error("too many bones");
    }

    /// <summary>The bone of that name, or both of a pair, the right one first.</summary>
    public int[] All(ScriptLine line, string name) =>
        Matching(name).ToArray() is { Length: > 0 } found ? found : throw line.Error($"there is no bone '{name}'");

    /// <summary>The bone of that name; of a pair the one on that side.</summary>
    public int One(ScriptLine line, string name, int side) => All(line, name)[side < 0 ? ^1 : 0];

    IEnumerable<int> Matching(string name) =>
        Enumerable.Range(0, Bones.Count).Where(i => Bones[i].Name == name || Bones[i].Name == name + Suffix(Bones[i].Side));

    static string Suffix(int side) => side > 0 ? "R" : side < 0 ? "L" : "";
}
