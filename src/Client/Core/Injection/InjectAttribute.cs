namespace Game.Core;

/// <summary>
/// Marks a field or property that the injector fills by its type. On a read-only property it goes on the field behind it:
/// <c>[field: Inject] public Lifetime Lifetime { get; }</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method | AttributeTargets.Constructor)]
public sealed class InjectAttribute : Attribute;
