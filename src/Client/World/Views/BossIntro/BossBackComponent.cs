using Platform;

namespace Game.Worlds.Components;

/// <summary>The stage on which a boss is shown, with its name.</summary>
public sealed class BossBackComponent : Component
{
    public Label TextName { get; init; } = null!;

    public void SetName(string? name)
    {
        if (!string.IsNullOrEmpty(name)) TextName.Text = name;
    }
}
