using Platform;

namespace Game.UI;

/// <summary>Shows one of two groups of objects.</summary>
public sealed class GroupSwitcher : Component
{
    public SceneObject?[] GroupActive { get; init; } = [];
    public SceneObject?[] GroupDeactive { get; init; } = [];

    public bool IsActive => Array.Find(GroupActive, member => member.Live() != null)?.Active ?? false;

    public void Switch(bool flag)
    {
        GroupActive.SetActive(flag);
        GroupDeactive.SetActive(!flag);
    }
}
