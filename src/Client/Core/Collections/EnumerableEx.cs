using Platform;

namespace Game.Utils.ExtensionMethods;

public static class EnumerableEx
{
    public static bool IsEmpty<T>(this IEnumerable<T> sequence) => !sequence.Any();
    public static bool IsNullOrEmpty<T>(this IEnumerable<T>? sequence) => sequence == null || sequence.IsEmpty();
    public static bool HasIndex<T>(this IEnumerable<T> sequence, int i) => ListEx.HasIndex(sequence, i);
    public static ICollection<T> AddAndGet<T>(this ICollection<T> list, T item) => ListEx.AddAndGet(list, item);
    public static T GetRandom<T>(this IEnumerable<T> sequence) => ListEx.GetRandom(sequence);

    public static ulong Sum<T>(this IEnumerable<T> sequence, Func<T, ulong> selector)
    {
        var sum = 0ul;
        foreach (var item in sequence)
            sum += selector(item);
        return sum;
    }
}

/// <summary><see cref="Shuffle{T}"/>, and the methods of <see cref="EnumerableEx"/> that can also be called by the name of this class.</summary>
public static class ListEx
{
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1;)
        {
            var k = GameplayRandom.Current.Next(n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    public static bool HasIndex<T>(IEnumerable<T> sequence, int i) => i >= 0 && i < sequence.Count();

    public static ICollection<T> AddAndGet<T>(ICollection<T> list, T item)
    {
        list.Add(item);
        return list;
    }

    public static T GetRandom<T>(IEnumerable<T> sequence) => sequence.ElementAt(sequence.Count().RandomTo());
}
