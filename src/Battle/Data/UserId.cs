namespace Kalvo.Engine.Descriptions;

/// <summary>The account of a player.</summary>
[Serializable]
public struct UserId(string? id) : IEquatable<UserId>, IComparable<UserId>
{
    public string? Id = id;

    public static bool operator ==(UserId a, UserId b) => a.Equals(b);
    public static bool operator !=(UserId a, UserId b) => !a.Equals(b);

    public readonly bool Equals(UserId other) => string.Equals(Id, other.Id, StringComparison.Ordinal);
    public override readonly bool Equals(object? other) => other is UserId id && Equals(id);
    public override readonly int GetHashCode() => Id?.GetHashCode() ?? 0;
    public readonly int CompareTo(UserId other) => string.CompareOrdinal(Id, other.Id);
    public override readonly string ToString() => Id ?? "";
}
