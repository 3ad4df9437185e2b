using System.Numerics;

namespace Platform;

/// <summary>Something that shows in the scene.</summary>
public abstract class Renderer : Component
{
    bool owned;

    /// <summary>All enabled renderers, in no order.</summary>
    public static List<Renderer> All { get; } = [];

    /// <summary>Its own copy of the first shared material from the first read on, so that a change shows here alone.</summary>
    public Material Material
    {
        get
        {
            if (!owned) Material = Shared.Length == 0 ? new Material("") : Shared[0].Copy();
            return Shared[0];
        }
        set => (Shared, owned) = ([value, .. Shared.Skip(1)], true);
    }

    /// <summary>Materials that others may use as well.</summary>
    public Material[] Shared
    {
        get => shared;
        set => (shared, owned) = (value, false);
    }
    Material[] shared = [];

    /// <summary>The upright box in the world that holds all of it.</summary>
    public Box Bounds => LocalBounds.Moved(Transform.World);

    public abstract Box LocalBounds { get; }

    /// <summary>Layers later in <see cref="Scene.SortingLayers"/> are drawn over earlier ones; within one, the order counts.</summary>
    public string SortingLayer { get; set; } = "Default";
    public int SortingOrder { get; set; }

    public bool CastsShadow { get; set; } = true;
    public bool ReceivesShadow { get; set; } = true;

    internal override void RunningChanged() => Registry.Change(All, this);
}

/// <summary>A sprite standing in the scene; 100 of its pixels are one unit.</summary>
public class SpriteRenderer : Renderer
{
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            sprite = value;
            if (value != null && Size == default) Size = value.WorldSize;
        }
    }
    Sprite? sprite;

    /// <summary>Width and height before scaling; the first sprite sets it when nobody else has.</summary>
    public Vector2 Size { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    public override Box LocalBounds
    {
        get
        {
            var pivot = Sprite.Live()?.Pivot ?? new(0.5f);
            return new(new((new Vector2(0.5f) - pivot) * Size, 0), new(Size, 0));
        }
    }
}

public enum Shape { Sphere, Capsule, Cylinder, Box, Quad }

/// <summary>
/// A simple body. All are 1 wide; capsule and cylinder are 2 high, the others 1. The quad is seen from its back, as by a camera that looks the same way.
/// </summary>
public class ShapeRenderer : Renderer
{
    public Shape Shape { get; set; }

    public override Box LocalBounds => new(Vector3.Zero, Shape switch
    {
        Shape.Capsule or Shape.Cylinder => new(1, 2, 1),
        Shape.Quad => new(1, 1, 0),
        _ => Vector3.One,
    });
}
