using System.Runtime.CompilerServices;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI;

/// <summary>Timers, progress and badges: small things that show a number.</summary>
public static class Meters
{
    const string Value = "value";
    const int LargestCount = 99;

    /// <summary>The time that is left, such as "2h 14m", read once a second.</summary>
    public static UiRect AddTimerPill(this UiRect parent, Func<TimeSpan> value, [CallerArgumentExpression(Value)] string code = "") =>
        parent.AddTimerPill(() => value() is { TotalSeconds: >= 1 } left ? left.ToTimeStringShort(TypeFormatTime.Days, 2) : $"0{ScriptLocalization.s}", code);

    /// <summary>A timer with a text of one's own. The pill is as wide as its text, in the middle of the place that it is given.</summary>
    public static UiRect AddTimerPill(this UiRect parent, Func<string?> value, [CallerArgumentExpression(Value)] string code = "")
    {
        var place = parent.AddPart("Timer").DefaultSize(240, 60);
        var pill = place.AddPicture("bar/pill").Anchor(Alignment.Centre, 0, 0, 240, 56).Rect;
        pill.Object.Add(new HorizontalGroup { Padding = new Margins(10, 6, 24, 6), Spacing = 10, Alignment = Alignment.Centre });
        pill.Object.Add(new SizeFitter { Width = SizeFit.Preferred });
        pill.AddPicture("glyph/clock").PreferredSize(44).KeepsAspect = true;
        pill.AddText(value, Theme.Label, code: code).EverySecond();
        return place;
    }

    /// <summary>A text on a pill of its own width, so that it can be read on any ground.</summary>
    public static UiRect AddPill(this UiRect parent, Func<string?> value, TextStyle style, [CallerArgumentExpression(Value)] string code = "")
    {
        var pill = parent.AddPicture("bar/pill").Rect;
        pill.Object.Add(new HorizontalGroup { Padding = new Margins(28, 4, 28, 8), Alignment = Alignment.Centre });
        pill.Object.Add(new SizeFitter { Width = SizeFit.Preferred });
        pill.AddText(value, style, code: code);
        return pill;
    }

    /// <summary>A bar with "3/10" on it, which turns green when it is full.</summary>
    public static Bar AddProgressBar(
        this UiRect parent, Func<(long Done, long Goal)> value, EButtonColor color = EButtonColor.Gold, [CallerArgumentExpression(Value)] string code = "")
    {
        var bar = parent.AddBar(color.Material()).DefaultSize(420, 46);
        var count = ((UiRect)bar.Transform).AddText("", Theme.Mark).Fill(12, 0, 12);
        return bar.Bind(value, progress =>
        {
            var isFull = progress.Done >= progress.Goal;
            bar.Value = isFull ? 1 : (float)progress.Done / progress.Goal;
            bar.Filled.Object.Get<Image>()!.Sprite = Sprite.Of($"bar/fill-{(isFull ? EButtonColor.Green : color).Material()}");
            count.Text = $"{Math.Min(progress.Done, progress.Goal).ToResourceString()}/{progress.Goal.ToResourceString()}";
        }, code);
    }

    /// <summary>A red count on the upper right corner of a button, a tab or a tile; there is none at 0. Returns what it sits on.</summary>
    public static T WithBadge<T>(this T part, Func<int> value, [CallerArgumentExpression(Value)] string code = "") where T : Component =>
        part.WithBadge(() => value() is > 0 and var count ? $"{count}" : null, EButtonColor.Red, code);

    /// <summary>A red badge with "!", for news that has no count.</summary>
    public static T WithBadge<T>(this T part, Func<bool> value, [CallerArgumentExpression(Value)] string code = "") where T : Component =>
        part.WithBadge(() => value() ? "!" : null, EButtonColor.Red, code);

    /// <summary>A badge with a short text, such as "-40%" or a count, of which it shows no more than "99+"; there is none without a text.</summary>
    public static T WithBadge<T>(this T part, Func<string?> value, EButtonColor color, [CallerArgumentExpression(Value)] string code = "") where T : Component
    {
        var text = ((UiRect)part.Transform).AddBadge(color.Material(), "", 0, 0).Bind(Shown, code);
        text.Transform.Parent!.Named("Badge").Anchor(Alignment.TopRight, 12, -18, 52, 52).IgnoreLayout().ShowIf(() => !string.IsNullOrEmpty(value()), code);
        return part;

        string? Shown()
        {
            var full = value();
            return int.TryParse(full, out var count) && count > LargestCount ? $"{LargestCount}+" : full;
        }
    }
}
