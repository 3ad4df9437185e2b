namespace Game.UI;

static class EnumStates
{
    /// <summary>The states that a list has for a member of an enumeration, in the list's order: where one replaces another, the last wins.</summary>
    public static IEnumerable<T> For<T>(this (string EnumVal, T State)[] states, Enum value)
    {
        var name = Enum.GetName(value.GetType(), value);
        return states.Where(pair => pair.EnumVal == name).Select(pair => pair.State);
    }
}
