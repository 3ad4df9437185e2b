namespace Kalvo.Engine.Utils;

/// <summary>The item screens list this field of a level record.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StatsFieldAttribute : Attribute;

/// <summary>Where the item screens list a field; without it, by its position among the fields.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SortOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
