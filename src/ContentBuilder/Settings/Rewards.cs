using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using ContentBuilder.Reading;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace ContentBuilder.Settings;

/// <summary>
/// Turns "400 gold + 5 crystals + uncommon-key + rare weapon + bow-epic" into loot and a bundle; equal texts share one.
/// "85% common equipment or 15% uncommon equipment" gives one of them by weight. The numbers come from the texts, so they stay when others are added.
/// </summary>
sealed class Rewards(GameSettings settings, Names names)
{
    const int AllWeight = 100;

    static readonly Dictionary<string, LootItemType> counted = new()
    {
        ["gold"] = LootItemType.Gold, ["crystals"] = LootItemType.Crystal, ["energy"] = LootItemType.Energy, ["xp"] = LootItemType.Xp,
        ["revival"] = LootItemType.Revival,
    };

    static readonly Dictionary<string, LootItemType> slots = new()
    {
        ["equipment"] = LootItemType.Equipment, ["weapon"] = LootItemType.EquipmentWeapon, ["armor"] = LootItemType.EquipmentArmor,
        ["totem"] = LootItemType.EquipmentTotem, ["pet"] = LootItemType.EquipmentPet,
    };

    static readonly Dictionary<string, EquipmentItemRarity> keys =
        Enum.GetValues<EquipmentItemRarity>().ToDictionary(rarity => $"{rarity}-key".ToLowerInvariant());

    readonly Dictionary<int, string> numbers = [];

    public int Group(string text, Place place)
    {
        var group = Number($"bundle {text}", place);
        if (settings.Bundles.Exists(bundle => bundle.Group == group))
            return group;

        foreach (var tier in text.Split(" + ").Select(part => Tier(part, place)).ToList())
            settings.Bundles.Add(new BundleDescriptor { Id = settings.Bundles.Count + 1, Name = text, Group = group, LootTier = tier });
        return group;
    }

    /// <summary>All that a reward can give.</summary>
    public IEnumerable<LootDescriptor> LootOf(int group) =>
        settings.Bundles.Where(bundle => bundle.Group == group).SelectMany(bundle => settings.Loots.Where(loot => loot.Tier == bundle.LootTier));

    int Tier(string text, Place place)
    {
        var tier = Number($"loot {text}", place);
        if (settings.Loots.Exists(loot => loot.Tier == tier))
            return tier;

        var choices = text.Split(" or ").Select(choice => Loot(choice, place)).ToList();

        // Chests show their weights as percentages.
        if (choices.Sum(loot => loot.Weight) is not AllWeight and var sum)
            throw new ContentException(place, $"the chances of \"{text}\" add up to {sum}%; make them {AllWeight}%");
        foreach (var loot in choices)
        {
            loot.Id = settings.Loots.Count + 1;
            loot.Tier = tier;
            settings.Loots.Add(loot);
        }
        return tier;
    }

    int Number(string text, Place place)
    {
        var number = BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text))) & 0xFFFFFF;
        return numbers.TryAdd(number, text) || numbers[number] == text
            ? number
            : throw new ContentException(place, $"\"{text}\" gets the number of \"{numbers[number]}\"; change a word in one of them");
    }

    LootDescriptor Loot(string text, Place place)
    {
        var words = text.Split(' ');
        var loot = new LootDescriptor { Name = text, Amount = 1, Weight = AllWeight };
        if (words is [[.. var weight, '%'], _, ..])
            (loot.Weight, words) = (Values.Whole(weight, place), words[1..]);
        if (words is [[>= '0' and <= '9', ..] amount, _, ..])
            (loot.Amount, words) = (Values.Whole(amount, place), words[1..]);
        if (loot.Amount < 1 || loot.Weight < 1)
            throw new ContentException(place, $"\"{text}\" gives nothing; write more than 0");

        switch (words)
        {
            case [var word] when counted.TryGetValue(word, out var type):
                loot.Type = type;
                break;
            case [var word] when keys.TryGetValue(word, out var rarity):
                loot.Type = LootItemType.CommonKey + (int)rarity;
                loot.Rarity = rarity;
                break;
            case [var word] when names.TryFind("avatar", word, out var id):
                loot.Type = LootItemType.Avatar;
                loot.AvatarId = id;
                loot.Avatar = settings.Avatars.First(avatar => avatar.Id == id);
                break;
            case [var word] when names.TryFind("item", word, out var id):
                var item = settings.Items.OfType<EquipmentDescriptor>().First(item => item.Id == id);
                loot.Type = LootItemType.SpecificItem;
                loot.ItemId = id;
                loot.Item = item;
                loot.Rarity = item.Rarity;
                break;
            case [var rarity, var slot] when slots.TryGetValue(slot, out var type):
                loot.Type = type;
                loot.Rarity = Values.Member<EquipmentItemRarity>(rarity, place);
                if (!settings.Items.OfType<EquipmentDescriptor>().Any(other => other.Rarity == loot.Rarity))
                    throw new ContentException(place, $"there are no {loot.Rarity} items; take a lower rarity");
                break;
            default:
                string[] known = [.. counted.Keys, .. keys.Keys, .. slots.Keys, .. names.Of("item"), .. names.Of("avatar")];
                throw new ContentException(place, $"\"{text}\" is no reward; " + (known.Contains(words[^1])
                    ? "write it like \"400 gold\", \"2 rare-key\", \"rare weapon\" or \"bow-epic\", joined by \" + \""
                    : Names.Suggestion(words[^1], known)));
        }
        return loot;
    }
}
