namespace Utils;

/// <summary>
/// Offered to authors: a value that is made when it is first read. A failure is tried again at the next read. Injected members take the other <c>Lazy</c>.
/// </summary>
public sealed class Lazy<T>(Func<T> factory)
{
    T? value;
    bool initialized;

    public Type Type => typeof(T);

    public T Value
    {
        get
        {
            lock (factory)
            {
                if (!initialized)
                {
                    value = factory();
                    initialized = true;
                }

                return value!;
            }
        }
    }

    public static implicit operator T(Lazy<T> lazy) => lazy.Value;
}
