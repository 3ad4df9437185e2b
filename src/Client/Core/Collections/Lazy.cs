namespace Utils;

/// <summary>A value that is made when it is first read. A failure is tried again at the next read.</summary>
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
