using System.Reflection;
using System.Text.RegularExpressions;

namespace Game.UI;

/// <summary>
/// A binding that is written as code, such as <c>() => Count > 0</c>. It is read again when the view announces one of its members
/// that the code's text names. Code that names none, because it was handed on through a helper, is read at every announcement.
/// </summary>
sealed partial class BoundCode
{
    const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<(Type View, string Text), string[]> knownNames = [];

    readonly string[] names;

    public BoundCode(Type view, string text, Delegate getter, Delegate? setter)
    {
        Text = text;
        Getter = getter;
        Setter = setter;
        if (!knownNames.TryGetValue((view, text), out names!))
            knownNames[(view, text)] = names = [.. Identifier().Matches(text).Select(match => match.Value).Where(name => HasMember(view, name))];
    }

    public string Text { get; }
    public Delegate Getter { get; }
    public Delegate? Setter { get; }

    public bool DependsOn(string member) => names.Length == 0 || names.Contains(member);

    static bool HasMember(Type? view, string name) =>
        view != null && (view.GetMember(name, MemberTypes.Property | MemberTypes.Method, OwnMembers).Length > 0 || HasMember(view.BaseType, name));

    /// <summary>A name that does not follow a dot.</summary>
    [GeneratedRegex(@"(?<![\w.])[A-Za-z_]\w*")]
    private static partial Regex Identifier();
}
