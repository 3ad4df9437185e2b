using System.Collections;
using System.Reflection;

namespace ContentBuilder.Reading;

/// <summary>
/// Fills records from words by the names of their members, so that a new member of a record can be authored at once.
/// A member that names another thing (BulletId, EnemyId …) is written with that thing's name.
/// </summary>
public sealed class RecordReader(RecordReader.Resolver resolve)
{
    /// <summary>Gives the number for a member that names another thing, or nothing when the member holds a plain value.</summary>
    public delegate int? Resolver(Type record, string member, string word, Place place);

    /// <summary>Sets a member from its words: one for a plain value, several for a list. "Ability.Front" is the member of a member.</summary>
    public void Set(object record, string name, IReadOnlyList<string> words, Place place)
    {
        if (name.IndexOf('.') is > 0 and var dot)
        {
            var outer = Member(record.GetType(), name[..dot], place);
            var inner = Get(record, outer) ?? Activator.CreateInstance(TypeOf(outer))!;
            Set(inner, name[(dot + 1)..], words, place);
            Put(record, outer, inner);
            return;
        }
        var member = Member(record.GetType(), name, place);
        var type = TypeOf(member);
        object value;
        if (type != typeof(string) && type.GetInterface(nameof(IList)) != null)
        {
            var element = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
            var items = words.Select(word => One(record, member, element, word, place)).ToArray();
            if (type.IsArray)
            {
                var array = Array.CreateInstance(element, items.Length);
                items.CopyTo(array, 0);
                value = array;
            }
            else
            {
                var list = (IList)Activator.CreateInstance(type)!;
                foreach (var item in items) list.Add(item);
                value = list;
            }
        }
        else
        {
            if (words.Count != 1) throw new ContentException(place, $"{member.Name} takes one value, not {words.Count}");
            value = One(record, member, type, words[0], place);
        }
        Put(record, member, value);
    }

    static object? Get(object record, MemberInfo member) => member is FieldInfo field ? field.GetValue(record) : ((PropertyInfo)member).GetValue(record);

    static void Put(object record, MemberInfo member, object value)
    {
        if (member is FieldInfo field) field.SetValue(record, value);
        else ((PropertyInfo)member).SetValue(record, value);
    }

    object One(object record, MemberInfo member, Type type, string word, Place place)
    {
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        if (plain == typeof(int) && resolve(record.GetType(), member.Name, word, place) is { } number) return number;
        return Values.Read(plain, word, place);
    }

    public static bool Has(Type type, string name) => Find(type, name.Split('.')[0]) != null;

    public static MemberInfo Member(Type type, string name, Place place)
    {
        if (Find(type, name) is { } member) return member;

        var known = type.GetFields(Public).Select(field => field.Name).Concat(type.GetProperties(Public).Where(property => property.CanWrite).Select(property => property.Name));
        throw new ContentException(place, $"{type.Name} has no \"{name}\"; {Names.Suggestion(name, known)}");
    }

    const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    static MemberInfo? Find(Type type, string name) =>
        (MemberInfo?)type.GetField(name, Public) ?? (type.GetProperty(name, Public) is { CanWrite: true } property ? property : null);

    public static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
}
