using Platform;

namespace Game.UI;

/// <summary>
/// Brings one value of a view into one element of its template: when the view is ready, and whenever it announces that the value
/// has changed. Names are looked up once. A name that the view lacks keeps a template from being built; on a binder that is added
/// to a living object it is logged.
/// </summary>
public abstract class ABinder : Component, IChecked
{
    bool resolved, inTemplate;

    /// <summary>The view.</summary>
    public Component Target { get; set; } = null!;

    public string MemberName { get; init; } = "";

    /// <summary>The text that is given to a method with a parameter.</summary>
    public string Params { get; init; } = "";

    /// <summary>Code of the view that stands in for a member found by name.</summary>
    internal BoundCode? Code { get; set; }

    BindSource OwnSource => new(Target, Code?.Text ?? MemberName, Params);

    /// <summary>Has the binders of an object read their values again.</summary>
    public static void Bind(SceneObject owner) => RebindAll(owner, Find.Own);

    /// <summary>Has the binders of an object and of all active ones below it read their values again.</summary>
    public static void BindBroadcast(SceneObject owner) => RebindAll(owner, Find.Children);

    /// <summary>Reads the value and shows it.</summary>
    /// <param name="init">True at the first time after enabling.</param>
    public abstract void Bind(bool init);

    /// <summary>Reads the value and shows it; a failure is logged and doesn't stop the other binders.</summary>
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
        if (prop == "*" || prop == MemberName || Code?.DependsOn(prop) == true)
            Rebind();
    }

    /// <summary>The value that shows, and the view's present one. They differ when nobody has announced a change.</summary>
    public virtual (object? Shown, object? Value)? Compare() => null;

    public override string ToString() => $"{Object?.Name}->{GetType().Name}{(Target == null ? "" : $" On {OwnSource}")}";

    void IChecked.Check()
    {
        inTemplate = true;
        ResolveOnce();
    }

    /// <summary>Finds the elements that the binder needs, and the view's members with the forms of <c>Init</c>.</summary>
    protected abstract void Resolve();

    protected void Init<TResult>(ref Func<TResult>? getter, bool requireGetter = true) => Init(ref getter, OwnSource, requireGetter);
    protected void Init<TArg>(ref Action<TArg>? setter, bool requereSetter) => Init(ref setter, OwnSource, requereSetter);
    protected void Init<TArg, TResult>(ref Func<TArg, TResult>? function, bool requireGetter = true) => Init(ref function, OwnSource, requireGetter);

    protected void Init<TResult>(ref Func<TResult>? getter, BindSource source, bool requireGetter)
    {
        getter = Code?.Getter as Func<TResult> ?? Search(source, "getter", requireGetter, () => BoundMember.Getter<TResult>(source, Object));
        if (getter == null && !requireGetter)
            Log.Write(LogType.Log, $"[ABinder] - Property {source} has no getter. Binder get logic will not work.", this);
    }

    protected void Init<TArg>(ref Action<TArg>? setter, BindSource source, bool requereSetter) =>
        setter = Code?.Setter as Action<TArg> ?? Search(source, "setter", requereSetter, () => BoundMember.Setter<TArg>(source));

    protected void Init<TArg, TResult>(ref Func<TArg, TResult>? function, BindSource source, bool requireGetter) =>
        function = Search(source, "getter", requireGetter, () => BoundMember.Function<TArg, TResult>(source));

    /// <summary>The element that was given, else the one beside the binder.</summary>
    protected TElement Own<TElement>(TElement? given, Find where = Find.Own) where TElement : class =>
        given ?? Object.Get<TElement>(where) ?? throw new InvalidOperationException($"{this} has no {typeof(TElement).Name} to show its value.");

    protected override void OnWake() => ResolveOnce();

    protected override void OnEnabled()
    {
        if (Target is IBindersNotifier view)
        {
            view.AttachBinder(this);
            if (!view.ReadyForBind)
                return;
        }

        SafeBind(true);
    }

    protected override void OnDisabled() => (Target as IBindersNotifier)?.DetachBinder(this);

    static void RebindAll(SceneObject owner, Find where)
    {
        List<ABinder> binders = [];
        owner.GetAll(binders, where);
        foreach (var binder in binders)
            binder.Rebind();
    }

    void ResolveOnce()
    {
        if (resolved)
            return;

        resolved = true;
        Resolve();
    }

    T? Search<T>(BindSource source, string kind, bool isRequired, Func<T?> search) where T : Delegate
    {
        try
        {
            if (search() is { } found)
                return found;
        }
        catch (Exception e) when (!inTemplate)
        {
            Log.Exception(e, this);
        }

        if (!isRequired)
            return null;

        var message = $"[ABinder] - Init Fail: {source} has no {kind}";
        if (inTemplate)
            throw new InvalidOperationException(message);

        Log.Write(LogType.Error, message, this);
        return null;
    }

    public static class Internal
    {
        public static void RebindOn(ABinder binder, string propertyName) => binder.RebindOnPropertyChanged(propertyName);
    }

    /// <summary>A member of a view, with the text for its parameter.</summary>
    public readonly record struct BindSource(Component Target, string MemberName, string Params = "")
    {
        public override string ToString() => $"{Target?.Object?.Name}->{Target?.GetType().Name}.{MemberName}";
    }
}
