namespace Game.Core.Injection;

[Flags]
public enum MemberKind
{
    Field = 1,
    Property = 2,
    Method = 4,
    Constructor = 8,
    All = 15,
}

/// <summary>Knows for each class which members carry which marks. A scope shares it with all scopes inside.</summary>
public class DescriptionProvider(DescriptionProvider? parent = null)
{
    /// <summary>The base class of all attributes.</summary>
    public static readonly Type AttributeType = typeof(Attribute);

    readonly HashSet<Type> marks = [];
    readonly Dictionary<Type, TypeProvider> byType = [];
    readonly Dictionary<Type, HashSet<TypeProvider>> byMark = [];

    public virtual DescriptionProvider? Parent => parent;

    public virtual void MapAttribute<T>() where T : Attribute => marks.Add(typeof(T));
    public virtual void MapAttribute(Type type) => marks.Add(CheckMark(type));
    public virtual void UnMapAttribute<T>() where T : Attribute => marks.Remove(typeof(T));
    public virtual void UnMapAttribute(Type type) => marks.Remove(CheckMark(type));

    public virtual bool IsMappedAttribute(Type? type, bool inherited) =>
        type != null && (marks.Contains(type) || (inherited && parent != null && parent.IsMappedAttribute(type, inherited: true)));

    public virtual IEnumerable<Type> MappedAttributes(bool inherited) =>
        inherited && parent != null ? marks.Concat(parent.MappedAttributes(true)) : marks;

    /// <summary>The description of a class, made at the first request.</summary>
    public virtual TypeProvider GetProvider(Type type, MemberKind kind) => GetTypeProvider(type, kind) ?? CreateTypeProvider(type, kind);

    public virtual TypeProvider GetProvider<T>(MemberKind kind) => GetProvider(typeof(T), kind);

    public virtual TypeProvider? GetTypeProvider(Type type, MemberKind kind)
    {
        if (!byType.TryGetValue(type, out var provider))
            return parent?.GetTypeProvider(type, kind);
        if (provider.Parsed)
            return provider;

        provider.Parse(kind);
        AddToAttribute(provider);
        return provider;
    }

    public virtual TypeProvider CreateTypeProvider(Type type, MemberKind kind)
    {
        var provider = new TypeProvider(this, type, null, 4);
        ParseProvider(provider, kind);
        return provider;
    }

    public virtual void AddTypeProvider(TypeProvider provider) => byType.Add(provider.Type, provider);

    public virtual TypeProvider AddProvider(TypeProvider provider)
    {
        AddTypeProvider(provider);
        if (provider.Parsed)
            AddToAttribute(provider);
        return provider;
    }

    public virtual void AddProvider(Type type, MemberKind kind) => GetProvider(type, kind);
    public virtual void AddProvider<T>(MemberKind kind) => GetProvider(typeof(T), kind);

    public virtual void ParseProvider(TypeProvider provider, MemberKind kind)
    {
        AddTypeProvider(provider);
        provider.Parse(kind);
        AddToAttribute(provider);
    }

    /// <summary>The descriptions that have this mark on a member or on the class itself.</summary>
    public virtual IReadOnlySet<TypeProvider>? GetProvidersByAttribute<T>() where T : Attribute => byMark.GetValueOrDefault(typeof(T));

    public void AddToAttribute(TypeProvider provider)
    {
        foreach (var mark in provider.MembersAttributes.Concat(provider.TypeAttributes.Select(mark => mark.GetType())))
        {
            if (!byMark.TryGetValue(mark, out var providers))
                byMark.Add(mark, providers = []);
            providers.Add(provider);
        }
    }

    static Type CheckMark(Type type) => type.IsSubclassOf(AttributeType) ? type : throw new ArgumentException(null, nameof(type));
}
