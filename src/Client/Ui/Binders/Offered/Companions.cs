using Platform;

namespace Game.UI;

/// <summary>Offered to templates: lets a renderer fade with the canvas group above it.</summary>
public sealed class CanvasGroupAlfaToMaterialBinder : Component, IUpdate
{
    float previousAlpha;

    /// <summary>The colour of the material that gets the group's alpha.</summary>
    public string AlphaPropertyName { get; init; } = "";

    public CanvasGroup? CanvasGroup { get; set; }

    /// <summary>Unless one is given, the one on this object, which then gets a material of its own.</summary>
    public Renderer? Mesh { get; set; }

    Material? Material => AlphaPropertyName == "" ? null : Mesh.Live()?.Shared.FirstOrDefault();

    public void Update()
    {
        if (CanvasGroup.Live() is not { } group || Material is not { } material || group.Alpha == previousAlpha)
            return;

        previousAlpha = group.Alpha;
        material.Set(AlphaPropertyName, material.Colour with { A = group.Alpha });
    }

    protected override void OnWake()
    {
        CanvasGroup ??= Object.Get<CanvasGroup>(Find.Parents | Find.Inactive);
        if (Mesh == null)
        {
            Mesh = Object.Get<Renderer>();
            Mesh?.Shared = [.. Mesh.Shared.Select(material => material.Copy())];
        }

        previousAlpha = Material?.GetColour(AlphaPropertyName).A ?? 0;
    }
}

/// <summary>Offered to templates: gives a graphic one alpha while this component is active, and another while it is not.</summary>
public sealed class ChangeGraphicAlphaOnObjectActivation : Component
{
    public Graphic? Widget { get; init; }
    public float OnActive { get; init; } = 1;
    public float OnInactive { get; init; }

    protected override void OnEnabled() => SetAlpha(OnActive);
    protected override void OnDisabled() => SetAlpha(OnInactive);

    void SetAlpha(float alpha) => Widget.Live()?.Colour = Widget!.Colour with { A = alpha };
}

/// <summary>Offered to templates: puts the renderers on and below an object into the sorting layer and order of a canvas.</summary>
public sealed class RendererSortingLayerBinder : Component
{
    /// <summary>Unless one is given, the nearest above.</summary>
    public Canvas? ParentCanvas { get; set; }

    public Renderer? Mesh { get; set; }

    protected override void OnWake()
    {
        Mesh ??= Object.Get<Renderer>();
        ParentCanvas ??= Object.Get<Canvas>(Find.Parents | Find.Inactive);
    }

    protected override void OnEnabled()
    {
        if (ParentCanvas.Live() is not { } canvas || Mesh.Live() is not { } mesh)
            return;

        List<Renderer> renderers = [];
        mesh.Object.GetAll(renderers, Find.Children);
        foreach (var renderer in renderers.Prepend(mesh))
        {
            renderer.SortingLayer = canvas.SortingLayer;
            renderer.SortingOrder = canvas.Order;
        }
    }
}
