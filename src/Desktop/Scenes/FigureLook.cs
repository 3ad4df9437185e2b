using System.Numerics;
using Platform;

namespace Desktop.Scenes;

/// <summary>How one figure differs from its own colours.</summary>
/// <param name="Tint">Multiplies the colours; w takes the colour out.</param>
/// <param name="Cover">Lies over the colours as far as w says.</param>
/// <param name="Rim">Shines from the edges as far as w says.</param>
/// <param name="Gone">The share that has dissolved.</param>
/// <param name="Opacity">Below 1 the figure is drawn after all solid ones.</param>
readonly record struct FigureLook(Vector4 Tint, Vector4 Cover, Vector4 Rim, float Gone, float Opacity)
{
    public static readonly FigureLook Plain = new(new Vector4(1, 1, 1, 0), Vector4.Zero, Vector4.Zero, 0, 1);

    static readonly Vector4 ice = new(0.62f, 0.90f, 1, 0), fire = new(1, 0.45f, 0.10f, 0), poison = new(0.55f, 0.85f, 0.15f, 0), shield = new(0.45f, 0.80f, 1, 0);

    /// <summary>
    /// Reads the values that a material may have. Shares from 0 to 1: "_Frozen", "_Burning", "_Poisoned", "_Shield", "_Dissolve", and "_EffectAmount" for
    /// grey. Colours: "_Color" and "_Tint" to multiply, "_RimColor" with its strength "_RimScale". "_Saturation" is 1 unless it is set.
    /// </summary>
    public static FigureLook Of(Platform.Material material, float time)
    {
        var tint = Read(material, "_Color", Vector4.One) * Read(material, "_Tint", Vector4.One);
        var grey = MathF.Max(material.GetFloat("_EffectAmount"), 1 - Read(material, "_Saturation", Vector4.One).X);
        var cover = Vector4.Zero;
        var rim = material.GetVector("_RimColor") with { W = material.GetFloat("_RimScale") };
        Lay(ref cover, ref rim, ice, material.GetFloat("_Frozen"), 0.55f, 0.5f);
        Lay(ref cover, ref rim, fire, material.GetFloat("_Burning"), 0.25f + 0.12f * MathF.Sin(time * 17), 0.8f);
        Lay(ref cover, ref rim, poison, material.GetFloat("_Poisoned"), 0.35f + 0.08f * MathF.Sin(time * 5), 0.5f);
        Lay(ref cover, ref rim, shield, material.GetFloat("_Shield"), 0.08f, 0.75f + 0.2f * MathF.Sin(time * 6));
        return new FigureLook(tint with { W = Math.Clamp(grey, 0, 1) }, cover, rim, material.GetFloat("_Dissolve"), tint.W);
    }

    static Vector4 Read(Platform.Material material, string name, Vector4 missing) => material.Has(name) ? material.GetVector(name) : missing;

    static void Lay(ref Vector4 cover, ref Vector4 rim, Vector4 colour, float share, float over, float edge)
    {
        if (share <= 0)
            return;
        cover = Mix(cover, colour, share * over);
        rim = Mix(rim, colour, share * edge);
    }

    static Vector4 Mix(Vector4 below, Vector4 colour, float share) =>
        (below.W <= 0 ? colour : Vector4.Lerp(below, colour, share)) with { W = below.W + (1 - below.W) * share };
}
