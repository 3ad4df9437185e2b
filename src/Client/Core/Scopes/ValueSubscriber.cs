namespace Game.Core;

/// <summary>
/// A value that reports its changes. Listeners receive the whole object and read both <see cref="Current"/> and
/// <see cref="Prev"/>. A value equal to the current one is no change: the earlier object stays.
/// </summary>
public class ValueSubscriber<T>(Lifetime lifetime, T defaultValue)
{
    readonly Signal<ValueSubscriber<T>> onChange = new(lifetime);
    T current = defaultValue;

    public virtual T Current
    {
        get => GetValue();
        set => SetValue(value);
    }

    /// <summary>The value before the last change.</summary>
    public T Prev { get; private set; } = defaultValue;

    public virtual void SubscribeOnChange(Lifetime lifetime, Action<ValueSubscriber<T>> listener) => onChange.Subscribe(lifetime, listener);

    public virtual void SetValue(T value)
    {
        if (EqualityComparer<T>.Default.Equals(current, value))
            return;

        Prev = current;
        current = value;
        onChange.Fire(this);
    }

    public virtual T GetValue() => current;

    /// <summary>Calls the listeners although nothing has changed.</summary>
    public void ForceFire() => onChange.Fire(this);

    public static implicit operator T(ValueSubscriber<T> value) => value.Current;
}
