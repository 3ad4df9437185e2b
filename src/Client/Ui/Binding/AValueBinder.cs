using Platform;

namespace Game.UI;

/// <summary>A binder that shows one value.</summary>
public abstract class AValueBinder<TValue> : ABinder
{
    Func<TValue>? getter;
    TValue? shown;
    bool hasShown;

    protected TValue Value => getter != null ? getter() : throw new InvalidOperationException($"{this} has no getter.");

    public override void Bind(bool init) => Display(Value);

    public override (object? Shown, object? Value)? Compare() => hasShown ? (shown, Value) : null;

    /// <summary>For binders whose value may hold a text. A binder that is not enabled now reads its value when it is enabled.</summary>
    public void OnLanguageChanged()
    {
        if (ActiveAndEnabled && Target is not IBindersNotifier { ReadyForBind: false })
            Rebind();
    }

    protected void Display(TValue value)
    {
        Remember(value);
        Show(value);
    }

    protected virtual void Remember(TValue value)
    {
        shown = value;
        hasShown = true;
    }

    protected abstract void Show(TValue value);

    protected override void Resolve() => Init(ref getter);
}

/// <summary>A binder that shows one value in one element.</summary>
public abstract class AElementBinder<TElement, TValue> : AValueBinder<TValue> where TElement : Component
{
    /// <summary>The element; if none is given, that on the binder's own object.</summary>
    public TElement Element { get; set; } = null!;

    /// <summary>Where a missing element is looked for.</summary>
    protected virtual Find Reach => Find.Own;

    protected override void Resolve()
    {
        Element = Own(Element, Reach);
        base.Resolve();
    }
}
