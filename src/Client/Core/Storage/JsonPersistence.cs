using Newtonsoft.Json;

namespace Game.Core;

/// <summary>Keeps one record on the device. A caller that changes the record in place must call <see cref="Save"/>.</summary>
public abstract class JsonPersistence<T> : Controller
{
    [Inject] readonly PersistenceController persistenceController = null!;
    Signal onChange = null!;
    Persistence node = null!;
    T? cache;
    bool didReadCache;

    public ISignalSubsribe OnChange => onChange;
    public PersistenceController PersistenceController => persistenceController;

    /// <summary>The key below which the record is stored.</summary>
    public abstract string PersistenceName { get; }

    public T? Value
    {
        get
        {
            if (didReadCache)
                return cache;

            cache = StoredJson.Read<T>(node.StringValue);
            didReadCache = true;
            return cache;
        }
        set
        {
            cache = value;
            didReadCache = true;
            Save();
        }
    }

    public void Save()
    {
        node.StringValue = JsonConvert.SerializeObject(cache);
        onChange.Fire();
    }

    public virtual void Reset() => Value = default;

    protected override void OnPreinitialize()
    {
        onChange = new Signal(Lifetime);
        node = persistenceController[PersistenceName];
        node.SetDefaultValue("null");
    }
}
