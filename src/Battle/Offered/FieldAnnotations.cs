namespace Kalvo.Engine.Utils;

/// <summary>Offered to authors: an explanation of a field or type.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class DescriptionAttribute(string description) : Attribute
{
    public string Description { get; } = description;
}

/// <summary>Offered to authors: a heading above a field and those that follow it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class HeaderAttribute(string label) : Attribute
{
    public string Label { get; } = label;
}
