using System.Collections;
using System.Reflection;

namespace ContentBuilder.Reading;

/// <summary>
/// Fills records from words by the names of their members, so that a new member of a record can be authored at once.
/// A member that names another thing (BulletId, EnemyId …) is written with that thing's name.
/// </summary>
/// <param name="places">Learns where each member was written.</param>
sealed class RecordReader(RecordReader.Resolver resolve, Places? places = null)
{
    const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    /// <summary>Gives the number for a member that names another thing, or nothing when the member holds a plain value.</summary>
    public delegate int? Resolver(Type record, string member, string word, Place place);

    public static bool Has(Type type, string name) => Find(type, name.Split('.')[0]) != null;

    public static IEnumerable<string> MembersOf(Type type) => type.GetMembers(Public).Select(member => member.Name).Where(name => Has(type, name));

    public static bool HoldsList(Type type, string name, Place place) => IsList(TypeOf(Member(type, name, place)));

    public object Create(Type type, Place place)
    {
        var record = Activator.CreateInstance(type)!;
        places?.Note(record, place);
        return record;
    }

    /// <summary>A name without a value says yes.</summary>
    public void Set(object record, Setting setting) => Set(record, setting.Name, setting.Words is [] ? ["yes"] : setting.Words, setting.Place);

    /// <summary>Sets a member from its words: one for a plain value, several for a list. "Ability.Front" is the member of a member.</summary>
    public void Set(object record, string name, string[] words, Place place)
    {
        var path = name.Split('.', 2);
        var member = Member(record.GetType(), path[0], place);
        var type = TypeOf(member);
        places?.Note(record, member.Name, place);

        if (path is [_, var rest])
        {
            if (type.IsPrimitive || type.IsEnum || type == typeof(string) || IsList(type))
                throw new ContentException(place, $"{member.Name} has no parts; write it without the dot");

            var inner = Get(record, member) ?? Activator.CreateInstance(type)!;
            Set(inner, rest, words, place);
            Put(record, member, inner);
        }
        else if (IsList(type))
            Put(record, member, ListOf(type, words, Read));
        else
            Put(record, member, Read(type, new Setting(member.Name, words, place).Word));

        object Read(Type wanted, string word) =>
            (wanted == typeof(int) ? resolve(record.GetType(), member.Name, word, place) : null) ?? Values.Read(wanted, word, place);
    }

    static object ListOf(Type type, string[] words, Func<Type, string, object> read)
    {
        var element = type.GetElementType() ?? type.GetGenericArguments()[0];
        var array = Array.CreateInstance(element, words.Length);
        foreach (var (index, word) in words.Index())
            array.SetValue(read(element, word), index);
        return type.IsArray ? array : Activator.CreateInstance(type, [array])!;
    }

    static bool IsList(Type type) => type.IsAssignableTo(typeof(IList));

    static MemberInfo Member(Type type, string name, Place place) =>
        Find(type, name) ?? throw new ContentException(place, $"{type.Name} has no \"{name}\"; {Names.Suggestion(name, MembersOf(type))}");

    static MemberInfo? Find(Type type, string name) =>
        (MemberInfo?)type.GetField(name, Public) ?? (type.GetProperty(name, Public) is { CanWrite: true } property ? property : null);

    static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    static object? Get(object record, MemberInfo member) => member is FieldInfo field ? field.GetValue(record) : ((PropertyInfo)member).GetValue(record);

    static void Put(object record, MemberInfo member, object value)
    {
        if (member is FieldInfo field)
            field.SetValue(record, value);
        else
            ((PropertyInfo)member).SetValue(record, value);
    }
}
