namespace Kalvo.Engine.ECS.Entities;

/// <summary>What a query class asks of one manager: table numbers, and where the component arrays go.</summary>
public sealed class TypeDescriptor(FieldDescriptor[] descriptors, int[] includeTypes, int[] excludeTypes)
{
    public readonly FieldDescriptor[] Descriptors = descriptors;
    public readonly int[] IncludeTypes = includeTypes;
    public readonly int[] ExcludeTypes = excludeTypes;
}

/// <summary>One array field of a query class.</summary>
public readonly struct FieldDescriptor(int componentIndex, Action<object, Array> setFieldValue)
{
    public readonly int ComponentIndex = componentIndex;
    public readonly Action<object, Array> SetFieldValue = setFieldValue;
}
