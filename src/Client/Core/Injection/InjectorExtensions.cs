using System.Runtime.CompilerServices;
using Game.Core.Injection;

namespace Game.Core;

/// <summary>Short forms for registering and finding services.</summary>
public static class InjectorExtensions
{
    public static T? Resolve<T>(this IResolve injector) => (T?)injector.Resolve(typeof(T));

    /// <summary>Registers the value under its own class, not under the type of the expression.</summary>
    [OverloadResolutionPriority(1)]
    public static void ToValue(this IInjector injector, object value) => injector.Register(value.GetType(), new ValueResolver(value));

    public static void ToValue(this IInjector injector, Type api, object? value) => injector.Register(api, new ValueResolver(value));
    public static void ToValue<T>(this IInjector injector, T value) => injector.Register(typeof(T), new ValueResolver(value));
    public static void ToValue<TApi, TImpl>(this IInjector injector, TImpl value) where TImpl : TApi =>
        injector.Register(typeof(TApi), new ValueResolver(value));
    public static void ToValue<T>(this IInjector injector, Func<T> value) => injector.Register(typeof(T), new DynamicResolver<T>(value));
    public static void ToValue<TApi>(this IInjector injector, Func<object?> value) => injector.Register(typeof(TApi), new DynamicResolver(value));

    public static void ToValue<TApi, TValue>(this IInjector injector, Func<TValue> value) where TValue : TApi =>
        injector.Register(typeof(TApi), new DynamicResolver<TValue>(value));

    /// <summary>A new object for each request.</summary>
    public static void ToFactory<T>(this IInjector injector) => injector.ToFactory(typeof(T));

    public static void ToFactory(this IInjector injector, Type type)
    {
        CheckImpl(type);
        injector.Register(type, new FactoryResolver(type));
    }

    public static void ToFactory<TApi, TImpl>(this IInjector injector) where TImpl : TApi
    {
        CheckImpl<TImpl>();
        injector.Register(typeof(TApi), new FactoryResolver(typeof(TImpl)));
    }

    /// <summary>One object, built at the first request.</summary>
    public static void ToSingleton<T>(this IInjector injector, bool oneInstance = false) => injector.ToSingleton(typeof(T), oneInstance);

    public static void ToSingleton(this IInjector injector, Type type, bool oneInstance = false)
    {
        CheckImpl(type);
        injector.Register(type, new SingletonResolver(type, oneInstance));
    }

    public static void ToSingleton<TApi, TImpl>(this IInjector injector, bool oneInstance = false, bool registerImpl = false) where TImpl : TApi
    {
        CheckImpl<TImpl>();
        var resolver = new SingletonResolver(typeof(TImpl), oneInstance);
        injector.Register(typeof(TApi), resolver);
        if (registerImpl)
            injector.Register(typeof(TImpl), resolver);
    }

    /// <summary>Refuses what cannot be built: interfaces and abstract classes.</summary>
    public static void CheckImpl<T>() => CheckImpl(typeof(T));

    public static void CheckImpl(Type type)
    {
        if (type.IsInterface || type.IsAbstract)
            throw new ArgumentException(null, nameof(type));
    }
}
