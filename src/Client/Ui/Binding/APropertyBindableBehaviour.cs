using Platform;

namespace Game.UI;

/// <summary>Something with values that binders show. It says when it is ready and what has changed.</summary>
public abstract class APropertyBindableBehaviour : MonoPoolItem, IBindersNotifier
{
    readonly List<ABinder> attachedBinders = [];

    public virtual bool ReadyForBind { get; private set; }

    public virtual void AttachBinder(ABinder binder) => attachedBinders.Add(binder);
    public virtual void DetachBinder(ABinder binder) => attachedBinders.Remove(binder);

    public void MakeBindReady() => ReadyForBind = true;
    public void MakeBindUnready() => ReadyForBind = false;

    /// <summary>Has the value read again by all who show it; "*" stands for all values.</summary>
    public void RaisePropertyChanged(string propertyName)
    {
        // Binders may come and go on the way.
        for (var i = 0; i < attachedBinders.Count; i++)
        {
            var binder = attachedBinders[i];
            if (binder.Target.Live() == null) attachedBinders.RemoveAt(i--);
            else binder.RebindOnPropertyChanged(propertyName);
        }
    }

    public void RebindAll() => RaisePropertyChanged("*");

    public void MakeBindReadyAndRebindAll()
    {
        MakeBindReady();
        RebindAll();
    }

    public override void Reset()
    {
        base.Reset();
        MakeBindUnready();
    }
}

/// <summary>A part of a view that shows its data for as long as a lifetime that it is given.</summary>
public abstract class ALifetimeInitializeBindableBehaviour : APropertyBindableBehaviour
{
    Lifetime.Definition? definition;

    public Lifetime? Lifetime => definition?.Lifetime;

    /// <summary>Begins anew inside another lifetime. False when it has ended or is the present one.</summary>
    public bool SetLifetime(Lifetime lifetime)
    {
        if (lifetime.IsTerminated)
        {
            Log.Write(LogType.Warning, "Try to init terminated Lifetime", this);
            return false;
        }

        if (definition is { IsTerminated: false } && definition.ParentId == lifetime.Id) return false;

        definition?.Terminate();
        definition = lifetime.DefineNested();
        definition.Lifetime.AddAction(MakeBindUnready);
        OnLifetimeInitialized();
        return true;
    }

    public void ResetDefinition() => definition?.Terminate();

    public override void Reset()
    {
        ResetDefinition();
        base.Reset();
    }

    /// <summary>The lifetime is there: fill in the data here.</summary>
    protected abstract void OnLifetimeInitialized();

    protected override void OnDisabled() => MakeBindUnready();

    protected override void OnDestroyed()
    {
        ResetDefinition();
        base.OnDestroyed();
    }
}
