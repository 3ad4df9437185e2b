using System.Numerics;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Views;

/// <summary>An amount on the top bar, with its icon and the plus that leads to the shop.</summary>
public sealed class HudCounter : Component
{
    const float CountDelay = 1.2f, CountSeconds = 0.8f;
    const int LargestInFull = 99_999_999;

    Bar? bar;
    Label label = null!;

    public UiRect Icon { get; private init; } = null!;
    public Button Plus { get; private init; } = null!;

    /// <summary>How much of it comes back by itself. There can be more.</summary>
    public int Limit { get; set; }

    /// <summary>The amount that shows, or up to which it is counting.</summary>
    public int Amount { get; private set; }

    public static HudCounter Add(UiRect row, string name, string icon, Action onPlus, bool isLimited = false)
    {
        var pill = row.AddPicture("bar/pill").PreferredSize(256, 64, share: 1).Named($"{name} counter").Rect;
        var bar = isLimited ? pill.AddBar("blue").Fill(24, 0, 24) : null;
        var plus = pill.AddPart($"More {name}").Anchor(Alignment.Right, 16, 0, 84, 84);
        plus.Pivot = new(0.5f);
        plus.Anchored = new(-26, 0);
        plus.AddIcon("round/green", 42, 42, 60);
        plus.AddIcon("glyph/plus", 42, 40, 36);
        return pill.Object.Add(new HudCounter
        {
            bar = bar,
            label = pill.AddText("", Theme.Number).Fill(50, 0, 58),
            Icon = pill.AddIcon(icon, 8, 32, 82).Rect,
            Plus = plus.OnTap(onPlus),
        });
    }

    public void Show(int amount)
    {
        Motions.KillAll(this);
        Write(Amount = amount);
    }

    /// <summary>Counts up, once the icons that fly to the counter have arrived.</summary>
    public void CountUp(int from, int to)
    {
        Show(from);
        Amount = to;
        Motions.Value(from, to, CountSeconds, Write, this).Delay(CountDelay).On(MotionClock.Real);
    }

    /// <summary>An icon swells, and throbs for as many things as arrive.</summary>
    public static void Pulse(UiRect icon, float delay, int repeats = 0)
    {
        Motions.KillAll(icon);
        var throbs = repeats / 2 / 2 * 2;
        var held = throbs > 0 ? 0.6f : 0;
        Motions.Value(0f, 0.5f + held, 0.5f + held, time => icon.LocalScale = new Vector3(ScaleAt(time)), icon)
            .Ease(Ease.Linear).Delay(delay).On(MotionClock.Real).Killed(() => icon.LocalScale = Vector3.One);

        float ScaleAt(float time) =>
            time <= 0.25f ? 1 + time
            : time < 0.25f + held ? 1.25f - 0.15f * MathF.Abs(MathF.Sin((time - 0.25f) / held * throbs * MathF.PI / 2))
            : 1.5f + held - time;
    }

    void Write(int amount)
    {
        label.Text = (amount <= LargestInFull ? amount.ToCommaString() : amount.ToResourceString(shortFormat: true)) + (bar != null ? $"/{Limit}" : "");
        bar?.Value = (float)amount / Limit;
    }
}
