using System.Numerics;

namespace Platform;

/// <summary>Says how large its object wants to be, and overrules what its other components say. Negative values say nothing.</summary>
public sealed class LayoutElement : Component, ILayoutInput
{
    Vector2 minimum = -Vector2.One, preferred = -Vector2.One, flexible = -Vector2.One;
    bool ignored;

    public Vector2 Minimum { get => minimum; set => Set(ref minimum, value); }
    public Vector2 Preferred { get => preferred; set => Set(ref preferred, value); }

    /// <summary>Its share in the room that is left over.</summary>
    public Vector2 Flexible { get => flexible; set => Set(ref flexible, value); }

    /// <summary>Groups leave the object alone.</summary>
    public bool Ignored { get => ignored; set => Set(ref ignored, value); }

    public int Priority { get; set; } = 1;

    public void Measure(int axis) { }

    public Extent PreferredExtent(int axis) => new(minimum[axis], preferred[axis], flexible[axis]);

    protected override void OnEnabled() => Mark();

    protected override void OnDisabled() => Mark();

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        Mark();
    }

    void Mark() => Layout.MarkOf(this);
}
