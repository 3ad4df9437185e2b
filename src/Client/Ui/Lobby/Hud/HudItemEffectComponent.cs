using System.Numerics;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Game.UI.Views;

/// <summary>What was just spent: a number that sinks from its counter and fades.</summary>
public static class HudItemEffectComponent
{
    const float Way = 80, SinkSeconds = 0.8f, FadeSeconds = 0.4f;

    public static void SetText(int value, UiRect counter)
    {
        var label = counter.AddText($"- {value.ToCommaString()}", Theme.Number).Anchor(Alignment.Centre, 0, 30, 220, 56);
        Motions.MoveAnchored(label.Rect, label.Rect.Anchored - Vector2.UnitY * Way, SinkSeconds).On(MotionClock.Real);
        Motions.Fade(label, 0, FadeSeconds).Delay(SinkSeconds).On(MotionClock.Real).Completed(() => Scene.Destroy(label.Object));
    }
}
