using System.Numerics;
using Game.UI.Base.Components;
using Platform;

namespace Journeys;

/// <summary>What is on the screen now, as far as the interface goes.</summary>
public static class Sight
{
    const float FaintestAlpha = 0.05f;

    /// <summary>The components of a kind in the whole scene.</summary>
    public static List<T> All<T>(Find where = Platform.Find.Children) where T : class
    {
        List<T> all = [];
        foreach (var root in Scene.Roots.Where(root => root.Active || where.HasFlag(Platform.Find.Inactive)))
        {
            List<T> found = [];
            root.GetAll(found, where);
            all.AddRange(found);
        }

        return all;
    }

    /// <summary>The texts that show, without their tags, the lowest first.</summary>
    public static List<string> Texts() => [.. Visible().Select(drawn => drawn.Component).OfType<Label>().Select(PlainText).Where(text => text != "")];

    /// <summary>The texts that show in the first object of this name.</summary>
    public static List<string> TextsIn(string name) => Find(name) is [var thing, ..]
        ? [.. Visible().Select(drawn => drawn.Component).OfType<Label>().Where(label => IsIn(label.Object, thing)).Select(PlainText)]
        : [];

    /// <summary>What shows with this text or this name. With <paramref name="near"/>, only what is closest to that in the tree.</summary>
    public static List<SceneObject> Find(string what, string? near = null)
    {
        List<SceneObject> found = [];
        foreach (var drawn in Visible())
        {
            var thing = drawn.Component is Label label && (label.Text == what || PlainText(label) == what)
                ? label.Object
                : SelfAndParents(drawn.Component.Object).FirstOrDefault(it => it.Name == what);
            if (thing != null && !found.Contains(thing))
                found.Add(thing);
        }

        if (near == null || found.Count == 0)
            return found;

        var neighbours = Find(near);
        if (neighbours.Count == 0)
            return [];

        var closest = found.Min(Distance);
        return found.FindAll(thing => Distance(thing) == closest);

        int Distance(SceneObject thing) => neighbours.Min(other => SelfAndParents(other).TakeWhile(parent => !IsIn(thing, parent)).Count());
    }

    /// <summary>No edge of a list or of the screen cuts through its middle part.</summary>
    internal static bool IsWhole(SceneObject thing) =>
        Visible().Find(drawn => IsIn(drawn.Component.Object, thing)) is { Component: not null } first
        && Bounds((UiRect)thing.Transform) is var bounds
        && first.Clip.Contains(bounds.Centre - bounds.Size / 4) && first.Clip.Contains(bounds.Centre + bounds.Size / 4);

    /// <summary>Where a tap reaches the thing: itself, what it is a part of, or a part of it. Null while it is covered or can't be used.</summary>
    internal static Vector2? TapPoint(SceneObject thing)
    {
        if (thing.Live() is not { ActiveInScene: true, Transform: UiRect } || !Interface.TakesPointers)
            return null;

        var middle = Host.MiddleOf(thing);
        if (Receiver(middle) is not { } receiver || receiver.Get<Selectable>() is { CanBeUsed: false })
            return null;

        return IsIn(thing, receiver) || IsIn(receiver, thing) ? middle : null;
    }

    /// <summary>All that a tap can reach now, and where.</summary>
    internal static List<(SceneObject Thing, Vector2 Place)> Targets() =>
    [
        .. from thing in All<IClicked>().OfType<Component>().Select(part => part.Object).Distinct()
           where thing.Transform is UiRect rect && new Rect(0, 0, Screen.Width, Screen.Height).Contains(Bounds(rect).Centre)
           let place = TapPoint(thing)
           where place != null && Receiver(place.Value) == thing
           select (thing, place.Value),
    ];

    /// <summary>The object that a tap at a pixel would go to.</summary>
    internal static SceneObject? Receiver(Vector2 pixel) => TopHit(pixel) is { } hit
        ? SelfAndParents(hit).FirstOrDefault(it => it.Get<IClicked>() is Component { ActiveAndEnabled: true } || it.Get<IPressed>() != null)
        : null;

    internal static SceneObject? TopHit(Vector2 pixel)
    {
        List<SceneObject> hits = [];
        Interface.HitsAt(pixel, hits);
        return hits.FirstOrDefault();
    }

    /// <summary>For a failure's message.</summary>
    internal static string Describe()
    {
        var usable = All<Selectable>().Where(it => TapPoint(it.Object) != null).Select(it => it.Object.Name);
        return $"Views: {string.Join(", ", All<UIView>().Select(view => view.GetType().Name))}\nTexts: {string.Join(" | ", Texts())}\n"
            + $"Can be tapped: {string.Join(", ", usable)}\nOn top in the middle: {PathOf(TopHit(new Vector2(Screen.Width, Screen.Height) / 2))}";
    }

    /// <summary>What is drawn, is not faded out and lies in view.</summary>
    internal static List<Drawn> Visible() => [.. Interface.Drawn.Where(drawn =>
        drawn.Tint.A > FaintestAlpha && drawn.Component is Graphic graphic && drawn.Place.GetDeterminant() != 0
        && drawn.Clip.Contains(Vector2.Transform(graphic.Rect.Local.Centre, drawn.Place)))];

    /// <summary>In window pixels.</summary>
    public static Rect Bounds(UiRect rect)
    {
        var corner = Vector2.Transform(rect.Local.Corner, rect.ToScreen);
        var opposite = Vector2.Transform(rect.Local.UpperCorner, rect.ToScreen);
        return Rect.Between(Vector2.Min(corner, opposite), Vector2.Max(corner, opposite));
    }

    internal static string PlainText(Label label) => label.Literal ? label.Text : string.Concat(TextMarkup.Read(label.Text, 1).Select(run => run.Text));

    internal static string PathOf(SceneObject? thing) => string.Join("/", SelfAndParents(thing).Reverse().Select(it => it.Name));

    internal static bool IsIn(SceneObject thing, SceneObject parent) => SelfAndParents(thing).Contains(parent);

    internal static IEnumerable<SceneObject> SelfAndParents(SceneObject? thing)
    {
        for (; thing != null; thing = thing.Transform.Parent?.Object)
            yield return thing;
    }
}
