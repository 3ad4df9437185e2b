using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Game.Core.Injection;

/// <summary>Answers with a ready object. The scopes of the client register nothing else.</summary>
public sealed class ValueResolver(object? value) : IResolver, IResolverHook
{
    object? value = value;

    public object? Resolve(IInjector injector, Type type) => value;
    public void OnRegister(IInjector injector) { }
    public void OnUnRegister() => value = null;
}

/// <summary>Asks a function at each request.</summary>
public sealed class DynamicResolver : IResolver, IResolverHook
{
    Func<Type, object?>? provider;

    public DynamicResolver(Func<object?> valueProvider) => provider = _ => valueProvider();
    public DynamicResolver(Func<Type, object?> valueProvider) => provider = valueProvider;

    public object? Resolve(IInjector injector, Type type) => provider!(type);
    public void OnRegister(IInjector injector) { }
    public void OnUnRegister() => provider = null;
}

/// <inheritdoc cref="DynamicResolver"/>
public sealed class DynamicResolver<T>(Func<T> valueProvider) : IResolver, IResolverHook
{
    Func<T>? provider = valueProvider;

    public object? Resolve(IInjector injector, Type type) => provider!();
    public void OnRegister(IInjector injector) { }
    public void OnUnRegister() => provider = null;
}

/// <summary>Builds and fills a new object at each request.</summary>
public sealed class FactoryResolver(Type value) : IResolver, IResolverHook
{
    Type? value = value;

    public object? Resolve(IInjector injector, Type type)
    {
        var instance = Create(injector, type);
        injector.Inject(instance);
        return instance;
    }

    /// <summary>Builds an object through its marked constructor, else the longest public one, and leaves its members alone.</summary>
    public object? Create(IInjector injector, Type type)
    {
        var description = injector.DescriptionProvider.GetProvider(value!, MemberKind.All);
        var constructor = description.GetByAttribute(typeof(InjectAttribute), autoRelease: false)?.OfType<ConstructorDescription>().FirstOrDefault()
            ?? description.DefaultConstructor;

        return constructor != null ? constructor.CreateInstance(value!, injector) : Activator.CreateInstance(value!, true);
    }

    public void OnRegister(IInjector injector) { }
    public void OnUnRegister() => value = null;
}

/// <summary>Builds one object at the first request and keeps it.</summary>
/// <param name="value">The class to build.</param>
/// <param name="oneInstance">Requests under another type take the object registered under the class itself.</param>
public sealed class SingletonResolver(Type value, bool oneInstance) : IResolver, IResolverHook
{
    Type? value = value;
    object? instance;

    public object? Resolve(IInjector injector, Type type)
    {
        if (instance != null)
            return instance;
        if (oneInstance && type != value && value != null)
            instance = injector.Resolve(value);
        if (instance != null)
            return instance;

        // Kept before it is filled, so that services that need each other find this very object.
        instance = new FactoryResolver(value!).Create(injector, type);
        injector.Inject(instance);
        return instance;
    }

    public void OnRegister(IInjector injector) { }
    public void OnUnRegister() => value = null;
}

/// <summary>Finds the arguments of constructors and methods among the services.</summary>
static class Arguments
{
    public static object?[] Gather(ParameterInfo[] parameters, string method, Type targetType, IInjector injector, bool optional)
    {
        var values = new object?[parameters.Length];
        for (var i = 0; i < values.Length; i++)
        {
            var parameter = parameters[i];
            var declared = parameter.ParameterType;
            var asked = LazyType.Asked(declared);

            if (injector.GetResolver(asked, includeInParents: true) is { } resolver)
                values[i] = asked == declared ? resolver.Resolve(injector, targetType)
                    : LazyType.Create(declared, () => resolver.Resolve(injector, targetType));
            else if (parameter.HasDefaultValue)
                values[i] = parameter.DefaultValue;
            else if (!optional)
                throw new InvalidOperationException(
                    $"Injector is missing a mapping to handle constructor injection into target type '{targetType.FullName}'. \n" +
                    $"Target dependency: {declared.FullName}, method: {method}, parameter: {i + 1}");
        }

        return values;
    }

    /// <summary>Calls through reflection. An exception of the called code reaches the caller as it is, not wrapped.</summary>
    public static T Invoke<T>(Func<T> call)
    {
        try
        {
            return call();
        }
        catch (TargetInvocationException e) when (e.InnerException != null)
        {
            ExceptionDispatchInfo.Throw(e.InnerException);
            throw;
        }
    }
}
