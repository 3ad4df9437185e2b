using Platform;

namespace Game.UI.Map;

/// <summary>Offered to templates: a painted stretch of a way, in the materials of an open or of a locked one. A clip's events can change them.</summary>
public sealed class MapWayPart : Component
{
    /// <summary>Without one, that of its own object.</summary>
    public Renderer? Renderer { get; set; }

    public Material[] ActveMaterials { get; init; } = [];
    public Material[] LockedMaterials { get; init; } = [];

    public void SetActive(bool isActive) => Renderer.Live()?.Shared = isActive ? ActveMaterials : LockedMaterials;

    public void SetActiveWay() => SetActive(true);
    public void SetLockedWay() => SetActive(false);

    protected override void OnWake() => Renderer ??= Object.Get<Renderer>();
}
