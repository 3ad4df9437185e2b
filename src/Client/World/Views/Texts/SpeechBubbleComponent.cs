using System.Numerics;
using Platform;

namespace Game.Worlds.Components;

/// <summary>What a character says. It belongs to the interface, where it can lie over the life bars, and is too small to see until it is scaled.</summary>
public sealed class SpeechBubbleComponent : MonoPoolItem
{
    public Label Text { get; init; } = null!;

    public override void Reset()
    {
        base.Reset();
        Motions.KillAll(Transform);
        Transform.LocalScale = Vector3.Zero;
    }
}
