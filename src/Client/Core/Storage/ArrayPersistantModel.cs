using Newtonsoft.Json;

namespace Game.Core;

/// <summary>
/// Keeps a list of values on the device. Setting never compares: it writes, keeps the caller's own array and fires
/// <see cref="OnChange"/>. A caller that changes an element in place must set the array again.
/// </summary>
public abstract class ArrayPersistantModel<T> : Controller
{
    [Inject] public PersistenceController PersistenceController = null!;
    Signal onChange = null!;
    Persistence node = null!;
    T[]? cache;

    public ISignalSubsribe OnChange => onChange;

    /// <summary>The key below which the values are stored.</summary>
    public abstract string PersistanceName { get; }

    public T[] Values
    {
        get => cache ??= [.. (StoredJson.Read<T[]>(node.StringValue) ?? []).Where(value => value is not null)];
        set
        {
            node.StringValue = JsonConvert.SerializeObject(value);
            cache = value;
            onChange.Fire();
        }
    }

    public virtual void Clear() => Values = [];

    protected override void OnPreinitialize()
    {
        onChange = new Signal(Lifetime);
        node = PersistenceController[PersistanceName];
        node.SetDefaultValue("[]");
    }
}
