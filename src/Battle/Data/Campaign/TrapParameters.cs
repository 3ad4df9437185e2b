namespace Kalvo.Engine.Descriptions.Levels;

/// <summary>The phases of a spear trap.</summary>
[Serializable]
public sealed class SpearsDescription
{
    public int StartDelay;
    public int ActivateTicks;
    public int ActiveTicks;
    public int DeactivateTicks;
    public int DeactivatedTicks;
    public int DamageCooldown;
}

[Serializable]
public sealed class ShootingWallDescription
{
    public int StartDelay;
    public int Delay;
    public int BulletId;

    /// <summary>At first one direction with all values 0; stored directions replace it.</summary>
    public ShootDirection[]? ShootDirections = [default];
}

/// <summary>Where a wall shoots and how much. Packed into 64 bits it loses the fraction of <see cref="FlightLength"/>.</summary>
[Serializable]
public struct ShootDirection(short degree, short count, float flightLength)
{
    public short Degree = degree;
    public short Count = count;
    public float FlightLength = flightLength;

    public static explicit operator long(ShootDirection direction) =>
        ((long)direction.Degree << 48) | ((long)(ushort)direction.Count << 32) | (uint)direction.FlightLength;

    public static explicit operator ShootDirection(long packed) => new((short)(packed >> 48), (short)(packed >> 32), (uint)packed);
}
