using System.Globalization;
using System.Reflection;

namespace Platform;

/// <summary>Calls methods by name, for answers and animation events that come as text.</summary>
static class Messages
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>A method, and the type of its parameter if it has one.</summary>
    readonly record struct Listener(MethodInfo Method, Type? Takes);

    static readonly Dictionary<(Type, string), Listener[]> known = [];

    public static bool Understands(Type receiver, string method) => ListenersOf(receiver, method).Length > 0;

    /// <summary>
    /// Calls the method of that name. Where there are several, those are called that can take the argument; a single one that can't is an
    /// error.
    /// </summary>
    public static void Call(Component receiver, string method, object? argument)
    {
        var listeners = ListenersOf(receiver.GetType(), method);
        foreach (var (target, takes) in listeners)
        {
            if (listeners.Length > 1 && takes?.IsInstanceOfType(argument) == false)
                continue;

            try
            {
                target.Invoke(receiver, BindingFlags.DoNotWrapExceptions, null, takes == null ? null : [Fit(argument, takes)], null);
            }
            catch (Exception e)
            {
                Log.Exception(e, receiver);
            }
        }
    }

    /// <summary>Numbers may come as another kind of number than the method takes.</summary>
    static object? Fit(object? argument, Type wanted) =>
        argument is IConvertible && wanted.IsPrimitive ? Convert.ChangeType(argument, wanted, CultureInfo.InvariantCulture) : argument;

    static Listener[] ListenersOf(Type receiver, string name)
    {
        if (known.TryGetValue((receiver, name), out var listeners))
            return listeners;

        List<Listener> found = [];
        for (var type = receiver; type != typeof(Component); type = type.BaseType!)
            found.AddRange(type.GetMethods(Declared)
                .Where(method => method.Name == name && method.GetParameters().Length <= 1)
                .Select(method => new Listener(method, method.GetParameters().FirstOrDefault()?.ParameterType)));

        // What a derived class overrides or hides is not called again.
        return known[(receiver, name)] = [.. found.DistinctBy(listener => listener.Takes)];
    }
}
