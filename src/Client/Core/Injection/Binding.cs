namespace Game.Core;

/// <summary>An object of a scope, found under its own class.</summary>
public class Binding(object implementation)
{
    public object Implementation { get; } = implementation;

    /// <summary>The type under which the object is found besides its own class.</summary>
    public Type Interface { get; protected init; } = implementation.GetType();
}

/// <summary>An object of a scope, found under its own class and under <typeparamref name="T"/>.</summary>
public sealed class Binding<T> : Binding where T : notnull
{
    public Binding(T implementation) : base(implementation) => Interface = typeof(T);
}

/// <summary>
/// The objects of a scope in the order in which they start. The list may create them while it is enumerated, so it is
/// enumerated once. A binding whose implementation is such a collection brings in that list's objects right after itself.
/// </summary>
public interface IControllersCollection
{
    IEnumerable<Binding> Bindings();

    /// <summary>When it ends during the start, the rest is not started.</summary>
    Lifetime Lifetime { get; }
}
