using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kalvo.Engine.ECS.Entities;

/// <summary>
/// The handle of a battle entity. Numbers are never reused within a world, slots are: equality, hash and order
/// therefore look at <see cref="Id"/> alone, and <see cref="FullEquals"/> tells whether an id still names the occupant of its slot.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct EntityId(int id, short index, short managerId) : IEquatable<EntityId>, IComparable<EntityId>, ICloneable
{
    public static readonly EntityId Empty;

    /// <summary>The entity's number, counted up from 1; 0 names no entity.</summary>
    public int Id = id;

    /// <summary>The entity's slot in its manager's arrays.</summary>
    public short Index = index;

    /// <summary>The number of the manager that owns the entity.</summary>
    public short ManagerId = managerId;

    public readonly bool Equals(EntityId other) => Id == other.Id;

    public readonly override bool Equals(object? obj) => obj is EntityId other && Id == other.Id;

    public readonly override int GetHashCode() => Id;

    public readonly int CompareTo(EntityId other) => Id.CompareTo(other.Id);

    public readonly bool FullEquals(EntityId other) => (long)this == (long)other;

    public readonly object Clone() => this;

    public readonly override string ToString() => $"[EntityId({nameof(Id)}:{Id}, {nameof(Index)}:{Index}, {nameof(ManagerId)}:{ManagerId})]";

    public static bool operator ==(EntityId left, EntityId right) => left.Id == right.Id;

    public static bool operator !=(EntityId left, EntityId right) => left.Id != right.Id;

    public static explicit operator long(EntityId id) => Unsafe.BitCast<EntityId, long>(id);

    public static explicit operator EntityId(long value) => Unsafe.BitCast<long, EntityId>(value);
}
