using Platform;

namespace Game.UI;

/// <summary>Switches an object on and off.</summary>
public class SceneObjectEnableBinder : AValueBinder<bool>
{
    /// <summary>Neither the binder's own object nor one above it: switched off with it, the binder could never switch it on again.</summary>
    public SceneObject? SceneObject { get; init; }

    public bool Revert { get; init; }

    /// <summary>Keeps the object off until the view is ready.</summary>
    public bool DisableObjectsOnCreate { get; init; }

    protected override void Resolve()
    {
        for (var above = Transform; above != null; above = above.Parent)
            if (above.Object == SceneObject)
                throw new InvalidOperationException($"{this} would switch itself off with \"{SceneObject.Name}\".");

        if (DisableObjectsOnCreate)
            SceneObject?.Active = false;
        base.Resolve();
    }

    protected override void Show(bool value) => SceneObject.Live()?.Active = value != Revert;
}
