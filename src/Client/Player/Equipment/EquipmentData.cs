using Kalvo.Engine.Descriptions;
using Shared.Types;

namespace Game;

/// <summary>One item that the player owns.</summary>
public sealed class EquipmentData
{
    /// <summary>The server's id of this very item.</summary>
    public ObjectId ObjectId;

    /// <summary>Never filled any more; it stays because it is part of the stored form.</summary>
    public EquipmentId UniqueId;

    /// <summary>With <see cref="Type"/>, names the item's description in the battle data.</summary>
    public int Id;

    /// <summary>Counts from 1.</summary>
    public int Level;

    public EquipmentType Type;

    /// <summary>What was paid back for the items that this one was fused from.</summary>
    public int Gold;

    /// <summary>The player has not looked at it yet.</summary>
    public bool IsNew;

    public bool HasCompensation => Gold != 0;

    public override string ToString() =>
        $"ObjectId: {ObjectId}, UniqueId: {UniqueId}, Id: {Id}, Level: {Level}, Type: {Type}, Gold: {Gold}, HasCompensation: {HasCompensation}";
}

/// <summary>The id that the device gave an item before the server did.</summary>
public record struct EquipmentId(Guid Id)
{
    public static readonly EquipmentId Empty;

    public static EquipmentId New() => new(Guid.NewGuid());

    public override readonly string ToString() => Id.ToString();
}
