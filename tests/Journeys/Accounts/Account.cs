using Server.Players;

namespace Journeys;

/// <summary>
/// How an account is prepared on the server, step by step and by the server's own rules: <c>Account.Ready.ChapterDone(1).Gold(5000)</c>.
/// A feature adds its steps in a file of its own.
/// </summary>
public sealed partial class Account
{
    readonly Action<Player>[] steps;

    Account(params Action<Player>[] steps) => this.steps = steps;

    /// <summary>No steps: a new account stays as its registration makes it, and one that exists stays as it is.</summary>
    public static Account New { get; } = new();

    /// <summary>Past the tutorials and two days old, with the first weapon and armour worn.</summary>
    public static Account Ready { get; } = New.Then(player =>
    {
        player.State.Created = player.Now.AddDays(-2);
        player.Character.TutorProgress = new() { CurrentStage = 10001, IsFinished = true };
        foreach (var slot in (SlotType[])[SlotType.Weapon, SlotType.Armor])
            if (player.Inventory.Equipment.FirstOrDefault(item => item.ItemType == slot.Holds()) is { } item)
                item.SlotType = slot;
    });

    public Account Gold(int amount) => Then(player => player.Inventory.AddGold(amount - player.Character.Inventory.Gold));

    public Account Crystals(int amount) => Then(player => player.Inventory.AddCrystals(amount - player.Character.Inventory.Crystal));

    public Account Energy(int amount) => Then(player =>
    {
        player.RegenerateEnergy();
        player.Character.Inventory.Energy = amount;
    });

    public Account Keys(ResourceItemType key, int count) => Then(player => player.Inventory.AddKeys(key, count));

    public Account Named(string name) => Then(player => player.Character.Name = name);

    /// <summary>Just enough experience for the account level; the rewards of the levels on the way come on top of all other steps.</summary>
    public Account Level(int level) =>
        Then(player => player.Inventory.AddXp(player.Settings.Levelups.First(row => row.Level == level).CumulativeXp - player.Character.Xp));

    /// <summary>The campaign is won up to and including this mission; its rewards wait unclaimed.</summary>
    public Account MissionDone(int chapter, int mission) => Then(player =>
    {
        var won = player.Settings.CampaignMissions
            .Where(row => row.Type == MissionType.Campaign && (row.Chapter, row.Mission).CompareTo((chapter, mission)) <= 0);
        foreach (var row in won.OrderBy(row => (row.Chapter, row.Mission)))
            player.Advance(row, row.NumberOfLevels);
    });

    public Account ChapterDone(int chapter) => MissionDone(chapter, int.MaxValue);

    /// <summary>Items of a kind and rarity; <paramref name="variant"/> counts the kind's sub-types in the order of the settings.</summary>
    public Account Items(EquipmentItemType type, EquipmentItemRarity rarity, int count = 1, int level = 1, int variant = 0) => Then(player =>
    {
        for (var i = 0; i < count; i++)
            player.Inventory.Add(NewItem(player, type, rarity, level, variant));
    });

    /// <summary>A new item in the slot, in place of what is worn there.</summary>
    public Account Wearing(SlotType slot, EquipmentItemRarity rarity, int level = 1, int variant = 0) => Then(player =>
    {
        foreach (var worn in player.Inventory.Equipment.Where(item => item.SlotType == slot))
            worn.SlotType = default;
        var item = NewItem(player, slot.Holds()!.Value, rarity, level, variant);
        item.SlotType = slot;
        player.Inventory.Add(item);
    });

    /// <summary>For changes that have no step of their own.</summary>
    public Account With(Action<CharacterDto> change) => Then(player => change(player.Character));

    internal void ApplyTo(Player player)
    {
        foreach (var step in steps)
            step(player);
    }

    Account Then(Action<Player> step) => new([.. steps, step]);

    static EquipmentItemDto NewItem(Player player, EquipmentItemType type, EquipmentItemRarity rarity, int level, int variant)
    {
        var descriptor = player.Settings.AllEquipment().Where(row => row.Type == type && row.Rarity == rarity).ElementAt(variant);
        var item = descriptor.NewItem();
        item.Level = Math.Min(level, descriptor.MaxLevel);
        return item;
    }
}
