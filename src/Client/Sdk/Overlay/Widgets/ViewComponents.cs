using Platform;

namespace PellucorSDK;

/// <summary>An animation that plays while a view waits for an answer.</summary>
public sealed class LoaderView : Component
{
    public const string ANIMATOR_PARAMETER_NAME_LOADING = "Loading";

    public required Animator Animator { get; init; }

    public void ShowLoader() => Animator.Set(ANIMATOR_PARAMETER_NAME_LOADING, true);
    public void HideLoader() => Animator.Set(ANIMATOR_PARAMETER_NAME_LOADING, false);
}

/// <summary>A part that comes and goes with an animation.</summary>
public sealed class AnimatedElement : Component
{
    public const string ANIMATION_PARAMETER_NAME_VISIBLE = "Visible";

    public required Animator Animator { get; init; }

    public void Show() => Animator.Set(ANIMATION_PARAMETER_NAME_VISIBLE, true);
    public void Hide() => Animator.Set(ANIMATION_PARAMETER_NAME_VISIBLE, false);
}

/// <summary>Shows either of two groups of objects.</summary>
public sealed class GroupSwitcher : Component
{
    public List<SceneObject> GroupActive { get; set; } = [];
    public List<SceneObject> GroupDeactive { get; set; } = [];

    public bool IsActive => GroupActive.Find(member => member.Live() != null) is { Active: true };

    public void Switch(bool flag)
    {
        foreach (var member in GroupActive)
            member.Live()?.Active = flag;
        foreach (var member in GroupDeactive)
            member.Live()?.Active = !flag;
    }
}
