using System.Numerics;

namespace Platform;

/// <summary>A value on a track. Set the range before the value.</summary>
public class Slider : Selectable, IDragged, IDragChooser
{
    float minimum, maximum = 1, value;

    public Direction Direction { get; set; }
    public float Minimum
    {
        get => minimum;
        set
        {
            minimum = value;
            Set(this.value, tells: true);
        }
    }
    public float Maximum
    {
        get => maximum;
        set
        {
            maximum = value;
            Set(this.value, tells: true);
        }
    }
    public bool WholeNumbers { get; set; }
    public virtual float Value { get => value; set => Set(value, tells: true); }

    /// <summary>The part of the track that has been passed, and the knob; both hang on the track.</summary>
    public UiRect? Fill { get; set; }
    public UiRect? Knob { get; set; }

    public UiEvent<float> Changed { get; } = new();

    public void SetQuietly(float value) => Set(value, tells: false);

    public override void OnPressed(PointerInfo pointer)
    {
        base.OnPressed(pointer);
        Follow(pointer);
    }

    public void OnDragged(PointerInfo pointer) => Follow(pointer);

    bool IDragChooser.TakesDrag(Vector2 way) => MathF.Abs(way[Direction.Axis()]) >= MathF.Abs(way[1 - Direction.Axis()]);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    void Follow(PointerInfo pointer)
    {
        if (CanBeUsed)
            Value = minimum + (maximum - minimum) * Math.Clamp(Direction.Part((UiRect)Transform, pointer.Position), 0, 1);
    }

    void Set(float wanted, bool tells)
    {
        wanted = Math.Clamp(WholeNumbers ? MathF.Round(wanted) : wanted, minimum, Math.Max(minimum, maximum));
        var isNew = wanted != value;
        value = wanted;
        Show();
        if (isNew && tells)
            Changed.Raise(value);
    }

    void Show()
    {
        var part = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
        Direction.Span(Fill, 0, part);
        Direction.Span(Knob, part, part);
    }
}
