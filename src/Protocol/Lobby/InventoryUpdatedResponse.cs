using Shared.Types.Dtos;

namespace Shared.Protocol.Lobby.Base;

/// <summary>An answer after which the player may own something else. Without a delta the level-ups don't count either.</summary>
public abstract class InventoryUpdatedResponse
{
    public InventoryDeltaDto? InventoryDelta { get; set; }

    /// <summary>Applied after the delta, in this order.</summary>
    public List<LevelupDto>? Levelups { get; set; }
}
