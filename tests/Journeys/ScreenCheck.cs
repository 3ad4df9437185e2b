using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Game.UI;
using Game.UI.Base.Components;
using Platform;

namespace Journeys;

/// <summary>
/// Finds what is wrong on a screen without any error in the log. A finding counts when two looks in a row see it at the same place, so
/// that windows may slide and grow.
/// </summary>
sealed partial class ScreenCheck
{
    /// <summary>In canvas units, of which a window of 540 pixels has two in each.</summary>
    const float SmallestText = 18, SmallestTarget = 84, Slack = 2;

    HashSet<(string Finding, Vector2 Place)> before = [];

    public HashSet<string> Findings { get; } = [];

    public void Look() => DrawOrder.Frozen(Check);

    void Check()
    {
        HashSet<(string Finding, Vector2 Place)> now = [];
        var visible = Sight.Visible();
        foreach (var label in visible.Select(drawn => drawn.Component).OfType<Label>())
            Note(label, $"The text \"{label.Text}\"", FaultOf(label));

        var shown = visible.SelectMany(drawn => Sight.SelfAndParents(drawn.Component.Object)).ToHashSet();
        foreach (var button in Sight.All<Selectable>().Where(it => it is Button or Toggle or TextField && it.CanBeUsed))
            Note(button, "What can be tapped", FaultOf(button, shown.Contains(button.Object)));

        foreach (var binder in Sight.All<ABinder>().Where(binder => shown.Contains(binder.Object)))
            Note(binder, $"The binding {binder}", FaultOf(binder));

        Findings.UnionWith(now.Intersect(before).Select(seen => seen.Finding));
        before = now;

        void Note(Component part, string subject, string? fault)
        {
            if (fault != null)
                now.Add(($"{subject} at {Sight.PathOf(part.Object)} {fault}.", Vector2.Round(Host.MiddleOf(part.Object))));
        }
    }

    static string? FaultOf(Label label)
    {
        // A field scrolls its text.
        if (label.Text == "" || label.Object.Get<TextField>(Find.Parents) != null)
            return null;
        if (!label.Literal && Placeholder().IsMatch(label.Text))
            return "still holds a placeholder";

        var layout = label.Measure(label.Text, label.Rect.Size);
        if (layout.Fit < 1 && label.Size * layout.Fit < SmallestText)
            return $"is shrunk to size {label.Size * layout.Fit:f0}";

        return label.Options.HasFlag(TextOptions.Shrinks) && layout.Overflows ? "is cut" : null;
    }

    static string? FaultOf(Selectable button, bool shows)
    {
        if (!button.Enabled || button.Transform is not UiRect rect || Canvas.Above(rect) == null || !shows && !IsOffScreen(rect))
            return null;

        List<Graphic> parts = [];
        button.Object.GetAll(parts, Find.Children);
        var reach = parts.Where(part => part.IsHitTarget).Aggregate(Vector2.Zero, (size, part) => Vector2.Max(size, part.Rect.Size));
        if (MathF.Min(reach.X, reach.Y) < SmallestTarget - Slack)
            return $"is only {reach.X:f0} x {reach.Y:f0}";

        // What scrolls may lie anywhere.
        if (button.Object.Get<ScrollView>(Find.Parents) != null || button.Object.Get<Mask>(Find.Parents) != null)
            return null;
        if (IsOffScreen(rect))
            return button.Object.Get<PageStrip>(Find.Parents) == null ? "is off the screen" : null;

        return CoverOf(button) is { } cover ? $"is covered by {Sight.PathOf(cover)}" : null;
    }

    /// <summary>Countdowns are read once a second only.</summary>
    static string? FaultOf(ABinder binder) =>
        binder.Target is APropertyBindableBehaviour { ReadyForBind: true, HoldsValues: false }
            && binder.Object.Get<PeriodicRebinder>() == null && binder.Compare() is var (shown, value) && !IsSame(shown, value)
            ? $"shows \"{shown}\", but its value is \"{value}\" by now"
            : null;

    /// <summary>Items of lists are often made anew at each reading, and are the same when all their simple values are.</summary>
    static bool IsSame(object? one, object? other)
    {
        if (Equals(one, other))
            return true;
        if (one is string || one == null || other == null || one.GetType() != other.GetType())
            return false;
        if (one is Game.UI.Collection { IsEmpty: true })
            return other is Game.UI.Collection { IsEmpty: true };
        if (one is IEnumerable some && other is IEnumerable others)
        {
            var (items, newItems) = (some.Cast<object?>().ToList(), others.Cast<object?>().ToList());
            return items.Count == newItems.Count && items.Zip(newItems).All(pair => IsSame(pair.First, pair.Second));
        }

        var members = one.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        return members.Length > 0 && members.Select(member => (member.GetValue(one), member.GetValue(other)))
            .All(pair => pair.Item1 is not (string or ValueType) || Equals(pair.Item1, pair.Item2));
    }

    static bool IsOffScreen(UiRect rect) => !new Rect(0, 0, Screen.Width, Screen.Height).Contains(Sight.Bounds(rect).Centre);

    /// <summary>
    /// The button of the same view that covers this one. Shades, panels and other views cover on purpose, and so does all that lies on a
    /// backdrop.
    /// </summary>
    static SceneObject? CoverOf(Selectable button)
    {
        var bounds = Sight.Bounds((UiRect)button.Transform);
        if (IsLarge(bounds) || Sight.Receiver(bounds.Centre) is not { Transform: UiRect top } cover)
            return null;

        var isOther = !Sight.IsIn(cover, button.Object) && cover.Get<Selectable>() != null && !IsLarge(Sight.Bounds(top));
        return isOther && cover.Get<UIView>(Find.Parents) == button.Object.Get<UIView>(Find.Parents) && !HasPanelBetween(bounds.Centre, cover, button)
            ? cover
            : null;
    }

    static bool HasPanelBetween(Vector2 pixel, SceneObject cover, Selectable button)
    {
        List<SceneObject> hits = [];
        Interface.HitsAt(pixel, hits);
        return hits.TakeWhile(hit => !Sight.IsIn(hit, button.Object)).Any(hit => !Sight.IsIn(hit, cover));
    }

    static bool IsLarge(Rect bounds) => bounds.Width * bounds.Height > Screen.Width * Screen.Height / 8f;

    [GeneratedRegex(@"\{\d+(:[^}]*)?\}")]
    private static partial Regex Placeholder();
}
