using System.Reflection;

namespace Game.Core.Injection;

/// <summary>A marked member: what it is called, what it asks for, how it is written.</summary>
public abstract class MemberDescription(MemberInfo member, Attribute? attribute)
{
    public string Name { get; set; } = member.Name;
    public Attribute? Attribute { get; set; } = attribute;
    public MemberInfo MemberInfo { get; set; } = member;

    public abstract MemberKind Kind { get; }

    /// <summary>The declared type.</summary>
    public virtual Type? Type => null;

    /// <summary>The type to look up: for a lazy reference the inner one.</summary>
    public virtual Type? ProviderType => null;

    public virtual void Apply(object target, Type targetType, IInjector injector) { }
    public abstract void SetValue(object target, object? value);
    public abstract object? GetValue(object target);
}

public sealed class FieldDescription(FieldInfo info, Attribute attribute) : MemberDescription(info, attribute)
{
    public override MemberKind Kind => MemberKind.Field;
    public override Type Type => info.FieldType;
    public override Type ProviderType { get; } = LazyType.Asked(info.FieldType);

    public override void SetValue(object target, object? value) => info.SetValue(target, value);
    public override object? GetValue(object target) => info.GetValue(target);

    public override void Apply(object target, Type targetType, IInjector injector) =>
        SetValue(target, injector.GetResolver(ProviderType, includeInParents: true)!.Resolve(injector, targetType));
}

public sealed class PropertyDescription(PropertyInfo property, Attribute attribute) : MemberDescription(property, attribute)
{
    public override MemberKind Kind => MemberKind.Property;
    public override Type Type => property.PropertyType;
    public override Type ProviderType { get; } = LazyType.Asked(property.PropertyType);

    public override void SetValue(object target, object? value) => Arguments.Invoke(() =>
    {
        property.SetValue(target, value);
        return true;
    });

    public override object? GetValue(object target) => Arguments.Invoke(() => property.GetValue(target));

    public override void Apply(object target, Type targetType, IInjector injector) =>
        SetValue(target, injector.GetResolver(ProviderType, includeInParents: true)!.Resolve(injector, targetType));
}

public abstract class MethodBaseDescription(MethodBase method, Attribute? attribute) : MemberDescription(method, attribute)
{
    readonly ParameterInfo[] parameters = method.GetParameters();

    public override void SetValue(object target, object? value) => throw new NotImplementedException();
    public override object? GetValue(object target) => throw new NotImplementedException();

    public override void Apply(object target, Type targetType, IInjector injector) =>
        Arguments.Invoke(() => method.Invoke(target, GetParameterValues(targetType, injector)));

    public virtual object?[] GetParameterValues(Type targetType, IInjector injector) =>
        Arguments.Gather(parameters, method.Name, targetType, injector, optional: false);
}

public sealed class MethodDescription(MethodInfo method, Attribute attribute) : MethodBaseDescription(method, attribute)
{
    public override MemberKind Kind => MemberKind.Method;
    public MethodInfo Info => method;
    public Type ReturnType => method.ReturnType;
}

public sealed class ConstructorDescription(ConstructorInfo constructor, Attribute? attribute) : MethodBaseDescription(constructor, attribute)
{
    public override MemberKind Kind => MemberKind.Constructor;

    public object CreateInstance(Type type, IInjector injector)
    {
        var arguments = GetParameterValues(type, injector);
        return Arguments.Invoke(() => constructor.Invoke(arguments));
    }
}
