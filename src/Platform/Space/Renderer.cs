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
            if (!owned)
                Material = Shared.Length == 0 ? new Material("") : Shared[0].Copy();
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

    /// <summary>No figure or wall hides it. For sprites, lines and particles; these are drawn after all others of their kinds.</summary>
    public bool IsInFront { get; set; }

    public bool CastsShadow { get; set; } = true;
    public bool ReceivesShadow { get; set; } = true;

    internal override void RunningChanged() => Registry.Change(All, this);
}
