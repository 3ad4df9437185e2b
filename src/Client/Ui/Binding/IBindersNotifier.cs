namespace Game.UI;

/// <summary>A view as its binders see it.</summary>
public interface IBindersNotifier
{
    void AttachBinder(ABinder binder);
    void DetachBinder(ABinder binder);

    /// <summary>Whether the view has its data. Before that, binders only wait.</summary>
    bool ReadyForBind { get; }
}
