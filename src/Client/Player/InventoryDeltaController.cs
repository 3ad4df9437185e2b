using Game.Net;
using Game.Utils.Extensions;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;
using Shared.Types.Dtos;

namespace Game;

/// <summary>
/// The one place that writes the gains and costs of an answer into the models; no feature applies its own rewards. It
/// belongs to the application, like the network, and is filled a second time when the player's scope has opened.
/// </summary>
public sealed class InventoryDeltaController : Controller, IInventoryUpdates
{
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly UserGoldController gold = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly AvatarController avatars = null!;
    [Inject] readonly ItemDataToItemDtoConverter converter = null!;

    public void RegistrateInventoryUpdate(InventoryUpdatedResponse response)
    {
        // Without the player's scope there is nothing to change; the profile that follows contains the change.
        if (user == null)
            return;

        Apply(response.InventoryDelta, response);
        foreach (var levelup in response.Levelups ?? [])
            Apply(levelup?.InventoryDelta, response);
    }

    void Apply(InventoryDeltaDto? delta, InventoryUpdatedResponse response)
    {
        if (delta == null)
            return;

        ApplyItems(delta.Created, equipment.AddEquipment, keys: (_, count) => count);
        ApplyItems(delta.Deleted, equipment.RemoveEquipment, keys: (_, _) => 0);
        ApplyItems(delta.Updated, equipment.UpdateEquipment, keys: (owned, count) => owned + count);
        ApplyItems((response as BattleCompleteResponse)?.IgnoredItems, equipment.RemoveEquipment, keys: (owned, _) => owned);

        crystals.AddCrystal(delta.Crystal);
        gold.AddGold(delta.Gold);
        experience.AddAccountExperience(delta.Xp);
        energy.AddEnergy(delta.Energy);
        user.Power.Current += delta.Power;
        avatars.Add(delta.CreatedAvatars);
    }

    /// <param name="keys">The new number of keys, from the number owned and the number in the list.</param>
    void ApplyItems(List<InventoryItemDto>? items, Action<List<EquipmentData>> change, Func<int, int, int> keys)
    {
        if (items is null or [])
            return;

        foreach (var key in items.OfType<ResourceItemDto>().Where(item => item.ItemType.CanConvertToChestType()))
        {
            var chest = key.ItemType.ToChestType();
            user.SetKeys(chest, keys(user.GetKeys(chest), key.Count));
        }

        change(converter.ConvertEquipment(items));
    }
}
