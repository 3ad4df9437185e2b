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
    readonly Dictionary<string, int> groups = [];
    readonly Dictionary<int, string> numbers = [];

    public int Group(string text, Place place)
    {
        if (groups.TryGetValue(text, out var group)) return group;

        group = Number($"bundle {text}", place);
        groups[text] = group;
        foreach (var part in text.Split(" + "))
        {
            var tier = Number($"loot {part}", place);
            if (settings.Loots.All(loot => loot.Tier != tier))
                foreach (var choice in part.Split(" or "))
                    settings.Loots.Add(Loot(choice, tier, place));
            settings.Bundles.Add(new BundleDescriptor { Id = settings.Bundles.Count + 1, Name = text, Group = group, LootTier = tier });
        }
        return group;
    }

    int Number(string text, Place place)
    {
        var number = BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(text))) & 0xFFFFFF;
        return numbers.TryAdd(number, text) || numbers[number] == text
            ? number
            : throw new ContentException(place, $"\"{text}\" gets the number of \"{numbers[number]}\"; change a word in one of them");
    }

    LootDescriptor Loot(string text, int tier, Place place)
    {
        var words = text.Split(' ').ToList();
        var loot = new LootDescriptor { Id = settings.Loots.Count + 1, Name = text, Tier = tier, Amount = 1, Weight = 100 };
        if (words[0].EndsWith('%'))
        {
            loot.Weight = Values.Whole(words[0][..^1], place);
            words.RemoveAt(0);
        }
        if (words.Count > 1 && char.IsDigit(words[0][0]))
        {
            loot.Amount = Values.Whole(words[0], place);
            words.RemoveAt(0);
        }
        switch (words)
        {
            case [var rarity, "equipment" or "weapon" or "armor" or "totem" or "pet"]:
                loot.Rarity = (EquipmentItemRarity)Values.Member(typeof(EquipmentItemRarity), rarity, place);
                loot.Type = words[1] == "equipment" ? LootItemType.Equipment : Enum.Parse<LootItemType>("Equipment" + words[1], true);
                break;
            case [var avatar] when names.TryFind("avatar", avatar, out var id):
                loot.Type = LootItemType.Avatar;
                loot.AvatarId = id;
                loot.Avatar = settings.Avatars.First(known => known.Id == id);
                break;
            case [var item] when names.TryFind("item", item, out var id):
                loot.Type = LootItemType.SpecificItem;
                loot.ItemId = id;
                loot.Item = settings.Items.First(known => known.Id == id);
                loot.Rarity = ((EquipmentDescriptor)loot.Item).Rarity;
                break;
            case [var word] when Enum.TryParse<LootItemType>(word.Replace("-", "").TrimEnd('s'), true, out var type) && type is not (LootItemType.Equipment or LootItemType.SpecificItem):
                loot.Type = type;
                if (type is >= LootItemType.CommonKey and <= LootItemType.MythicKey) loot.Rarity = (EquipmentItemRarity)(type - LootItemType.CommonKey);
                break;
            default:
                throw new ContentException(place, $"\"{text}\" is no reward; write \"400 gold\", \"5 crystals\", \"rare-key\", \"rare weapon\" or \"bow-epic\", joined by \" + \"");
        }
        return loot;
    }
}
