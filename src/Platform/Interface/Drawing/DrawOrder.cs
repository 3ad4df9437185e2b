using System.Numerics;

namespace Platform;

/// <summary>One thing of the interface to draw in this frame.</summary>
/// <param name="Component">A <see cref="Graphic"/>, or a <see cref="Renderer"/> that stands between the graphics.</param>
/// <param name="Place">From the space of its rectangle to window pixels, counted from the bottom left.</param>
/// <param name="Tint">For a graphic its own colour; the alpha holds all fading, also that of the groups above.</param>
/// <param name="Clip">The window pixels outside of which nothing of it shows.</param>
/// <param name="Scale">Window pixels in a canvas unit, without the object's own scale: the size at which pictures are painted.</param>
public readonly record struct Drawn(Component Component, Matrix3x2 Place, Colour Tint, Rect Clip, float Scale);

/// <summary>
/// Lists what the canvases show, the lowest first: by sorting layer, by order, then as it stands in the tree. Both drawing and the pointer go
/// by this list. What lies outside its clip is left out.
/// </summary>
static class DrawOrder
{
    readonly record struct Key(int Layer, int Order);

    /// <param name="Rows">The content of the scroll view around, whose rows are passed over as a whole while they are out of view.</param>
    readonly record struct State(Canvas Canvas, Key Key, float Alpha, Rect Clip, bool BlocksPointer, UiRect? Rows = null);

    /// <summary>How far a graphic may reach beyond its rectangle, in units: outlines, shadows, lowered letters.</summary>
    const float Reach = 60;

    /// <param name="Number">Its place in the tree, which decides where layer and order are the same.</param>
    readonly record struct Entry(Key Key, int Number, Drawn Drawn, bool BlocksPointer);

    static readonly List<Entry> found = [];
    static readonly List<Drawn> drawn = [];
    static bool isFrozen;

    /// <summary>For many questions about an interface that does not change meanwhile: one search answers them all.</summary>
    public static void Frozen(Action ask)
    {
        Find();
        isFrozen = true;
        try
        {
            ask();
        }
        finally
        {
            isFrozen = false;
        }
    }

    /// <summary>Everything to draw. The same list serves every frame.</summary>
    public static List<Drawn> Collect()
    {
        Find();
        drawn.Clear();
        foreach (var entry in found)
            drawn.Add(entry.Drawn);
        return drawn;
    }

    /// <summary>The graphics that the pointer meets at a window pixel, the top one first. To be used up before anything is searched again.</summary>
    public static IEnumerable<Graphic> At(Vector2 pixel)
    {
        Find();
        for (var i = found.Count - 1; i >= 0; i--)
        {
            var (_, _, entry, blocks) = found[i];
            if (blocks && entry.Component is Graphic { IsHitTarget: true } graphic && entry.Clip.Contains(pixel)
                && Matrix3x2.Invert(entry.Place, out var back) && Vector2.Transform(pixel, back) is var point
                && graphic.Rect.Local.Contains(point) && graphic.IsHit(point))
                yield return graphic;
        }
    }

    static void Find()
    {
        if (isFrozen)
            return;

        found.Clear();
        foreach (var canvas in Canvas.Tops)
            Walk(canvas.Transform, new State(canvas, default, 1, new Rect(0, 0, Screen.Width, Screen.Height), BlocksPointer: true));

        for (var i = 1; i < found.Count; i++)
            if (Compare(found[i - 1], found[i]) > 0)
            {
                found.Sort(Compare);
                break;
            }
    }

    static int Compare(Entry a, Entry b) =>
        a.Key.Layer != b.Key.Layer ? a.Key.Layer.CompareTo(b.Key.Layer)
        : a.Key.Order != b.Key.Order ? a.Key.Order.CompareTo(b.Key.Order) : a.Number.CompareTo(b.Number);

    static void Add(Key key, in Drawn drawn, bool blocksPointer) => found.Add(new Entry(key, found.Count, drawn, blocksPointer));

    /// <summary>Renderers under a canvas stand where they are in the tree unless they name a layer or order of their own.</summary>
    static Key KeyOf(Renderer renderer, Key around) => renderer is { SortingLayer: "Default", SortingOrder: 0 }
        ? around
        : KeyOf(renderer.SortingLayer, renderer.SortingOrder);

    /// <summary>A layer that was not named to the scene lies above all others.</summary>
    static Key KeyOf(string layer, int order) => new(Scene.SortingLayers.IndexOf(layer) is >= 0 and var at ? at : int.MaxValue, order);

    static void Walk(Transform at, State state)
    {
        var place = state.Canvas.Project(at.World);
        var components = at.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].ActiveAndEnabled)
                continue;

            state = components[i] switch
            {
                Canvas canvas => state with { Key = KeyOf(canvas.SortingLayer, canvas.Order) },
                CanvasGroup group => state with { Alpha = state.Alpha * group.Alpha, BlocksPointer = state.BlocksPointer && group.BlocksPointer },
                Mask mask when at is UiRect masked => state with { Clip = state.Clip.Common(Bounds(masked.Local.Without(mask.Padding), place)) },
                ScrollView view => state with { Rows = view.Content },
                _ => state,
            };
        }
        if (state.Clip.Width <= 0 || state.Clip.Height <= 0)
            return;

        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is Renderer { ActiveAndEnabled: true } renderer)
                Add(KeyOf(renderer, state.Key), new Drawn(renderer, place, Colour.White.Fade(state.Alpha), state.Clip, state.Canvas.ScaleFactor), false);
            if (components[i] is Graphic { ActiveAndEnabled: true } graphic && at is UiRect
                && Bounds(graphic.Covered.Without(new Margins(-Reach)), place).Overlaps(state.Clip))
                Add(state.Key, new Drawn(graphic, place, graphic.Tint.Fade(state.Alpha), state.Clip, state.Canvas.ScaleFactor), state.BlocksPointer);
        }

        for (var i = 0; i < at.Children.Count; i++)
            if (at.Children[i].Object is { Active: true, Gone: false } && (at != state.Rows || MayShow(at.Children[i], state, place)))
                Walk(at.Children[i], state);
    }

    /// <summary>The parts of a row may reach beyond it by as much as the row is large.</summary>
    static bool MayShow(Transform row, in State state, in Matrix3x2 contentPlace)
    {
        if (row is not UiRect rect)
            return true;

        var scale = Vector2.Abs(new Vector2(row.LocalScale.X, row.LocalScale.Y));
        var size = rect.Size * scale;
        var corner = new Vector2(row.LocalPosition.X, row.LocalPosition.Y) + rect.Local.Corner * scale;
        return Bounds(new Rect(corner - size, size * 3), contentPlace).Overlaps(state.Clip);
    }

    /// <summary>The upright rectangle round one that may be turned.</summary>
    static Rect Bounds(Rect area, in Matrix3x2 place)
    {
        var centre = Vector2.Transform(area.Centre, place);
        var half = area.Size / 2;
        var reach = new Vector2(
            MathF.Abs(place.M11) * half.X + MathF.Abs(place.M21) * half.Y, MathF.Abs(place.M12) * half.X + MathF.Abs(place.M22) * half.Y);
        return Rect.Between(centre - reach, centre + reach);
    }
}
