using Game.Core.Injection;

namespace Game.Core;

public interface IResolve
{
    /// <summary>The instance registered under <paramref name="type"/> here or in an enclosing scope, or none.</summary>
    object? Resolve(Type type);
}

public interface IInject
{
    /// <summary>Fills the members marked with <see cref="InjectAttribute"/>; what is not registered is left as it is.</summary>
    void Inject(object? target);
}

/// <summary>The services of a scope, found by type. A scope asks the one around it for what it lacks.</summary>
public interface IInjector : IInject, IResolve
{
    DescriptionProvider DescriptionProvider { get; }

    /// <summary>Answers requests for <paramref name="type"/> from now on, in place of an earlier registration.</summary>
    void Register(Type type, IResolver resolver);

    void UnRegister(Type type);
    IResolver? GetResolver(Type type, bool includeInParents);
}

/// <summary>Gives the object for a request; <c>injector</c> is the one that was asked, not the one that holds the resolver.</summary>
public interface IResolver
{
    object? Resolve(IInjector injector, Type type);
}

public interface IResolverHook
{
    void OnRegister(IInjector injector);
    void OnUnRegister();
}
