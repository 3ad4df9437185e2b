using Kalvo.Engine.ECS.Entities;

namespace Kalvo.Engine.Graphs;

public enum SlotValueType { Undefined = 0, Reference = 1, Int = 2, Float = 3, Boolean = 4, EntityId = 5, Pointer = 6 }

/// <summary>
/// A value that nodes hand to each other. Writing sets the type. Reading neither checks the type nor converts the value: an int that is read
/// as a float keeps its bits.
/// </summary>
public struct SlotValue
{
    public SlotValueType Type;
    int value0;
    int value1;
    object? refValue;

    public int AsInt
    {
        readonly get => value0;
        set => (Type, value0) = (SlotValueType.Int, value);
    }

    public float AsFloat
    {
        readonly get => BitConverter.Int32BitsToSingle(value0);
        set => (Type, value0) = (SlotValueType.Float, BitConverter.SingleToInt32Bits(value));
    }

    public bool AsBool
    {
        readonly get => value0 != 0;
        set => (Type, value0) = (SlotValueType.Boolean, value ? 1 : 0);
    }

    public EntityId AsEntityId
    {
        readonly get => new(value0, (short)(value1 >> 16), (short)value1);
        set => (Type, value0, value1) = (SlotValueType.EntityId, value.Id, (value.Index << 16) | (ushort)value.ManagerId);
    }

    public object? AsReference
    {
        readonly get => refValue;
        set => (Type, refValue) = (SlotValueType.Reference, value);
    }
}
