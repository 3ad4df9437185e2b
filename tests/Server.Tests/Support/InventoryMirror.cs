using Shared.Protocol.Lobby.Base;

namespace Server.Tests;

/// <summary>What a client believes that the player owns, from one profile and the deltas since. It must never differ from the next profile.</summary>
sealed class InventoryMirror
{
    readonly Dictionary<ObjectId, int> itemLevels = [];
    readonly Dictionary<ResourceItemType, int> keys = [];
    readonly HashSet<AvatarType> avatars;
    int gold, crystals, xp, energy, power, level;

    public InventoryMirror(CharacterDto character)
    {
        var inventory = character.Inventory;
        level = character.Level;
        avatars = [.. character.Avatar.AvailableAvatars];
        Apply(new InventoryDeltaDto
        {
            Gold = inventory.Gold,
            Crystal = inventory.Crystal,
            Energy = inventory.Energy,
            Xp = character.Xp,
            Power = character.Power,
            Created = inventory.Items,
        });
    }

    public void Apply(object? response)
    {
        if (response is AvatarSetResponse { Avatar: var chosen })
            avatars.Add(chosen.CurrentAvatar);
        if (response is not InventoryUpdatedResponse { InventoryDelta: not null } answer)
            return;

        Apply(answer.InventoryDelta);
        foreach (var levelup in answer.Levelups!)
        {
            Assert.Equal(++level, levelup.GainedLevel);
            Apply(levelup.InventoryDelta);
        }

        if (answer is not BattleCompleteResponse battle)
            return;

        foreach (var ignored in battle.IgnoredItems!.OfType<EquipmentItemDto>())
            itemLevels.Remove(ignored.Id);
        energy = battle.Energy;
    }

    public override string ToString() => $"""
        gold {gold}, crystals {crystals}, xp {xp}, energy {energy}, power {power}, level {level}
        {Sorted(keys.Where(row => row.Value != 0))}
        {Sorted(avatars)}
        {Sorted(itemLevels)}
        """;

    static string Sorted<T>(IEnumerable<T> things) => string.Join(' ', things.Select(thing => $"{thing}").Order());

    void Apply(InventoryDeltaDto delta)
    {
        foreach (var row in delta.Created ?? [])
            if (row is ResourceItemDto key)
                keys[key.ItemType] = key.Count;
            else if (row is EquipmentItemDto item)
                itemLevels.Add(item.Id, item.Level);
        foreach (var row in delta.Deleted ?? [])
            if (row is ResourceItemDto key)
                keys[key.ItemType] = 0;
            else if (row is EquipmentItemDto item)
                Assert.True(itemLevels.Remove(item.Id));
        foreach (var row in delta.Updated ?? [])
            if (row is ResourceItemDto key)
                keys[key.ItemType] = keys.GetValueOrDefault(key.ItemType) + key.Count;
            else if (row is EquipmentItemDto item)
                itemLevels[item.Id] = item.Level;

        avatars.UnionWith(delta.CreatedAvatars ?? []);
        (gold, crystals, xp, energy, power) = (gold + delta.Gold, crystals + delta.Crystal, xp + delta.Xp, energy + delta.Energy, power + delta.Power);
    }
}
