using Platform;
using Shared.Protocol.Lobby.Base;

namespace Game.Net;

/// <summary>Takes the gains and costs that an answer reports.</summary>
public interface IInventoryUpdates
{
    void RegistrateInventoryUpdate(InventoryUpdatedResponse response);
}

/// <summary>Hands on the inventory's changes before the caller gets the answer. If that fails, the answer still counts: the server has acted.</summary>
public sealed class InventoryUpdateHandler : Handler
{
    /// <summary>Null until the player's state is there.</summary>
    [Inject] readonly IInventoryUpdates? inventory = null;

    public override Task<Response> OnReceive(Response response)
    {
        if (inventory != null && !response.HasPassed && response.Content is InventoryUpdatedResponse { InventoryDelta: not null } update)
            Guard.Run(inventory.RegistrateInventoryUpdate, update);
        return Task.FromResult(response);
    }
}
