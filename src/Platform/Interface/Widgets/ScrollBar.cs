using System.Numerics;

namespace Platform;

/// <summary>Shows which part of something long is in view; its handle can be dragged.</summary>
public sealed class ScrollBar : Selectable, IDragged, IDragChooser
{
    /// <summary>However little is in view, the handle can be seen and grabbed.</summary>
    const float SmallestHandle = 0.06f;

    float size = 0.2f, value, grabbedAt;

    public Direction Direction { get; set; } = Direction.BottomToTop;

    /// <summary>The part in view, from 0 to 1.</summary>
    public float Size
    {
        get => size;
        set
        {
            size = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    /// <summary>Where that part lies: 0 at the start, 1 at the end.</summary>
    public float Value
    {
        get => value;
        set
        {
            var isNew = Math.Clamp(value, 0, 1) != this.value;
            SetQuietly(value);
            if (isNew)
                Changed.Raise(this.value);
        }
    }

    public UiRect? Handle { get; set; }
    public UiEvent<float> Changed { get; } = new();

    public void SetQuietly(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        Show();
    }

    /// <summary>Outside the handle a press moves it there first.</summary>
    public override void OnPressed(PointerInfo pointer)
    {
        base.OnPressed(pointer);
        var length = Math.Max(size, SmallestHandle);
        var start = value * (1 - length);
        var at = Direction.Part((UiRect)Transform, pointer.Position);
        grabbedAt = at >= start && at <= start + length ? at - start : length / 2;
        Follow(pointer);
    }

    public void OnDragged(PointerInfo pointer) => Follow(pointer);

    bool IDragChooser.TakesDrag(Vector2 way) => true;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    void Follow(PointerInfo pointer)
    {
        if (CanBeUsed && size < 1)
            Value = (Direction.Part((UiRect)Transform, pointer.Position) - grabbedAt) / (1 - Math.Max(size, SmallestHandle));
    }

    void Show()
    {
        var length = Math.Max(size, SmallestHandle);
        Direction.Span(Handle, value * (1 - length), value * (1 - length) + length);
    }
}
