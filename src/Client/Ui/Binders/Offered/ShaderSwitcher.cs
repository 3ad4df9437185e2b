using Platform;

namespace Game;

/// <summary>
/// Offered to templates: gives all sprites, pictures and texts on and below its object one of two sets of materials, the normal or the disabled one.
/// </summary>
public sealed class ShaderSwitcher : Component
{
    public Material? Normal { get; init; }
    public Material? Disable { get; init; }
    public Material? TextNormal { get; init; }
    public Material? TextDisable { get; init; }

    /// <summary>The objects that keep their materials.</summary>
    public SceneObject[] ImmunableObjects { get; init; } = [];

    public bool IsDisable { get; private set; }

    /// <param name="force">Also when it has that look already: for what was added since.</param>
    public void Switch(bool isDisable, bool force = false)
    {
        if (IsDisable == isDisable && !force)
            return;

        IsDisable = isDisable;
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
