namespace Platform.Rooms;

/// <summary>The small decisions that make each room of a chapter its own.</summary>
static class Chance
{
    public static float Between(this Random random, float low, float high) => float.Lerp(low, high, random.NextSingle());

    /// <summary>A number that is off 0 by the amount at most.</summary>
    public static float Off(this Random random, float amount) => random.Between(-amount, amount);

    public static T Pick<T>(this Random random, T[] things) => things[random.Next(things.Length)];
}
