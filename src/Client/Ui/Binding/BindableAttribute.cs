namespace Game.UI;

/// <summary>Marks a property, or a method with one parameter or none, that binders on a template may read.</summary>
/// <param name="argumentType">The enumeration to which a parameter that is declared as <see cref="Enum"/> belongs.</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class BindableAttribute(Type? argumentType = null) : Attribute
{
    public Type? ArgumentType => argumentType;
}
