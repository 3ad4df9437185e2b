namespace Kalvo.Engine.Game.Objects;

/// <summary>Whether a bullet flies back to its shooter, and which share of its damage it deals on the way.</summary>
public struct ReturnBullet : IEquatable<ReturnBullet>
{
    public static readonly ReturnBullet Empty;

    public bool NeedReturn;
    public bool IsReturning;
    public float DamagePercent;

    public readonly bool IsEmpty => !NeedReturn && !IsReturning && MathF.Abs(DamagePercent) <= float.Epsilon;

    public static bool operator ==(ReturnBullet a, ReturnBullet b) => a.Equals(b);
    public static bool operator !=(ReturnBullet a, ReturnBullet b) => !a.Equals(b);

    public readonly bool Equals(ReturnBullet other) =>
        NeedReturn == other.NeedReturn && IsReturning == other.IsReturning && DamagePercent.Equals(other.DamagePercent);

    public override readonly bool Equals(object? other) => other is ReturnBullet bullet && Equals(bullet);

    public override readonly int GetHashCode() => ((((NeedReturn ? 1 : 0) * 397) ^ (IsReturning ? 1 : 0)) * 397) ^ Point3F.Hash(DamagePercent);
}
