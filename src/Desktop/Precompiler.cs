using System.Reflection;
using System.Runtime.CompilerServices;

namespace Desktop;

/// <summary>
/// .NET compiles each method when it is first called, which is most of what a start, a window's first opening and a first hit cost. This does it
/// beforehand, on spare cores, while the splash screen shows. Generic code is left to its first call.
/// </summary>
public static class Precompiler
{
    const int MaxThreads = 3;

    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>About in the order in which a start needs them.</summary>
    static readonly string[] assemblies = ["Platform", "Newtonsoft.Json", "Client", "Material.Icons", "Server", "Tolvane", "Protocol",
        "Battle", "Aether.Physics2D"];

    public static Task Start()
    {
        var types = System.Collections.Concurrent.Partitioner.Create(assemblies.SelectMany(name => Assembly.Load(name).GetTypes()));
        var threads = Math.Clamp(Environment.ProcessorCount - 2, 1, MaxThreads);
        return Task.WhenAll(types.GetPartitions(threads).Select(share => Task.Factory.StartNew(() =>
        {
            while (share.MoveNext())
                Compile(share.Current);
        }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default)));
    }

    static void Compile(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;

        foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl) && !IsRarelyCalled(method))
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    /// <summary>What the compiler adds to every record.</summary>
    static bool IsRarelyCalled(MethodBase method) =>
        method.Name is "ToString" or "PrintMembers" or "Equals" or "GetHashCode" or "op_Equality" or "op_Inequality" or "Deconstruct" or "get_EqualityContract";
}
