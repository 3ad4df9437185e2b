namespace Game.UI;

static class EnumStates
{
    /// <summary>What a list holds for a member of an enumeration, by its name and in the list's order: where one replaces another, the last wins.</summary>
    public static IEnumerable<T> For<T>(this (string EnumVal, T State)[] states, Enum value)
    {
        var name = Enum.GetName(value.GetType(), value);
        return states.Where(pair => pair.EnumVal == name).Select(pair => pair.State);
    }
}
