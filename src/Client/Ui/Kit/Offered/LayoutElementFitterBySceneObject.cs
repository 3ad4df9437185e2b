using Platform;

namespace Game.UI;

/// <summary>Offered to templates: keeps its rectangle on top of another one, which may have another parent.</summary>
public sealed class LayoutElementFitterBySceneObject : Component, IUpdate
{
    public UiRect? BaseTransform { get; init; }

    public void Update()
    {
        if (BaseTransform.Live() is not { } source || Transform is not UiRect rect)
            return;

        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (source.AnchorMin, source.AnchorMax, source.Pivot);
        rect.SizeDelta = source.SizeDelta;
        rect.LocalRotation = source.LocalRotation;
        rect.LocalScale = source.LocalScale;
        rect.Position = source.Position;
    }

    protected override void OnWake() => Update();
}
