using System.Numerics;

namespace Platform;

/// <summary>How a surface looks: a kind of surface and values by name. Names that the drawing doesn't know have no effect.</summary>
public sealed class Material(string kind) : PlatformObject
{
    static readonly Dictionary<string, Vector4> globals = [];

    readonly Dictionary<string, Vector4> values = [];
    readonly Dictionary<string, Texture?> textures = [];

    /// <summary>Which of the ways to draw it asks for; "" is the plain one.</summary>
    public string Kind { get; } = kind;

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    public Colour Colour { get => Has("_Color") ? GetColour("_Color") : Colour.White; set => Set("_Color", value); }

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(string name, Colour value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string name, Vector4 value)
    {
        values[name] = value;
        Version++;
    }

    public void Set(string name, Texture? texture)
    {
        textures[name] = texture;
        Version++;
    }

    public bool Has(string name) => values.ContainsKey(name) || textures.ContainsKey(name);

    /// <summary>The material's own value, else the global one, else zero.</summary>
    public Vector4 GetVector(string name) => values.TryGetValue(name, out var value) ? value : globals.GetValueOrDefault(name);

    public float GetFloat(string name) => GetVector(name).X;

    public Colour GetColour(string name) => GetVector(name) is var v ? new(v.X, v.Y, v.Z, v.W) : default;

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name).Live();

    public Material Copy()
    {
        var copy = new Material(Kind);
        foreach (var (name, value) in values)
            copy.values[name] = value;
        foreach (var (name, texture) in textures)
            copy.textures[name] = texture;
        return copy;
    }

    /// <summary>A value for all materials that have none of their own.</summary>
    public static void SetGlobal(string name, float value) => SetGlobal(name, new Vector4(value, 0, 0, 0));

    public static void SetGlobal(string name, Vector4 value) => globals[name] = value;

    internal static void ResetGlobals() => globals.Clear();
}
