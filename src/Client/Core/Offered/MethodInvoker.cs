using System.Reflection;

namespace Game.Core.Injection;

/// <summary>Offered to authors: finds methods by their marks.</summary>
public static class MethodAttributeUtil
{
    /// <summary>The methods of a class that carry a mark, those inherited from base classes included.</summary>
    public static IEnumerable<MethodInfo> GetMethods(Type type, Type attribute)
    {
        Assert2.IsSubclassOf(attribute, typeof(Attribute));
        return type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(method => method.IsDefined(attribute, true));
    }
}

/// <summary>Offered to authors: calls every method of an object that carries a mark.</summary>
public static class MethodInvoker<TType, TAttribute> where TType : notnull where TAttribute : Attribute
{
    static List<MethodInfo>? methods;

    public static void Invoke(TType target, params object?[] arguments)
    {
        if (methods == null)
        {
            methods = [.. MethodAttributeUtil.GetMethods(typeof(TType), typeof(TAttribute))];
            Assert2.IsTrue(methods.Count > 0);
        }

        foreach (var method in methods)
            Arguments.Invoke(() => method.Invoke(target, arguments));
    }
}
