using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>A carousel: items side by side, the largest in the middle. When a drag has slowed down, the nearest one glides there.</summary>
public sealed class SnapScrolling : Component, ILateUpdate
{
    const float SnapSpeed = 400, DragDeceleration = 0.01f, ScaleReach = 1.25f;

    SceneObject[] items = [];
    Signal? onStart, onStop;
    Signal<int>? onChange;
    int current;

    /// <summary>The item that code asked for; none while the nearest one counts.</summary>
    int? requested;

    bool isDragged, isScrollActive;

    public ScrollView ScrollRect { get; init; } = null!;

    /// <summary>The gap between items, which is also the distance over which they shrink.</summary>
    public int OffsetItem { get; init; }

    /// <summary>The share of its speed that the carousel keeps for a second.</summary>
    public float SpeedScroll { get; init; } = 0.135f;

    /// <summary>How fast the content glides to an item, and how fast sizes follow.</summary>
    public float SmoothStopScroll { get; init; } = 20;
    public float SpeedScale { get; init; } = 20;

    /// <summary>The smallest and the largest scale of an item.</summary>
    public float ScaleOffset { get; init; } = 0.7f;
    public float ScaleMainObject { get; init; } = 1;

    /// <summary>Whether the list is built and runs.</summary>
    public bool Scroll { get; set; }

    /// <summary>The item in the middle, counted from 1.</summary>
    public int CurrentItem => current + 1;

    /// <summary>The signals are there after <see cref="Init"/>.</summary>
    public ISignalSubsribe ScrollingStart => onStart!;
    public ISignalSubsribe ScrollingStop => onStop!;

    /// <summary>Fires when another item is in the middle; items count from 1.</summary>
    public ISignalSubsribe<int> OnChange => onChange!;

    UiRect Content => ScrollRect.Content;

    public void Init(Lifetime lifetime)
    {
        onStart = new(lifetime);
        onStop = new(lifetime);
        onChange = new(lifetime);
    }

    /// <param name="startItem">Counted from 1.</param>
    public void CreateScroll(SceneObject[]? itemObjects, int startItem)
    {
        if (itemObjects == null)
            return;

        items = itemObjects;
        requested = current = Math.Clamp(startItem - 1, 0, Math.Max(0, items.Length - 1));
        Content.Anchored = Vector2.Zero;
        foreach (var (index, item) in items.Index())
        {
            item.Active = true;
            item.Transform.SetParent(Content, keepWorld: false);
            item.Transform.LocalPosition = new(-PositionOf(index), 0, 0);
        }

        ScrollRect.Deceleration = SpeedScroll;
        Scroll = true;
    }

    /// <summary>A drag begins or ends.</summary>
    public void Scrolling(bool isScrolling)
    {
        requested = null;
        isDragged = isScrolling;
        if (!isScrolling)
            return;

        ScrollRect.Deceleration = DragDeceleration;
        ScrollRect.Inertia = true;
    }

    /// <summary>Moves to the following item, or to the one before.</summary>
    public void MoveNext(bool next) => requested = Math.Clamp(current + (next ? 1 : -1), 0, Math.Max(0, items.Length - 1));

    /// <summary>Moves to an item, counted from 0. Nothing happens while the last one is in the middle.</summary>
    public void MoveTo(int index)
    {
        if (current < items.Length - 1)
            requested = Math.Clamp(index, 0, items.Length - 1);
    }

    public void LateUpdate()
    {
        if (!Scroll || items.Length == 0)
            return;

        var x = Content.Anchored.X;
        if (!isDragged && (x >= PositionOf(0) || x <= PositionOf(items.Length - 1)))
            ScrollRect.Inertia = false;

        var nearest = ScaleItems(x);
        var speed = MathF.Abs(ScrollRect.Velocity.X);
        if (isDragged || speed > SnapSpeed)
        {
            SetScrollActive(true);
            return;
        }

        if (speed < SnapSpeed)
        {
            SetScrollActive(false);
            ScrollRect.Inertia = false;
        }

        var target = requested ?? nearest;
        Content.Anchored = new(requested != null ? PositionOf(target) : Approach(x, PositionOf(target), SmoothStopScroll), 0);
        if (target == current)
            return;

        current = target;
        onChange?.Fire(CurrentItem);
    }

    /// <summary>Where the content lies when an item is in the middle.</summary>
    float PositionOf(int index) => -index * (((UiRect)items[0].Transform).Size.X / 2 + OffsetItem);

    /// <summary>Returns the item that is nearest to the middle.</summary>
    int ScaleItems(float x)
    {
        var nearest = 0;
        for (var i = 0; i < items.Length; i++)
        {
            var distance = MathF.Abs(x - PositionOf(i));
            if (distance < MathF.Abs(x - PositionOf(nearest)))
                nearest = i;

            var wanted = distance == 0 ? ScaleMainObject : Math.Clamp(ScaleReach * OffsetItem / distance, ScaleOffset, ScaleMainObject);
            var scale = Approach(items[i].Transform.LocalScale.X, wanted, SpeedScale);
            items[i].Transform.LocalScale = new(scale, scale, 1);
        }

        return nearest;
    }

    void SetScrollActive(bool isActive)
    {
        if (isScrollActive == isActive)
            return;

        isScrollActive = isActive;
        (isActive ? onStart : onStop)?.Fire();
    }

    static float Approach(float from, float to, float speed)
    {
        var share = Math.Clamp(speed * Clock.FixedStep, 0, 1);
        return float.Lerp(from, to, share * share * (3 - 2 * share));
    }
}
