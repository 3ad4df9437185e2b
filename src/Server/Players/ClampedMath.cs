namespace Server.Players;

/// <summary>Sums that stop at zero and at the largest number that the client can hold.</summary>
static class ClampedMath
{
    /// <summary>The part of a change that a balance can take.</summary>
    public static int ClampChange(int balance, int change) => Math.Clamp(change, -balance, int.MaxValue - balance);

    /// <summary>Adds to a total that only grows.</summary>
    public static int AddToTotal(int total, int gain) => total + ClampChange(total, Math.Max(gain, 0));
}
