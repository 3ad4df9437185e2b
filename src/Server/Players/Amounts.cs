namespace Server.Players;

/// <summary>Sums that stop at zero and at the largest number that the client can hold.</summary>
static class Amounts
{
    /// <summary>As much of a change as a balance can take.</summary>
    public static int Fit(int balance, int change) => Math.Clamp(change, -balance, int.MaxValue - balance);

    /// <summary>A total that only grows.</summary>
    public static int Grow(int total, int gain) => total + Fit(total, Math.Max(gain, 0));
}
