namespace Kalvo.Engine.Game.Objects;

/// <summary>The number of a thing placed in a level.</summary>
public struct ObjectId(int id) : IEquatable<ObjectId>, IComparable<ObjectId>
{
    public static readonly ObjectId Empty;

    public int Id = id;

    public readonly bool IsEmpty => Id < 1;

    public static implicit operator int(ObjectId id) => id.Id;

    public readonly bool Equals(ObjectId other) => Id == other.Id;
    public override readonly bool Equals(object? other) => other is ObjectId id && Id == id.Id;
    public override readonly int GetHashCode() => Id;
    public readonly int CompareTo(ObjectId other) => Id.CompareTo(other.Id);
    public override readonly string ToString() => Id.ToString();
}
