using System.Reflection;

namespace Game.Core.Injection;

/// <summary>A service that is looked up when it is first read. Declare a marked member as <c>Lazy&lt;T&gt;</c> to get one.</summary>
public sealed class Lazy<T>(Func<object?> factory)
{
    T? value;
    bool initialized;

    public T? Value
    {
        get
        {
            lock (factory)
            {
                if (!initialized)
                {
                    value = (T?)factory();
                    initialized = true;
                }

                return value;
            }
        }
    }

    public static implicit operator T?(Lazy<T> lazy) => lazy.Value;
}

static class LazyType
{
    /// <summary>The type that a member asks for: the inner one of a lazy reference, else the declared one.</summary>
    public static Type Asked(Type declared) =>
        declared.IsGenericType && declared.GetGenericTypeDefinition() == typeof(Lazy<>) ? declared.GetGenericArguments()[0] : declared;

    public static object Create(Type lazy, Func<object?> factory) =>
        Activator.CreateInstance(lazy, BindingFlags.Public | BindingFlags.Instance, null, [factory], null)!;
}
