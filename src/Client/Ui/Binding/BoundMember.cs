using System.Globalization;
using System.Reflection;
using Platform;
using static Game.UI.ABinder;

namespace Game.UI;

/// <summary>
/// Finds by name what a binder reads or writes. In the view's class a property comes before the methods, and both may be inherited;
/// then the same is tried in each base class, which brings out what is private there.
/// </summary>
static class BoundMember
{
    const BindingFlags Visible = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>The function that gives the value of a member marked as bindable, or none. The text for a method's parameter is read here, once.</summary>
    public static Func<T>? Getter<T>(BindSource source, SceneObject binder) => Search(source, level =>
    {
        if (level.GetProperty(source.MemberName, Visible) is { GetMethod: { } read } property && IsBindable(property))
            return Deliver<T>(source.Target, read);

        return level.GetMember(source.MemberName, MemberTypes.Method, Visible).Cast<MethodInfo>()
            .Where(method => IsBindable(method) && typeof(T).IsAssignableFrom(method.ReturnType))
            .Select(method => BindMethod<T>(source, method, binder))
            .FirstOrDefault(getter => getter != null);
    });

    public static Action<T>? Setter<T>(BindSource source) =>
        Search(source, level => level.GetProperty(source.MemberName, Visible)?.SetMethod?.CreateDelegate<Action<T>>(source.Target));

    public static Func<TArg, TResult>? Function<TArg, TResult>(BindSource source) =>
        Search(source, level => level.GetMethod(source.MemberName, Visible)?.CreateDelegate<Func<TArg, TResult>>(source.Target));

    static T? Search<T>(BindSource source, Func<Type, T?> inClass) where T : Delegate
    {
        for (var level = source.Target?.GetType(); level != null && level != typeof(PlatformObject); level = level.BaseType)
            if (inClass(level) is { } found)
                return found;

        return null;
    }

    static bool IsBindable(MemberInfo member) => member.IsDefined(typeof(BindableAttribute));
    static bool IsEnum(Type type) => type.IsEnum || type == typeof(Enum);

    /// <summary>A member of an enumeration can also be shown as its number.</summary>
    static Func<T> Deliver<T>(object view, MethodInfo read)
    {
        var given = read.ReturnType;
        if (given == typeof(T) || (!given.IsValueType && typeof(T).IsAssignableFrom(given)))
            return read.CreateDelegate<Func<T>>(view);
        if (typeof(T).IsAssignableFrom(given))
            return () => (T)Call(view, read)!;
        if (IsEnum(given) && typeof(T) == typeof(int))
            return () => (T)(object)Convert.ToInt32(Call(view, read), CultureInfo.InvariantCulture);

        var member = $"{read.DeclaringType!.Name}.{read.Name.Replace("get_", "")}";
        throw new InvalidCastException($"{member} gives a {given.Name}, but its binder shows a {typeof(T).Name}.");
    }

    static Func<T>? BindMethod<T>(BindSource source, MethodInfo method, SceneObject binder)
    {
        var parameters = method.GetParameters();
        if (parameters.Length == 0)
            return Deliver<T>(source.Target, method);
        if (parameters.Length > 1 || Argument(method, parameters[0].ParameterType, source.Params, binder) is not { } argument)
            return null;

        object?[] arguments = [argument];
        return () => (T)Call(source.Target, method, arguments)!;
    }

    /// <summary>None when the text is no value of the parameter's kind; a name that its enumeration lacks is a failure.</summary>
    static object? Argument(MethodInfo method, Type kind, string text, SceneObject binder)
    {
        if (kind == typeof(string))
            return text;
        if (kind == typeof(int))
            return int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (kind == typeof(float))
            return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (kind == typeof(bool))
            return bool.TryParse(text, out var flag) ? flag : null;
        if (IsEnum(kind))
            return Enum.Parse(kind.IsEnum ? kind : method.GetCustomAttribute<BindableAttribute>()!.ArgumentType!, text);
        return kind == typeof(PlatformObject) || kind == typeof(SceneObject) ? binder : null;
    }

    static object? Call(object view, MethodInfo method, object?[]? arguments = null) =>
        method.Invoke(view, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
