using Platform;

namespace Game;

/// <summary>
/// Offered to templates: gives all sprites, pictures and texts on and below its object one of two sets of materials, the normal or the disabled one.
/// </summary>
public sealed class ShaderSwitcher : Component
{
    bool isDisabled;

    public Material? Normal { get; init; }
    public Material? Disable { get; init; }
    public Material? TextNormal { get; init; }
    public Material? TextDisable { get; init; }

    /// <summary>The objects that keep their materials.</summary>
    public SceneObject[] ImmunableObjects { get; init; } = [];

    public bool IsDisable { get => isDisabled; set => Switch(value); }
    public bool IsEnable { get => !isDisabled; set => Switch(!value); }

    public void Toggle() => Switch(!isDisabled);

    /// <param name="force">Applies the look even if it is the present one: for objects that were added since.</param>
    public void Switch(bool isDisable, bool force = false)
    {
        if (isDisabled == isDisable && !force)
            return;

        isDisabled = isDisable;
        var (picture, text) = isDisable ? (Disable, TextDisable) : (Normal, TextNormal);
        List<Component> all = [];
        Object.GetAll(all, Find.Children | Find.Inactive);
        foreach (var component in all.Where(component => !ImmunableObjects.Contains(component.Object)))
        {
            if (component is SpriteRenderer sprite)
                sprite.Shared = picture == null ? [] : [picture];
            else if (component is Label label)
                label.Material = text;
            else if (component is Image or RawImage)
                ((Graphic)component).Material = picture;
        }
    }
}

/// <summary>Offered to templates: gives several switchers the same look at once.</summary>
public sealed class ShaderSwitcherCollector : Component
{
    public ShaderSwitcher?[] ShaderSwitchers { get; init; } = [];

    public void SetEnable() => Switch(isDisable: false);
    public void SetDisable() => Switch(isDisable: true);

    void Switch(bool isDisable)
    {
        foreach (var switcher in ShaderSwitchers)
            switcher.Live()?.Switch(isDisable);
    }
}
