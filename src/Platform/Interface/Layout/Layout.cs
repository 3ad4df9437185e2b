namespace Platform;

/// <summary>What an element wants along an axis. A negative value says nothing.</summary>
public readonly record struct Extent(float Minimum, float Preferred, float Flexible = -1)
{
    public static readonly Extent Unset = new(-1, -1, -1);
}

/// <summary>Tells how large an element wants to be. Axis 0 is the width, 1 the height.</summary>
public interface ILayoutInput
{
    /// <summary>Among several on an object the highest that has a value wins.</summary>
    int Priority { get; }

    /// <summary>Called before <see cref="PreferredExtent"/> is asked, when all children have been measured.</summary>
    void Measure(int axis);

    Extent PreferredExtent(int axis);
}

/// <summary>Sets the size of its own object or the places of the children.</summary>
public interface ILayoutPlacer { void Place(int axis); }

/// <summary>
/// Brings marked parts of the interface into order, once when the frame settles: widths are measured from the children up and given from the
/// parents down, then heights in the same way, since the height of a text depends on its width.
/// </summary>
public static class Layout
{
    /// <summary>Elements that go on changing each other's size are given up for this frame.</summary>
    const int MaxRounds = 12;

    static readonly List<UiRect> marked = [];
    static UiRect? running;

    /// <summary>Has the element's place worked out anew, and with it that of all that share a layout with it.</summary>
    public static void Mark(UiRect rect)
    {
        if (rect.Object is not { ActiveInScene: true })
            return;

        var top = Top(rect);
        if (top != running && !top.LayoutMarked)
        {
            top.LayoutMarked = true;
            marked.Add(top);
        }
    }

    internal static void MarkOf(Component component)
    {
        if (component.Object is { Transform: UiRect rect })
            Mark(rect);
    }

    /// <summary>Works out the element and all below it at once.</summary>
    public static void Rebuild(UiRect rect)
    {
        Arrange(rect);
        // Arrange stops at plain elements. The layouts below those were marked when their size changed, or before.
        RunMarked(below: rect);
    }

    internal static void Run() => RunMarked(below: null);

    internal static void Reset()
    {
        marked.Clear();
        running = null;
    }

    /// <summary>What an object wants along an axis; one that says nothing at all wants its present size.</summary>
    public static Extent PreferredExtent(UiRect rect, int axis)
    {
        var (minimum, preferred, flexible) = ((Value: -1f, Priority: -1), (Value: -1f, Priority: -1), (Value: -1f, Priority: -1));
        foreach (var component in rect.Object.Components)
        {
            if (component is not ILayoutInput input || !component.ActiveAndEnabled && component.Object.ActiveInScene)
                continue;

            var wanted = input.PreferredExtent(axis);
            Take(ref minimum, wanted.Minimum, input.Priority);
            Take(ref preferred, wanted.Preferred, input.Priority);
            Take(ref flexible, wanted.Flexible, input.Priority);
        }
        var least = Math.Max(0, minimum.Value);
        var fallback = minimum.Value < 0 && flexible.Value <= 0 ? rect.Size[axis] : least;
        return new Extent(least, Math.Max(least, preferred.Value < 0 ? fallback : preferred.Value), Math.Max(0, flexible.Value));

        static void Take(ref (float Value, int Priority) best, float value, int priority)
        {
            if (value >= 0 && (priority > best.Priority || priority == best.Priority && value > best.Value))
                best = (value, priority);
        }
    }

    static void RunMarked(UiRect? below)
    {
        for (var round = 0; marked.Count > 0 && round < MaxRounds; round++)
        {
            var now = TakeMarked(below);
            if (now.Count == 0)
                return;

            foreach (var rect in now)
                if (rect.Live() != null && rect.Object.ActiveInScene)
                    Arrange(rect);
        }
    }

    static List<UiRect> TakeMarked(UiRect? below)
    {
        var taken = marked.FindAll(rect => below == null || below.Holds(rect));
        foreach (var rect in taken)
            rect.LayoutMarked = false;
        marked.RemoveAll(static rect => !rect.LayoutMarked);
        return taken;
    }

    static void Arrange(UiRect rect)
    {
        var before = running;
        running = rect;
        for (var axis = 0; axis < 2; axis++)
        {
            Measure(rect, axis, isTop: true);
            Place(rect, axis, isTop: true);
        }
        running = before;
    }

    /// <summary>The topmost element whose layout depends on this one.</summary>
    static UiRect Top(UiRect rect)
    {
        while (rect.Parent is UiRect above && above.Object.Get<LayoutGroup>() is { Enabled: true })
            rect = above;
        return rect;
    }

    static bool Takes(UiRect rect)
    {
        foreach (var component in rect.Object.Components)
            if (component is ILayoutInput or ILayoutPlacer && component.Enabled && !component.Gone)
                return true;
        return false;
    }

    static void Measure(UiRect rect, int axis, bool isTop)
    {
        if (!isTop && !Takes(rect))
            return;

        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is UiRect { Object.Active: true } below)
                Measure(below, axis, isTop: false);
        foreach (var component in rect.Object.Components)
            if (component is ILayoutInput input && component.Enabled && !component.Gone)
                Guard.Run(static call => call.input.Measure(call.axis), (input, axis), component);
    }

    static void Place(UiRect rect, int axis, bool isTop)
    {
        if (!isTop && !Takes(rect))
            return;

        CallPlacers(rect, axis, groups: false);
        CallPlacers(rect, axis, groups: true);
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is UiRect { Object.Active: true } below)
                Place(below, axis, isTop: false);
    }

    /// <summary>The object's own size comes first, then the places of its children.</summary>
    static void CallPlacers(UiRect rect, int axis, bool groups)
    {
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutPlacer placer and Component { Enabled: true, Gone: false } && placer is LayoutGroup == groups)
                Guard.Run(static call => call.placer.Place(call.axis), (placer, axis), components[i]);
    }
}
