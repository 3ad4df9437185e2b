using System.Reflection;

namespace Game.Core.Injection;

/// <summary>Offered to authors: calls a method with arguments found by their types.</summary>
public sealed class MethodResolver(MethodInfo methodInfo, object? value, bool optional = false) : IResolver, IResolverHook
{
    MethodInfo? method = methodInfo;
    object? value = value;

    public object? Resolve(IInjector injector, Type type) => Arguments.Invoke(() => method!.Invoke(value, GatherParameterValues(type, injector)));

    public object?[] GatherParameterValues(Type targetType, IInjector injector) =>
        Arguments.Gather(method!.GetParameters(), method.Name, targetType, injector, optional);

    public void OnRegister(IInjector injector) { }

    public void OnUnRegister()
    {
        method = null;
        value = null;
    }
}
