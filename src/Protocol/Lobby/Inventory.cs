/*
 * Carries the calls by which a player changes equipment and talents. Equipping only moves an item,
 * so its answers are empty, while upgrading, fusing and breaking down return an inventory delta. A
 * talent takes two calls: a roll leaves a pending level, and a confirmation makes it final.
 */
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Shared.Protocol.Lobby;

[HttpCall(HttpService.Lobby, "/inventory/equip")]
public class EquipItemRequest : IRequest<EquipItemResponse>
{
    public ObjectId ItemId { get; set; }
    public SlotType SlotType { get; set; }
}

public class EquipItemResponse;

[HttpCall(HttpService.Lobby, "/inventory/unequip")]
public class UnequipItemRequest : IRequest<UnequipItemResponse>
{
    /// <summary>
    /// The slot is enough here, since it leads to the item it holds; equipping needs both item and
    /// slot.
    /// </summary>
    public SlotType SlotType { get; set; }
}

public class UnequipItemResponse;

[HttpCall(HttpService.Lobby, "/inventory/upgrade")]
public class UpgradeEquipmentRequest : IRequest<UpgradeEquipmentResponse>
{
    /// <summary>The item to upgrade.</summary>
    public ObjectId ObjectId { get; set; }

    public bool IsAdUsed { get; set; }

    /// <summary>Missing gold is paid with crystals.</summary>
    public bool ExchangeCrystals { get; set; }
}

public class UpgradeEquipmentResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/inventory/fuse")]
public class FuseEquipmentRequest : IRequest<FuseEquipmentResponse>
{
    /// <summary>
    /// Only ids travel, so the kind and level of each item have to be looked up where the request
    /// is handled.
    /// </summary>
    public List<ObjectId> ItemIds { get; set; }
}

public class FuseEquipmentResponse : InventoryUpdatedResponse;

/// <summary>Breaks an item down for gold.</summary>
[HttpCall(HttpService.Lobby, "/inventory/resolve")]
public class ResolveItemRequest : IRequest<ResolveItemResponse>
{
    public ObjectId ItemId { get; set; }
}

public class ResolveItemResponse : InventoryUpdatedResponse;

[HttpCall(HttpService.Lobby, "/talents/roll")]
public class TalentRollRequest : IRequest<TalentRollResponse>
{
    /// <summary>Rolls the pending talent again, for an advert.</summary>
    public bool AdMode { get; set; }

    /// <summary>Missing gold is paid with crystals.</summary>
    public bool ExchangeCrystals { get; set; }
}

public class TalentRollResponse : InventoryUpdatedResponse
{
    /// <summary>
    /// The talent whose level was rolled. It is needed because the talents beside it leave that
    /// level out: if talent 7 goes from 2 to 3, they still show 2.
    /// </summary>
    public int TalentId { get; set; }

    /// <summary>The talents without the rolled level.</summary>
    public TalentsDto TalentsWithoutCaptured { get; set; }
}

/// <summary>Makes the rolled level final.</summary>
[HttpCall(HttpService.Lobby, "/talents/confirm")]
public class TalentConfirmLevelupRequest : IRequest<TalentConfirmLevelupResponse>;

public class TalentConfirmLevelupResponse : InventoryUpdatedResponse
{
    /// <summary>
    /// Now includes the rolled level, so in the same example talent 7 shows 3. It replaces the
    /// talents from the roll's answer.
    /// </summary>
    public TalentsDto TalentsWithConfirmed { get; set; }
}
