using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>
/// Everything a player owns, changed only through here: so each change is also written into the delta that the client gets, and no balance
/// falls below zero or runs over.
/// </summary>
sealed class Belongings(Player player)
{
    InventoryDeltaDto delta = NewDelta();

    public IEnumerable<EquipmentItemDto> Equipment => Inventory.Items.OfType<EquipmentItemDto>();

    CharacterDto Character => player.Character;
    InventoryDto Inventory => player.Character.Inventory;

    public bool Owns(ObjectId id) => Equipment.Any(item => item.Id == id);

    /// <summary>The item with its row of the settings; a refusal when the player has none with this id, or the settings know it no more.</summary>
    public (EquipmentItemDto Item, EquipmentDescriptor Descriptor) Find(ObjectId id) =>
        Equipment.FirstOrDefault(item => item.Id == id) is { } item && player.Settings.FindEquipment(item.DescriptorId) is { } descriptor
            ? (item, descriptor)
            : throw new Refusal(ErrorCode.InventoryItemNotFound);

    public void AddGold(int amount)
    {
        amount = Amounts.Fit(Inventory.Gold, amount);
        Inventory.Gold += amount;
        delta.Gold += amount;
    }

    public void AddCrystals(int amount)
    {
        amount = Amounts.Fit(Inventory.Crystal, amount);
        Inventory.Crystal += amount;
        delta.Crystal += amount;
    }

    /// <summary>Rewards may go beyond the cap.</summary>
    public void AddEnergy(int amount)
    {
        player.RegenerateEnergy();
        amount = Amounts.Fit(Inventory.Energy, amount);
        Inventory.Energy += amount;
        delta.Energy += amount;
    }

    /// <summary>The levels that it brings are gained when the call is settled.</summary>
    public void AddXp(int amount)
    {
        amount = Math.Clamp(amount, 0, Math.Max(player.MostXp() - Character.Xp, 0));
        Character.Xp += amount;
        delta.Xp += amount;
    }

    public void TakeGold(int amount) => AddGold(Inventory.Gold >= amount ? -amount : throw new Refusal(ErrorCode.NotEnoughGold));

    public void TakeCrystals(int amount) => AddCrystals(Inventory.Crystal >= amount ? -amount : throw new Refusal(ErrorCode.NotEnoughCrystal));

    public void TakeEnergy(int amount)
    {
        player.RegenerateEnergy();
        AddEnergy(Inventory.Energy >= amount ? -amount : throw new Refusal(ErrorCode.NotEnoughEnergy));
    }

    /// <summary>Takes gold; what is missing is bought with crystals if the player agrees, but never for nothing.</summary>
    public void TakeGold(int amount, bool exchangeCrystals)
    {
        var missing = amount - Inventory.Gold;
        if (missing > 0 && exchangeCrystals && player.Settings.GetCrystalAmountToExchange(missing, player.CurrentChapter()) is > 0 and var crystals)
        {
            TakeCrystals(crystals);
            AddGold(missing);
        }

        TakeGold(amount);
    }

    /// <summary>The first keys of a kind are told as created, which sets their number; further ones as an update, which adds to it.</summary>
    public void AddKeys(ResourceItemType key, int count)
    {
        var held = FindKeys(Inventory.Items, key);
        count = Amounts.Fit(held?.Count ?? 0, count);
        if (count <= 0) return;

        var isFirst = held is null && FindKeys(delta.Updated!, key) is null;
        var told = FindKeys(delta.Created!, key) ?? FindKeys(delta.Updated!.Where(row => row is ResourceItemDto { Count: > 0 }), key);
        if (told is null) (isFirst ? delta.Created : delta.Updated)!.Add(told = new ResourceItemDto { ItemType = key });
        if (held is null) Inventory.Items.Add(held = new ResourceItemDto { ItemType = key });

        told.Count += count;
        held.Count += count;
    }

    /// <summary>Even the last key is told as an update by -1, and apart from any gain: by that row the client knows that no advert has paid.</summary>
    public bool TryTakeKey(ResourceItemType key)
    {
        if (FindKeys(Inventory.Items, key) is not { } held) return false;

        if (--held.Count == 0) Inventory.Items.Remove(held);
        delta.Updated!.Add(new ResourceItemDto { ItemType = key, Count = -1 });
        return true;
    }

    public void Add(EquipmentItemDto item)
    {
        Inventory.Items.Add(item);
        delta.Created!.Add(item);
    }

    public void Remove(EquipmentItemDto item)
    {
        Inventory.Items.Remove(item);
        delta.Deleted!.Add(item);
    }

    public void Raise(EquipmentItemDto item)
    {
        item.Level++;
        delta.Updated!.Add(item);
    }

    public void Add(AvatarType avatar)
    {
        if (Character.Avatar.AvailableAvatars.Contains(avatar)) return;

        Character.Avatar.AvailableAvatars.Add(avatar);
        delta.CreatedAvatars!.Add(avatar);
    }

    /// <summary>All changes since the last delta, with the power that they bring.</summary>
    public InventoryDeltaDto CloseDelta()
    {
        var closed = delta;
        delta = NewDelta();

        closed.Power = Math.Max(player.State.BasePower + Power.Rate(player.Settings, Character), 0) - Character.Power;
        Character.Power += closed.Power;
        return closed;
    }

    static InventoryDeltaDto NewDelta() => new() { Created = [], Deleted = [], Updated = [], CreatedAvatars = [] };

    static ResourceItemDto? FindKeys(IEnumerable<InventoryItemDto> items, ResourceItemType key) =>
        items.OfType<ResourceItemDto>().FirstOrDefault(row => row.ItemType == key);
}
