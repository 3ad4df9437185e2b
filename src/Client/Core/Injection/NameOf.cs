using System.Linq.Expressions;

namespace Utils;

public static class NameOf
{
    /// <summary>The name of the member that an expression reads or calls.</summary>
    public static string nameof<T>(Expression<Func<T, object?>> expression) => Name(expression.Body);

    /// <inheritdoc cref="nameof{T}"/>
    public static string nameof(Expression<Func<object?>> expression) => Name(expression.Body);

    static string Name(Expression expression) => expression switch
    {
        UnaryExpression { NodeType: ExpressionType.Convert } boxed => Name(boxed.Operand),
        MemberExpression member => member.Member.Name,
        MethodCallExpression call => call.Method.Name,
        _ => throw new ArgumentException("'expression' should be a member expression or a method call expression.", "expression"),
    };
}
