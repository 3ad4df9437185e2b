using Settings.Game;
using Settings.Game.Entity;
using Shared.Protocol.Lobby.Base;

namespace Server.Players;

/// <summary>
/// Everything a player owns, changed only through here: so each change is also told to the client, in the delta of the answer, and no balance
/// falls below zero. What a level-up gives goes into a delta of its own.
/// </summary>
sealed class Belongings(Player player)
{
    readonly List<LevelupDto> levelups = [];
    bool silent;
    InventoryDeltaDto delta = NewDelta();
    Dictionary<ResourceItemType, int> keysBefore = [];
    int powerBefore = player.Character.Power;

    CharacterDto Character => player.Character;
    InventoryDto Inventory => player.Character.Inventory;

    public IEnumerable<EquipmentItemDto> Equipment => Inventory.Items.OfType<EquipmentItemDto>();

    /// <summary>The item, or a refusal when the player has none with this id.</summary>
    public EquipmentItemDto Find(ObjectId id) => Equipment.FirstOrDefault(item => item.Id == id) ?? throw new Refusal(ErrorCode.InventoryItemNotFound);

    public EquipmentDescriptor Describe(EquipmentItemDto item) => player.Settings.Items.OfType<EquipmentDescriptor>().First(row => row.Id == item.DescriptorId);

    public int CountKeys(ResourceItemType key) => FindKeys(key)?.Count ?? 0;

    public void AddGold(int amount) => Inventory.Gold = Sum(Inventory.Gold, amount, change => delta.Gold += change);
    public void AddCrystals(int amount) => Inventory.Crystal = Sum(Inventory.Crystal, amount, change => delta.Crystal += change);

    /// <summary>Rewards may go beyond the cap.</summary>
    public void AddEnergy(int amount)
    {
        player.RegenerateEnergy();
        Inventory.Energy = Sum(Inventory.Energy, amount, change => delta.Energy += change);
    }

    /// <summary>The last level is an end mark that nobody reaches.</summary>
    public void AddXp(int amount)
    {
        var end = player.Settings.Levelups.Count == 0 ? int.MaxValue : player.Settings.Levelups.Max(row => row.CumulativeXp) - 1;
        Character.Xp = Sum(Character.Xp, Math.Min(amount, Math.Max(end - Character.Xp, 0)), change => delta.Xp += change);
    }

    public void TakeGold(int amount)
    {
        if (Inventory.Gold < amount) throw new Refusal(ErrorCode.NotEnoughGold);
        AddGold(-amount);
    }

    public void TakeCrystals(int amount)
    {
        if (Inventory.Crystal < amount) throw new Refusal(ErrorCode.NotEnoughCrystal);
        AddCrystals(-amount);
    }

    public void TakeEnergy(int amount)
    {
        player.RegenerateEnergy();
        if (Inventory.Energy < amount) throw new Refusal(ErrorCode.NotEnoughEnergy);
        AddEnergy(-amount);
    }

    /// <summary>Takes gold; what is missing is bought with crystals if the player agrees.</summary>
    public void TakeGold(int amount, bool exchangeCrystals)
    {
        var missing = amount - Inventory.Gold;
        if (missing > 0 && exchangeCrystals)
        {
            var crystals = player.Settings.GetCrystalAmountToExchange(missing, player.CurrentChapter());
            if (crystals == 0) throw new Refusal(ErrorCode.NotEnoughGold);
            TakeCrystals(crystals);
            AddGold(missing);
        }

        TakeGold(amount);
    }

    public void AddKeys(ResourceItemType key, int count)
    {
        var row = FindKeys(key);
        keysBefore.TryAdd(key, row?.Count ?? 0);
        if (row is null) Inventory.Items.Add(row = new ResourceItemDto { ItemType = key });
        row.Count = (int)Math.Clamp((long)row.Count + count, 0, int.MaxValue);
        if (row.Count == 0) Inventory.Items.Remove(row);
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

    /// <summary>The answer carries no delta at all: nothing happened that the client doesn't know.</summary>
    public void TellNothing() => silent = true;

    /// <summary>Works out the level-ups and writes all changes into the answer.</summary>
    public void Tell(InventoryUpdatedResponse answer)
    {
        answer.Levelups = levelups;
        if (silent) return;

        answer.InventoryDelta = CloseDelta();
        foreach (var level in player.Settings.Levelups.OrderBy(row => row.CumulativeXp).SkipLast(1))
            if (level.Level > Character.Level && level.CumulativeXp <= Character.Xp)
            {
                Character.Level = level.Level;
                player.GiveReward(level.BundleGroup, scaleGold: false);
                levelups.Add(new LevelupDto { GainedLevel = level.Level, InventoryDelta = CloseDelta() });
                player.ReachLevel(level.Level);
            }
    }

    /// <summary>The best item for each slot counts, worn or not, since putting one on tells no new power.</summary>
    public int RatePower()
    {
        int[] slots = [1, 1, 2, 2];
        var items = Equipment.GroupBy(item => item.ItemType)
            .Sum(kind => kind.Select(item => Describe(item) is var row ? Rate(row.BasePower, row.PowerCoefficient, item.Level) : 0)
                .OrderDescending().Take(slots[(int)kind.Key]).Sum());
        var talents = Character.Talents.Items
            .Sum(talent => player.Settings.Talents.Find(row => row.Id == talent.DescriptorId) is { } row ? Rate(row.BasePower, row.PowerCoefficient, talent.Level) : 0);
        return items + talents;
    }

    static int Rate(int basePower, double growth, int level) => level < 1 ? 0 : (int)Math.Round(basePower * (1 + growth * (level - 1)));

    /// <summary>A sum that stops at both ends; tells by how much it changed.</summary>
    static int Sum(int balance, int amount, Action<int> changed)
    {
        var sum = (int)Math.Clamp((long)balance + amount, 0, int.MaxValue);
        changed(sum - balance);
        return sum;
    }

    static InventoryDeltaDto NewDelta() => new() { Created = [], Deleted = [], Updated = [], CreatedAvatars = [] };

    ResourceItemDto? FindKeys(ResourceItemType key) => Inventory.Items.OfType<ResourceItemDto>().FirstOrDefault(row => row.ItemType == key);

    InventoryDeltaDto CloseDelta()
    {
        foreach (var (key, before) in keysBefore)
        {
            var count = CountKeys(key);
            if (before == 0 && count > 0) delta.Created!.Add(new ResourceItemDto { ItemType = key, Count = count });
            else if (count != before) delta.Updated!.Add(new ResourceItemDto { ItemType = key, Count = count - before });
        }

        Character.Power = player.State.BasePower + RatePower();
        delta.Power = Character.Power - powerBefore;

        var closed = delta;
        (delta, keysBefore, powerBefore) = (NewDelta(), [], Character.Power);
        return closed;
    }
}
