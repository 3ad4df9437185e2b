namespace Game.Worlds;

/// <summary>One value of the play session that is kept on the device, below a node that is named after the model's class.</summary>
public abstract class WorldStatModel<T> : Controller
{
    [Inject] protected readonly PersistenceController PersistenceController = null!;

    protected Persistence WorldPersistence { get; private set; } = null!;
    protected PersistenceValueSubscriber<T> Subscriber { get; private set; } = null!;

    protected override void OnPreinitialize()
    {
        WorldPersistence = PersistenceController[GetType().Name];
        Subscriber = GetSubscriber();
    }

    protected abstract PersistenceValueSubscriber<T> GetSubscriber();

    /// <summary>The model's own value lies in a child that repeats the name of the node.</summary>
    protected PersistenceValueSubscriber<T> OwnValue(T defaultValue) => new(Lifetime, WorldPersistence[GetType().Name], defaultValue);
}

static class ValueSubscriberEx
{
    /// <summary>A signal that carries each new value.</summary>
    public static Signal<T> ToSignal<T>(this ValueSubscriber<T> value, Lifetime lifetime)
    {
        var signal = new Signal<T>(lifetime);
        value.SubscribeOnChange(lifetime, changed => signal.Fire(changed.Current));
        return signal;
    }
}
