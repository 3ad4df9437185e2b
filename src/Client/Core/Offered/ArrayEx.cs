using System.Collections;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: whether a list has an element at an index.</summary>
public static class ArrayEx
{
    public static bool HasElement(this ICollection list, int i) => i >= 0 && i < list.Count;
}
