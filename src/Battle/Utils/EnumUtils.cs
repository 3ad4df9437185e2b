using System.Reflection;

namespace Kalvo.Engine.Utils;

/// <summary>The attributes declared on a member of an enumeration.</summary>
public static class EnumUtils
{
    public static TAttribute? GetAttribute<TAttribute>(Enum value) where TAttribute : Attribute => Member(value).GetCustomAttribute<TAttribute>(false);

    public static TAttribute[] GetAttributes<TAttribute>(Enum value) where TAttribute : Attribute => [.. Member(value).GetCustomAttributes<TAttribute>(false)];

    public static Attribute[] GetAttributes(Enum value) => [.. Member(value).GetCustomAttributes(false).Cast<Attribute>()];

    public static void GetAttributes(Enum value, List<Attribute> result) => result.AddRange(GetAttributes(value));

    static MemberInfo Member(Enum value) =>
        value.GetType().GetField(value.ToString()) ?? throw new ArgumentException($"{value} is not a member of {value.GetType()}");
}
