using Platform;

namespace Game.UI;

/// <summary>A view as its binders see it.</summary>
public interface IBindersNotifier
{
    void AttachBinder(ABinder binder);
    void DetachBinder(ABinder binder);

    /// <summary>Whether the view has its data. Before that, binders only wait.</summary>
    bool ReadyForBind { get; }
}

/// <summary>
/// Brings one value of a view into one element of its template: when the view is ready, and whenever it announces that the value
/// has changed. A name that the view does not have is an error of the template.
/// </summary>
public abstract class ABinder : Component, IChecked
{
    bool resolved, checking;

    /// <summary>The view.</summary>
    public Component Target { get; init; } = null!;

    public string MemberName { get; init; } = "";

    /// <summary>The text that is given to a method with a parameter.</summary>
    public string Params { get; init; } = "";

    /// <summary>Reads the value and shows it.</summary>
    /// <param name="init">True at the first time after enabling.</param>
    public abstract void Bind(bool init);

    /// <summary>The same; a failure is logged and stops nobody.</summary>
    public void SafeBind(bool init)
    {
        try
        {
            Bind(init);
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
    }

    public void Rebind() => SafeBind(false);

    /// <summary>The view announces a change of a member, or of all with "*".</summary>
    public void RebindOnPropertyChanged(string prop)
    {
        if (prop == "*" || prop == MemberName) SafeBind(false);
    }

    public override string ToString() => Target == null
        ? $"{Object?.Name}->{GetType().Name}"
        : $"{Object?.Name}->{GetType().Name} On {TargetName}";

    void IChecked.Check()
    {
        checking = true;
        ResolveOnce();
        checking = false;
    }

    /// <summary>Asks for the members that the binder needs, with the forms of <c>Init</c>.</summary>
    protected abstract void Resolve();

    protected void Init<TResult>(ref Func<TResult>? getter, bool requireGetter = true)
    {
        getter = BoundMember.Getter<TResult>(Target, MemberName, Params, Object);
        if (getter == null) Missing("getter", requireGetter);
    }

    protected void Init<TArg>(ref Action<TArg>? setter, bool requireSetter = false)
    {
        setter = BoundMember.Setter<TArg>(Target, MemberName);
        if (setter == null && requireSetter) Missing("setter", true);
    }

    protected void Init<TArg, TResult>(ref Func<TArg, TResult>? function, bool requireGetter = true)
    {
        function = BoundMember.Function<TArg, TResult>(Target, MemberName);
        if (function == null) Missing("getter", requireGetter);
    }

    protected override void OnWake() => ResolveOnce();

    protected override void OnEnabled()
    {
        if (Target.Live() is IBindersNotifier view)
        {
            view.AttachBinder(this);
            if (!view.ReadyForBind) return;
        }

        SafeBind(true);
    }

    protected override void OnDisabled() => (Target as IBindersNotifier)?.DetachBinder(this);

    string TargetName => $"{Target.Object?.Name}->{Target.GetType().Name}.{MemberName}";

    void ResolveOnce()
    {
        if (resolved) return;

        resolved = true;
        Resolve();
    }

    void Missing(string what, bool isError)
    {
        var message = $"[ABinder] - Init Fail: {TargetName} has no {what}";
        if (isError && checking) throw new InvalidOperationException(message);
        if (isError) Log.Write(LogType.Error, message, this);
    }
}

/// <summary>A binder that shows one value.</summary>
public abstract class ABinder<T> : ABinder
{
    Func<T>? getter;

    public sealed override void Bind(bool init) => Show(getter!());

    protected abstract void Show(T value);
    protected override void Resolve() => Init(ref getter);

    /// <summary>The element that was given, else the one beside the binder.</summary>
    protected TElement Own<TElement>(ref TElement? element) where TElement : class => (element ??= Object.Get<TElement>())
        ?? throw new InvalidOperationException($"{this} has no {typeof(TElement).Name} to show its value.");
}
