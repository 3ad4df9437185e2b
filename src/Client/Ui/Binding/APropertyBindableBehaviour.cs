using System.Runtime.CompilerServices;
using Platform;

namespace Game.UI;

/// <summary>Something with values that binders show. It says when it is ready and what has changed.</summary>
public abstract class APropertyBindableBehaviour : MonoPoolItem, IBindersNotifier
{
    readonly List<ABinder> attachedBinders = [];

    // The position of each running announcement in that list. A binder may switch objects on or off, whose binders then join or leave the list,
    // and it may start another announcement. No binder may be skipped because one before it has left.
    readonly List<int> walks = [];

    public virtual bool ReadyForBind { get; private set; }

    /// <summary>True while the view shows old values on purpose.</summary>
    public virtual bool HoldsValues => false;

    /// <summary>The view or part whose <see cref="Build"/> is running: bindings that are written now are its own.</summary>
    internal static APropertyBindableBehaviour? Building { get; private set; }

    public virtual void AttachBinder(ABinder binder) => attachedBinders.Add(binder);

    public virtual void DetachBinder(ABinder binder)
    {
        var index = attachedBinders.IndexOf(binder);
        if (index < 0)
            return;

        attachedBinders.RemoveAt(index);
        for (var i = 0; i < walks.Count; i++)
            if (index < walks[i])
                walks[i]--;
    }

    public void MakeBindReady() => ReadyForBind = true;
    public void MakeBindUnready() => ReadyForBind = false;

    /// <summary>Makes all binders of the value read it again; "*" stands for all values.</summary>
    public void RaisePropertyChanged(string propertyName)
    {
        var walk = walks.Count;
        walks.Add(0);
        while (walks[walk] < attachedBinders.Count)
        {
            var binder = attachedBinders[walks[walk]++];
            if (binder.Target.Live() == null)
                DetachBinder(binder);
            else
                ABinder.Internal.RebindOn(binder, propertyName);
        }

        walks.RemoveAt(walk);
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

    internal void RunBuild()
    {
        var outer = Building;
        Building = this;
        try
        {
            Build((UiRect)Transform);
        }
        finally
        {
            Building = outer;
        }
    }

    /// <summary>For setters: <c>{ get; set => Change(ref field, value); }</c> announces the property when its value is another.</summary>
    protected void Change<T>(ref T field, T value, [CallerMemberName] string property = "")
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        RaisePropertyChanged(property);
    }

    /// <summary>Adds its elements and their bindings. It runs for every copy, before anything is injected or awake.</summary>
    protected virtual void Build(UiRect root) { }
}
