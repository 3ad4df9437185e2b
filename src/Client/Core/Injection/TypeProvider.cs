using System.Reflection;

namespace Game.Core.Injection;

/// <summary>
/// What the injector knows of one class: its own marked members, grouped by mark, and the description of its base class.
/// Members stand in the order of their declaration: fields, properties, methods, constructors.
/// </summary>
public class TypeProvider(DescriptionProvider provider, Type type, Type? baseType, int memberCapacity) : IEquatable<TypeProvider>
{
    const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static int instanceCount;

    readonly int index = Interlocked.Increment(ref instanceCount);
    readonly Dictionary<Type, List<MemberDescription>> members = [];
    readonly List<Attribute> typeMarks = [];

    /// <summary>Set when parsing begins, so that a class that is reached again meanwhile is not parsed twice.</summary>
    public virtual bool Parsed { get; private set; }

    public virtual TypeProvider? Parent { get; private set; }
    public virtual DescriptionProvider DescriptionProvider => provider;
    public virtual Type Type => type;
    public virtual Type? BaseType => baseType;

    /// <summary>The public constructor with the most parameters; among equals the first.</summary>
    public virtual ConstructorDescription? DefaultConstructor { get; set; }

    public virtual IReadOnlyCollection<Type> MembersAttributes => members.Keys;
    public virtual IReadOnlyList<Attribute> TypeAttributes => typeMarks;
    public virtual IEnumerable<MemberDescription> Members => members.Values.SelectMany(list => list);
    public virtual IEnumerable<ConstructorDescription> Constructors => Members.OfType<ConstructorDescription>();
    public virtual IEnumerable<MethodDescription> Methods => Members.OfType<MethodDescription>();
    public virtual IEnumerable<FieldDescription> Fields => Members.OfType<FieldDescription>();
    public virtual IEnumerable<PropertyDescription> Properties => Members.OfType<PropertyDescription>();
    public virtual IEnumerable<MemberDescription> GetMembers(MemberKind kind) => Members.Where(member => member.Kind == kind);

    /// <summary>The members with a mark, or none. With <paramref name="autoRelease"/> the sequence is pooled and can be walked once.</summary>
    public virtual IEnumerable<MemberDescription>? GetByAttribute(Type mark, bool autoRelease) =>
        !members.TryGetValue(mark, out var list) ? null
        : autoRelease ? MemberSequence.Pop(list, MemberKind.All)
        : list;

    public virtual IEnumerable<MemberDescription>? GetByAttribute(Type mark, MemberKind kind, bool autoRelease) =>
        !members.TryGetValue(mark, out var list) ? null
        : autoRelease ? MemberSequence.Pop(list, kind)
        : list.Where(member => member.Kind == kind);

    public virtual IEnumerable<MemberDescription>? GetByAttribute<T>(bool autoRelease) where T : Attribute => GetByAttribute(typeof(T), autoRelease);

    public virtual IEnumerable<MemberDescription>? GetByAttribute<T>(MemberKind kind, bool autoRelease) where T : Attribute =>
        GetByAttribute(typeof(T), kind, autoRelease);

    public virtual void Parse(MemberKind kind)
    {
        if (Parsed)
            return;

        Parsed = true;

        if (type.BaseType is { } above && above != typeof(object) && above != baseType)
            Parent = provider.GetProvider(above, kind);

        typeMarks.AddRange(Marks(type));
        if (kind.HasFlag(MemberKind.Field))
            Describe(type.GetFields(OwnMembers), (field, mark) => new FieldDescription(field, mark));
        if (kind.HasFlag(MemberKind.Property))
            Describe(type.GetProperties(OwnMembers), (property, mark) => new PropertyDescription(property, mark));
        if (kind.HasFlag(MemberKind.Method))
            Describe(type.GetMethods(OwnMembers), (method, mark) => new MethodDescription(method, mark));
        if (!kind.HasFlag(MemberKind.Constructor))
            return;

        var constructors = type.GetConstructors();
        Describe(constructors, (constructor, mark) => new ConstructorDescription(constructor, mark));
        if (constructors.OrderBy(c => c.MetadataToken).MaxBy(c => c.GetParameters().Length) is { } longest)
            DefaultConstructor = new ConstructorDescription(longest, null);
    }

    public void AddDescription(Type mark, MemberDescription description)
    {
        if (!members.TryGetValue(mark, out var list))
            members.Add(mark, list = new List<MemberDescription>(memberCapacity));
        list.Add(description);
    }

    public virtual bool Equals(TypeProvider? other) => other != null && other.index == index;
    public override bool Equals(object? other) => other?.GetType() == GetType() && Equals((TypeProvider)other);
    public override int GetHashCode() => index;

    // Reflection promises no order; the metadata tokens follow the declaration.
    void Describe<T>(T[] infos, Func<T, Attribute, MemberDescription> describe) where T : MemberInfo
    {
        foreach (var info in infos.OrderBy(info => info.MetadataToken))
            foreach (var mark in Marks(info))
                AddDescription(mark.GetType(), describe(info, mark));
    }

    IEnumerable<Attribute> Marks(MemberInfo info) =>
        Attribute.GetCustomAttributes(info, true).Where(mark => provider.IsMappedAttribute(mark.GetType(), inherited: true));
}
