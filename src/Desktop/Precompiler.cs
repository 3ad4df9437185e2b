using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Desktop;

/// <summary>
/// .NET compiles each method when it is first called, which is most of what a start, a window's first opening and a first hit cost. This does it
/// beforehand, on spare cores, while the splash screen shows.
/// </summary>
public static class Precompiler
{
    const int MaxThreads = 3;

    /// <summary>How far calls are followed from one generic method to the next. Some would go on for ever, each for a larger type.</summary>
    const int MostGenericCalls = 12;

    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>About in the order in which a start needs them.</summary>
    static readonly string[] assemblies = ["Platform", "Newtonsoft.Json", "Client", "Material.Icons", "Server", "Desktop", "Protocol", "Battle", "Aether.Physics2D"];

    /// <summary>The generic methods that were compiled, each for its types.</summary>
    static readonly ConcurrentDictionary<MethodBase, bool> generic = [];

    public static Task Start()
    {
        var types = Partitioner.Create(assemblies.SelectMany(name => Assembly.Load(name).GetTypes()));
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
                Compile(method, 0);
    }

    /// <summary>With the generic code that it calls: only the call tells for which types that is needed.</summary>
    static void Compile(MethodBase method, int genericCalls)
    {
        RuntimeHelpers.PrepareMethod(method.MethodHandle);
        if (genericCalls == MostGenericCalls)
            return;

        foreach (var called in GenericCalls.In(method))
            if (!called.IsAbstract && generic.TryAdd(called, true))
                Compile(called, genericCalls + 1);
    }

    /// <summary>What the compiler adds to every record.</summary>
    static bool IsRarelyCalled(MethodBase method) =>
        method.Name is "ToString" or "PrintMembers" or "Equals" or "GetHashCode" or "op_Equality" or "op_Inequality" or "Deconstruct" or "get_EqualityContract";
}
