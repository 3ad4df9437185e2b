using Server.Features.Competitions;
using Settings.Game;
using Settings.Game.Entity;

namespace Server.Players;

/// <summary>
/// Everything a player owns, changed only through here: so each change is also written into the delta that the client gets, and no balance
/// falls below zero or runs over.
/// </summary>
sealed class PlayerInventory(Player player)
{
    /// <summary>
    /// Every call reads the whole inventory under the one lock, so it needs a bound. Battles and the market, which can be repeated without end, stop
    /// at it; rewards and store purchases may go beyond, so that they are never lost.
    /// </summary>
    public const int MaxEquipment = 5000;

    InventoryDeltaDto delta = NewDelta();

    public IEnumerable<EquipmentItemDto> Equipment => Stored.Items.OfType<EquipmentItemDto>();

    CharacterDto Character => player.Character;
    InventoryDto Stored => player.Character.Inventory;

    /// <summary>Refuses the call if it has added equipment beyond <see cref="MaxEquipment"/>.</summary>
    public void RefuseIfOverfilled()
    {
        if (delta.Created!.Exists(item => item is EquipmentItemDto) && Equipment.Count() > MaxEquipment)
            throw new Refusal(ErrorCode.OfferIsUnavailable);
    }

    /// <summary>The item with its row of the settings; a refusal when the player has none with this id, or the settings know it no more.</summary>
    public (EquipmentItemDto Item, EquipmentDescriptor Descriptor) Find(ObjectId id) =>
        Equipment.FirstOrDefault(item => item.Id == id) is { } item && player.Settings.FindEquipment(item.DescriptorId) is { } descriptor
            ? (item, descriptor)
            : throw new Refusal(ErrorCode.InventoryItemNotFound);

    public void AddGold(int amount)
    {
        amount = ClampedMath.ClampChange(Stored.Gold, amount);
        Stored.Gold += amount;
        delta.Gold += amount;
    }

    public void AddCrystals(int amount)
    {
        amount = ClampedMath.ClampChange(Stored.Crystal, amount);
        Stored.Crystal += amount;
        delta.Crystal += amount;
    }

    /// <summary>Rewards may go beyond the cap.</summary>
    public void AddEnergy(int amount)
    {
        player.RegenerateEnergy();
        amount = ClampedMath.ClampChange(Stored.Energy, amount);
        Stored.Energy += amount;
        delta.Energy += amount;
    }

    /// <summary>Level-ups follow in <see cref="Levels.WriteDeltas"/>.</summary>
    public void AddXp(int amount)
    {
        amount = Math.Clamp(amount, 0, Math.Max(player.MaxXp() - Character.Xp, 0));
        Character.Xp += amount;
        delta.Xp += amount;
        player.Score(CompetitionTaskType.XpEarned, amount);
    }

    public void TakeGold(int amount)
    {
        AddGold(Stored.Gold >= amount ? -amount : throw new Refusal(ErrorCode.NotEnoughGold));
        player.Score(CompetitionTaskType.SpentGold, amount);
    }

    public void TakeCrystals(int amount)
    {
        AddCrystals(Stored.Crystal >= amount ? -amount : throw new Refusal(ErrorCode.NotEnoughCrystal));
        player.Score(CompetitionTaskType.SpentCrystals, amount);
    }

    public void TakeEnergy(int amount)
    {
        player.RegenerateEnergy();
        AddEnergy(Stored.Energy >= amount ? -amount : throw new Refusal(ErrorCode.NotEnoughEnergy));
    }

    /// <summary>Takes gold; what is missing is bought with crystals if the player agrees, but never for nothing.</summary>
    public void TakeGold(int amount, bool exchangeCrystals)
    {
        var missing = amount - Stored.Gold;
        if (missing > 0 && exchangeCrystals && player.Settings.GetCrystalAmountToExchange(missing, player.CurrentChapter()) is > 0 and var crystals)
        {
            TakeCrystals(crystals);
            AddGold(missing);
        }

        TakeGold(amount);
    }

    /// <summary>The first keys of a kind are reported as created, which sets their number; further ones as an update, which adds to it.</summary>
    public void AddKeys(ResourceItemType key, int count)
    {
        var held = FindKeys(Stored.Items, key);
        count = ClampedMath.ClampChange(held?.Count ?? 0, count);
        if (count <= 0)
            return;

        var isFirst = held is null && FindKeys(delta.Updated!, key) is null;
        var row = FindKeys(delta.Created!, key) ?? FindKeys(delta.Updated!.Where(it => it is ResourceItemDto { Count: > 0 }), key);
        if (row is null)
            (isFirst ? delta.Created : delta.Updated)!.Add(row = new ResourceItemDto { ItemType = key });
        if (held is null)
            Stored.Items.Add(held = new ResourceItemDto { ItemType = key });

        row.Count += count;
        held.Count += count;
    }

    /// <summary>Even the last key is reported as an update by -1, and apart from any gain: by that row the client knows that no advert has paid.</summary>
    public bool TryTakeKey(ResourceItemType key)
    {
        if (FindKeys(Stored.Items, key) is not { } held)
            return false;

        if (--held.Count == 0)
            Stored.Items.Remove(held);
        delta.Updated!.Add(new ResourceItemDto { ItemType = key, Count = -1 });
        return true;
    }

    public void Add(EquipmentItemDto item)
    {
        Stored.Items.Add(item);
        delta.Created!.Add(item);
    }

    public void Remove(EquipmentItemDto item)
    {
        Stored.Items.Remove(item);
        delta.Deleted!.Add(item);
    }

    public void LevelUp(EquipmentItemDto item)
    {
        item.Level++;
        delta.Updated!.Add(item);
    }

    public void Add(AvatarType avatar)
    {
        if (Character.Avatar.AvailableAvatars.Contains(avatar))
            return;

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
