using Platform;

namespace Game.UI;

/// <summary>A toggle that shows one object while it is on and another while it is off.</summary>
public sealed class CustomToggle : Toggle
{
    public SceneObject? ActiveSceneObject { get; init; }
    public SceneObject? InactiveSceneObject { get; init; }

    /// <summary>Sets the toggle without telling its listeners.</summary>
    public void SetIsOn(bool value) => SetQuietly(value);

    public void ChangeToggleState() => On = !On;

    protected override void OnWake() => ShowBy(on =>
    {
        ActiveSceneObject.Live()?.Active = on;
        InactiveSceneObject.Live()?.Active = !on;
    });
}
