using Platform;

namespace Game.UI;

/// <summary>A binder that shows one value.</summary>
public abstract class AValueBinder<TValue> : ABinder
{
    Func<TValue>? getter;

    protected TValue Value => getter != null ? getter() : throw new InvalidOperationException($"{this} has no getter.");

    public override void Bind(bool init) => Show(Value);

    protected abstract void Show(TValue value);

    protected override void Resolve() => Init(ref getter);
}

/// <summary>A binder that shows one value in one element.</summary>
public abstract class AElementBinder<TElement, TValue> : AValueBinder<TValue> where TElement : Component
{
    /// <summary>Unless one is given, the one on the binder's own object.</summary>
    public TElement Element { get; set; } = null!;

    /// <summary>Where a missing element is looked for.</summary>
    protected virtual Find Reach => Find.Own;

    protected override void Resolve()
    {
        Element = Own(Element, Reach);
        base.Resolve();
    }
}
