using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>Names a component that the entities of a query must not have.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class ExcludeAttribute : Attribute
{
    public readonly Type Type;

    public ExcludeAttribute(Type type)
    {
        Contract.IsImplementInterface(type, typeof(IComponent));
        Contract.IsValueType(type);
        Type = type;
    }
}
