using System.Numerics;

namespace Desktop.Scenes;

/// <summary>How one figure differs from its own colours.</summary>
/// <param name="Tint">Multiplies the colours; w takes the colour out.</param>
/// <param name="Cover">Takes the place of the colours as far as w says, and keeps their light and shade.</param>
/// <param name="Rim">Shines from the edges as far as w says.</param>
/// <param name="Gone">The share that has dissolved.</param>
/// <param name="IsBubble">Whether one sees only its edges, as of a soap bubble.</param>
readonly record struct FigureLook(Vector4 Tint, Vector4 Cover, Vector4 Rim, float Gone, float Opacity, bool IsBubble = false)
{
    /// <summary>A material of this kind makes a figure a bubble that shows while "_Shield" is on.</summary>
    const string BubbleKind = "Shield";

    /// <summary>The values of "_Shield" without and with the shield.</summary>
    const float ShieldOff = 0.5f, ShieldOn = -2;

    public static readonly FigureLook Plain = new(new Vector4(1, 1, 1, 0), Vector4.Zero, Vector4.Zero, 0, 1);

    static readonly Vector4 ice = new(0.55f, 0.88f, 1, 0), fire = new(1, 0.45f, 0.10f, 0);
    static readonly Vector4 poison = new(0.50f, 0.85f, 0.12f, 0), shield = new(1, 0.9f, 0.45f, 0);

    /// <summary>Nothing but the shape, in one colour.</summary>
    public static FigureLook ShapeIn(Platform.Colour colour) => Plain with { Rim = new Vector4(colour.R, colour.G, colour.B, 1) };

    /// <summary>Whether it is drawn after all solid figures.</summary>
    public bool IsFaint => Opacity < 1 || Gone > 0 || IsBubble;

    /// <summary>Reads the values of a material; content/models/README.md lists them.</summary>
    public static FigureLook Of(Platform.Material material, float time)
    {
        var tint = Read(material, "_Color", 1) * Read(material, "_Tint", 1);
        var grey = Math.Clamp(MathF.Max(material.GetFloat("_EffectAmount"), 1 - Read(material, "_Saturation", 1).X), 0, 1);
        var shielded = Math.Clamp((Read(material, "_Shield", ShieldOff).X - ShieldOff) / (ShieldOn - ShieldOff), 0, 1);
        if (material.Kind == BubbleKind)
            return Plain with { Tint = tint with { W = grey }, Opacity = tint.W * shielded, IsBubble = true };

        var (cover, rim) = (Vector4.Zero, Vector4.Zero);
        Lay(ice, material.GetFloat("_Frozen"), 0.85f, 0.2f);
        Lay(fire, material.GetFloat("_Burning"), 0.7f + 0.12f * MathF.Sin(time * 17), 0.2f);
        Lay(poison, material.GetFloat("_Poisoned"), 0.68f + 0.08f * MathF.Sin(time * 5), 0.1f);
        Lay(shield, shielded, 0, 0.4f + 0.1f * MathF.Sin(time * 6));
        rim = Mix(rim, material.GetVector("_RimColor"), material.GetFloat("_RimScale"));
        return new FigureLook(tint with { W = grey }, cover, rim, material.GetFloat("_Dissolve"), tint.W);

        void Lay(Vector4 colour, float share, float over, float edge) => (cover, rim) = (Mix(cover, colour, share * over), Mix(rim, colour, share * edge));
    }

    static Vector4 Read(Platform.Material material, string name, float missing) => material.Has(name) ? material.GetVector(name) : new Vector4(missing);

    static Vector4 Mix(Vector4 below, Vector4 colour, float share) =>
        share <= 0 ? below : (below.W <= 0 ? colour : Vector4.Lerp(below, colour, share)) with { W = below.W + (1 - below.W) * share };
}
