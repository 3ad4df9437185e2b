using System.Numerics;

namespace Platform;

/// <summary>Two values on a track, the lower never above the higher.</summary>
public sealed class RangeSlider : Selectable, IDragged, IDragChooser
{
    float minimum, maximum = 1, low, high = 1;
    bool movesHigh;

    public Direction Direction { get; set; }
    public float Minimum
    {
        get => minimum;
        set
        {
            minimum = value;
            Set(low, high);
        }
    }
    public float Maximum
    {
        get => maximum;
        set
        {
            maximum = value;
            Set(low, high);
        }
    }
    public bool WholeNumbers { get; set; }
    public float Low { get => low; set => Set(Math.Min(value, high), high); }
    public float High { get => high; set => Set(low, Math.Max(value, low)); }

    public UiRect? Fill { get; set; }
    public UiRect? LowKnob { get; set; }
    public UiRect? HighKnob { get; set; }

    /// <summary>Fires with both values when one has changed.</summary>
    public UiEvent<(float Low, float High)> Changed { get; } = new();

    /// <summary>Sets both without an event.</summary>
    public void SetQuietly(float low, float high) => Set(low, high, tells: false);

    public override void OnPressed(PointerInfo pointer)
    {
        base.OnPressed(pointer);
        var value = ValueAt(pointer);
        movesHigh = MathF.Abs(value - high) < MathF.Abs(value - low) || low == high && value > high;
        Follow(pointer);
    }

    public void OnDragged(PointerInfo pointer) => Follow(pointer);

    bool IDragChooser.TakesDrag(Vector2 way) => MathF.Abs(way[Direction.Axis()]) >= MathF.Abs(way[1 - Direction.Axis()]);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    float ValueAt(PointerInfo pointer) => minimum + (maximum - minimum) * Math.Clamp(Direction.Part((UiRect)Transform, pointer.Position), 0, 1);

    void Follow(PointerInfo pointer)
    {
        if (!CanBeUsed)
            return;
        if (movesHigh)
            High = ValueAt(pointer);
        else
            Low = ValueAt(pointer);
    }

    void Set(float newLow, float newHigh, bool tells = true)
    {
        newLow = Math.Clamp(WholeNumbers ? MathF.Round(newLow) : newLow, minimum, Math.Max(minimum, maximum));
        newHigh = Math.Clamp(WholeNumbers ? MathF.Round(newHigh) : newHigh, newLow, Math.Max(newLow, maximum));
        var isNew = newLow != low || newHigh != high;
        (low, high) = (newLow, newHigh);
        Show();
        if (isNew && tells)
            Changed.Raise((low, high));
    }

    void Show()
    {
        var length = maximum > minimum ? maximum - minimum : 1;
        var (from, to) = ((low - minimum) / length, (high - minimum) / length);
        Direction.Span(Fill, from, to);
        Direction.Span(LowKnob, from, from);
        Direction.Span(HighKnob, to, to);
    }
}
