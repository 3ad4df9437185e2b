using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Descriptions;

/// <summary>The number by which outputs and views name an entity.</summary>
[Serializable]
public struct UniqueId(int id) : IEquatable<UniqueId>
{
    public static readonly UniqueId Zero;

    public int Id = id;

    public static implicit operator UniqueId(EntityId entity) => new(entity.Id);

    public static bool operator ==(UniqueId a, UniqueId b) => a.Id == b.Id;
    public static bool operator !=(UniqueId a, UniqueId b) => a.Id != b.Id;

    public readonly bool Equals(UniqueId other) => Id == other.Id;
    public override readonly bool Equals(object? other) => other is UniqueId id && Id == id.Id;
    public override readonly int GetHashCode() => Id;
    public override readonly string ToString() => Id.ToString();
}
