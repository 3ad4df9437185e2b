using Game.Core.Injection;

namespace Game.Core;

/// <inheritdoc cref="IInjector"/>
public class Injector : IInjector
{
    readonly Dictionary<Type, IResolver> resolvers = [];

    public Injector(IInjector? parent = null)
    {
        Parent = parent;
        if (parent != null)
        {
            DescriptionProvider = parent.DescriptionProvider;
        }
        else
        {
            DescriptionProvider = new DescriptionProvider();
            DescriptionProvider.MapAttribute(typeof(InjectAttribute));
        }

        this.ToValue(typeof(IInjector), this);
        this.ToValue(typeof(IInject), this);
        this.ToValue(this);
    }

    public IInjector? Parent { get; }

    public virtual DescriptionProvider DescriptionProvider { get; }

    public virtual void Register(Type type, IResolver resolver)
    {
        if (resolver == null)
            throw new NullReferenceException();

        resolvers[type] = resolver;
        (resolver as IResolverHook)?.OnRegister(this);
    }

    public virtual void UnRegister(Type type)
    {
        if (resolvers.Remove(type, out var resolver))
            (resolver as IResolverHook)?.OnUnRegister();
    }

    public virtual IResolver? GetResolver(Type type, bool includeInParents) =>
        resolvers.TryGetValue(type, out var resolver) ? resolver
        : includeInParents ? Parent?.GetResolver(type, includeInParents: true)
        : null;

    public virtual object? Resolve(Type type) => GetResolver(type, includeInParents: true)?.Resolve(this, type);

    public virtual void Inject(object? target)
    {
        if (target != null)
            Fill(target, DescriptionProvider.GetProvider(target.GetType(), MemberKind.All));
    }

    void Fill(object target, TypeProvider description)
    {
        if (description.Parent != null)
            Fill(target, description.Parent);

        var members = description.GetByAttribute(typeof(InjectAttribute), autoRelease: true);
        if (members == null)
            return;

        foreach (var member in members)
        {
            if ((member.Kind & (MemberKind.Field | MemberKind.Property)) == 0)
                continue;

            var type = member.Type!;
            if (GetResolver(member.ProviderType!, includeInParents: true) is not { } resolver)
                continue;

            member.SetValue(target, type == member.ProviderType ? resolver.Resolve(this, type) : Later(resolver, type));
        }
    }

    /// <summary>A method of its own, so that only lazy references allocate a closure.</summary>
    object Later(IResolver resolver, Type lazy) => LazyType.Create(lazy, () => resolver.Resolve(this, lazy));
}
