namespace Game.Core;

/// <summary>
/// A node in the tree of stored values. Its key in the store is made of the keys on the way to it, so each owner keeps its
/// values below a node of its own. What was written or set as default is read from memory; every write is saved at once.
/// </summary>
public class Persistence
{
    readonly Dictionary<string, Persistence> children = [];

    IPersistanceProvider? provider;
    string? fullPath;

    // One value of each kind; a flag is stored as a number.
    int? intCache;
    long? longCache;
    float? floatCache;
    string? stringCache;
    bool stringHasCache;

    /// <summary>A node without a store; <see cref="Initialize"/> gives it one.</summary>
    public Persistence() { }

    /// <summary>The root of a tree over <paramref name="provider"/>.</summary>
    public Persistence(IPersistanceProvider provider) => Initialize(this, null, provider, null);

    public static IReadOnlyList<Type> AvailableTypes { get; } = [typeof(int), typeof(string), typeof(float), typeof(long), typeof(bool)];

    public IPersistanceProvider Provider => provider!;
    public string? FullPath => fullPath;
    public Persistence? Parent { get; private set; }
    public string? Key { get; private set; }

    /// <summary>The node below this one; the same key always gives the same node.</summary>
    public Persistence this[string key] => Child<Persistence>(key);

    public Persistence? GetPersistance(string key) => children.GetValueOrDefault(key);
    public void SetPersistance(string key, Persistence node) => children[key] = node;

    public int IntValue
    {
        get => intCache ?? Provider.GetInt(fullPath!);
        set
        {
            intCache = value;
            Provider.SetInt(fullPath!, value);
            Provider.Save();
        }
    }

    public bool BoolValue
    {
        get => IntValue != 0;
        set => IntValue = value ? 1 : 0;
    }

    public float FloatValue
    {
        get => floatCache ?? Provider.GetFloat(fullPath!);
        set
        {
            floatCache = value;
            Provider.SetFloat(fullPath!, value);
            Provider.Save();
        }
    }

    public string? StringValue
    {
        get => stringHasCache ? stringCache : Provider.GetString(fullPath!);
        set
        {
            stringCache = value;
            stringHasCache = true;
            Provider.SetString(fullPath!, value);
            Provider.Save();
        }
    }

    /// <summary>Stored as two numbers, the upper half under the key with "@32", the lower under the key with "@0".</summary>
    public long LongValue
    {
        get => longCache ?? StoredLong();
        set
        {
            longCache = value;
            Provider.SetInt(GetLeftLongPath(fullPath), (int)GetLeft(value));
            Provider.SetInt(GetRightLongPath(fullPath), (int)GetRight(value));
            Provider.Save();
        }
    }

    public static Persistence Initialize(Persistence node, string? key, IPersistanceProvider provider, Persistence? parent)
    {
        if (node.provider != null)
            throw new InvalidOperationException("Persistence have initialized");

        node.provider = provider;
        node.Key = key;
        node.Parent = parent;
        node.fullPath = parent == null ? key : ConcatPath(parent.fullPath, key);
        return node;
    }

    public static string ConcatPath(string? fullPath, string? key) => $"{fullPath}/{key}";
    public static string GetLeftLongPath(string? path) => path + "@32";
    public static string GetRightLongPath(string? path) => path + "@0";
    public static uint GetLeft(long value) => (uint)(value >> 32);
    public static uint GetRight(long value) => (uint)value;
    public static long CombineToLong(uint left, uint right) => (long)left << 32 | right;

    /// <summary>
    /// Reads the value once, or takes the given one where nothing is stored. A default is not written: a later version of
    /// the game may bring another.
    /// </summary>
    public void SetDefaultValue(object? value)
    {
        switch (value)
        {
            case int number:
                intCache = Provider.GetInt(fullPath!, number);
                break;
            case bool flag:
                intCache = Provider.GetInt(fullPath!, flag ? 1 : 0);
                break;
            case float number:
                floatCache = Provider.GetFloat(fullPath!, number);
                break;
            case string text:
                stringCache = Provider.GetString(fullPath!, text);
                stringHasCache = true;
                break;
            case long number:
                longCache = Provider.HasKey(GetRightLongPath(fullPath)) ? StoredLong() : number;
                break;
            default:
                throw NotSupported(value?.GetType());
        }
    }

    public T? GetValue<T>() => (T?)GetValue(typeof(T));

    public object? GetValue(Type type) =>
        type == typeof(int) ? IntValue
        : type == typeof(bool) ? BoolValue
        : type == typeof(float) ? FloatValue
        : type == typeof(string) ? StringValue
        : type == typeof(long) ? LongValue
        : throw NotSupported(type);

    /// <summary>Writes a value of any supported kind. Null resets the values of all kinds.</summary>
    public void SetValue(object? value)
    {
        switch (value)
        {
            case int number: IntValue = number; break;
            case bool flag: BoolValue = flag; break;
            case float number: FloatValue = number; break;
            case string text: StringValue = text; break;
            case long number: LongValue = number; break;
            case null:
                IntValue = 0;
                BoolValue = false;
                FloatValue = 0;
                StringValue = null;
                LongValue = 0;
                break;
            default: throw NotSupported(value.GetType());
        }
    }

    public void ClearCache()
    {
        intCache = null;
        longCache = null;
        floatCache = null;
        stringCache = null;
        stringHasCache = false;
    }

    protected T Child<T>(string key) where T : Persistence, new()
    {
        if (!children.TryGetValue(key, out var child))
            children.Add(key, child = Initialize(new T(), key, Provider, this));
        return (T)child;
    }

    long StoredLong() => CombineToLong((uint)Provider.GetInt(GetLeftLongPath(fullPath)), (uint)Provider.GetInt(GetRightLongPath(fullPath)));

    static ArgumentException NotSupported(Type? type) => new("type not supported: " + (type?.FullName ?? "null"));
}

/// <summary>A node whose children are of a class of their own.</summary>
public abstract class Persistence<T> : Persistence where T : Persistence, new()
{
    public new T this[string key] => Child<T>(key);
}
