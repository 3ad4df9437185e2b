using System.Reflection;

namespace Platform;

/// <summary>Calls methods by name, for answers and animation events that come as text.</summary>
static class Messages
{
    static readonly Dictionary<(Type, string), MethodInfo?> known = [];

    public static bool Understands(Type receiver, string method) => MethodOf(receiver, method) != null;

    public static void Call(Component receiver, string method, object? argument)
    {
        if (MethodOf(receiver.GetType(), method) is not { } target) return;

        try
        {
            var parameters = target.GetParameters();
            target.Invoke(receiver, BindingFlags.DoNotWrapExceptions, null, parameters.Length == 0 ? null : [Fit(argument, parameters[0].ParameterType)], null);
        }
        catch (Exception e)
        {
            Log.Exception(e, receiver);
        }
    }

    /// <summary>Numbers may come as another kind of number than the method takes.</summary>
    static object? Fit(object? argument, Type wanted) =>
        argument is IConvertible && wanted.IsPrimitive && argument.GetType() != wanted
            ? Convert.ChangeType(argument, wanted, System.Globalization.CultureInfo.InvariantCulture)
            : argument;

    static MethodInfo? MethodOf(Type receiver, string name)
    {
        if (known.TryGetValue((receiver, name), out var method)) return method;

        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var type = receiver; type != null && method == null && type != typeof(Component); type = type.BaseType)
            method = type.GetMethods(own).FirstOrDefault(m => m.Name == name && m.GetParameters().Length <= 1);
        return known[(receiver, name)] = method;
    }
}
