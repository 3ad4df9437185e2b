namespace Platform;

/// <summary>Fades and switches everything below its object together.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>Multiplied with the opacity of all below.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the player may use the elements below.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            ShowStates();
        }
    }
    bool interactable = true;

    /// <summary>Whether the pointer stops at what lies below, or goes through all of it.</summary>
    public bool BlocksPointer { get; set; } = true;

    protected override void OnEnabled() => ShowStates();

    protected override void OnDisabled() => ShowStates();

    void ShowStates()
    {
        if (Object is not { ActiveInScene: true })
            return;

        List<Selectable> below = [];
        Object.GetAll(below, Find.Children);
        foreach (var selectable in below)
            selectable.ShowState();
    }
}
