using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using Platform;

namespace Game.UI;

/// <summary>
/// Finds by name what a binder reads or writes. The search goes from the view's class to its base classes; in each, properties
/// come before methods.
/// </summary>
static class BoundMember
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<(Type View, string Member, Type Value), MemberInfo[]> readable = new();

    /// <summary>What gives the member's value, or none. The text for a method's parameter is read here, once.</summary>
    public static Func<T>? Getter<T>(Component view, string member, string parameter, SceneObject binder)
    {
        foreach (var info in readable.GetOrAdd((view.GetType(), member, typeof(T)), Readable))
        {
            var getter = info is PropertyInfo property ? Deliver<T>(view, property.GetMethod!) : Method<T>(view, (MethodInfo)info, parameter, binder);
            if (getter != null) return getter;
        }

        return null;
    }

    public static Action<T>? Setter<T>(Component view, string member) => Levels(view.GetType())
        .Select(level => level.GetProperty(member, Own)?.SetMethod)
        .FirstOrDefault(setter => setter != null)?.CreateDelegate<Action<T>>(view);

    public static Func<TArg, TResult>? Function<TArg, TResult>(Component view, string member) => Levels(view.GetType())
        .Select(level => level.GetMethod(member, Own))
        .FirstOrDefault(method => method != null)?.CreateDelegate<Func<TArg, TResult>>(view);

    static MemberInfo[] Readable((Type View, string Member, Type Value) key) =>
    [
        .. Levels(key.View).SelectMany(level => level.GetMember(key.Member, MemberTypes.Property | MemberTypes.Method, Own))
            .Where(info => info.IsDefined(typeof(BindableAttribute)) && (info is PropertyInfo || Fits(((MethodInfo)info).ReturnType, key.Value)))
            .OrderBy(info => Depth(info.DeclaringType!) * -2 + (info is PropertyInfo ? 0 : 1)),
    ];

    static IEnumerable<Type> Levels(Type type)
    {
        for (var level = type; level != null && level != typeof(Component); level = level.BaseType) yield return level;
    }

    static int Depth(Type type) => type.BaseType == null ? 0 : Depth(type.BaseType) + 1;

    static bool Fits(Type delivered, Type wanted) => wanted.IsAssignableFrom(delivered) || IsEnum(delivered);
    static bool IsEnum(Type type) => type.IsEnum || type == typeof(Enum);

    static Func<T> Deliver<T>(object target, MethodInfo getter)
    {
        if (getter.ReturnType == typeof(T)) return getter.CreateDelegate<Func<T>>(target);
        if (!IsEnum(getter.ReturnType)) return (Func<T>?)Delegate.CreateDelegate(typeof(Func<T>), target, getter, false) ?? throw Mismatch(getter, typeof(T));
        if (typeof(T) == typeof(int)) return () => (T)(object)Convert.ToInt32(getter.Invoke(target, null), CultureInfo.InvariantCulture);
        if (typeof(T).IsAssignableFrom(typeof(Enum))) return () => (T)getter.Invoke(target, null)!;
        throw Mismatch(getter, typeof(T));
    }

    static InvalidCastException Mismatch(MethodInfo getter, Type wanted) =>
        new($"{getter.DeclaringType!.Name}.{getter.Name.Replace("get_", "")} gives a {getter.ReturnType.Name}, but its binder shows a {wanted.Name}.");

    static Func<T>? Method<T>(Component view, MethodInfo method, string text, SceneObject binder)
    {
        var parameters = method.GetParameters();
        if (parameters.Length == 0) return Deliver<T>(view, method);
        if (parameters.Length > 1 || Argument(method, parameters[0].ParameterType, text, binder) is not { } argument) return null;

        object?[] arguments = [argument];
        return () => (T)method.Invoke(view, BindingFlags.DoNotWrapExceptions, null, arguments, null)!;
    }

    static object? Argument(MethodInfo method, Type type, string text, SceneObject binder)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(int)) return int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (type == typeof(float)) return float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (type == typeof(bool)) return bool.TryParse(text, out var flag) ? flag : null;
        if (IsEnum(type)) return Enum.Parse(type.IsEnum ? type : method.GetCustomAttribute<BindableAttribute>()!.ArgumentType!, text);
        return type.IsInstanceOfType(binder) ? binder : null;
    }
}
