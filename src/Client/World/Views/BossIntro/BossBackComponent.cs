using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>The stage on which a boss is shown, with its name.</summary>
public sealed class BossBackComponent : Component
{
    public Label TextName { get; init; } = null!;

    /// <summary>Carries the name.</summary>
    public Transform? Banner { get; init; }

    public void SetName(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            TextName.Text = name;
    }

    protected override void OnEnabled()
    {
        if (Banner == null)
            return;

        Banner.LocalScale = Vector3.Zero;
        Motions.Scale(Banner, 1, 0.35f).Delay(0.3f).Ease(Ease.OutBack).On(MotionClock.Real);
    }
}
