namespace Game.UI;

/// <summary>A page of a window or of the menu.</summary>
public abstract class ATab : ALifetimeInitializeBindableBehaviour
{
    /// <summary>Whether the page shows the latest state whenever it appears.</summary>
    public virtual bool UpdateOnEnable { get; private set; }

    public bool SetLifetime(Lifetime lifetime, bool updateOnEnable)
    {
        var isNew = SetLifetime(lifetime);
        UpdateOnEnable = updateOnEnable;
        return isNew;
    }

    public virtual void UpdateView() { }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (UpdateOnEnable)
            UpdateView();
    }
}
