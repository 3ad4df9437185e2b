using Platform;

namespace Game.Worlds.Components;

/// <summary>What a character says. It belongs to the interface, where it can lie over the life bars.</summary>
public sealed class SpeechBubbleComponent : MonoPoolItem
{
    public Label Text { get; init; } = null!;
}
