using ContentBuilder.Battle;
using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace ContentBuilder.Settings;

/// <summary>The battle's items as the server knows them, and what it costs to raise them.</summary>
sealed class ItemSettings(ContentBuild content)
{
    const int SlotFactor = 1000;

    readonly GameSettings settings = content.Settings.Document;
    readonly NamedRows economy = content.Settings.Economy;
    readonly RarityTable rarities = content.Battle.Rarities;

    public void Add()
    {
        var battle = content.Battle.Battle;
        foreach (var weapon in battle.Weapons)
            Add(new WeaponDescriptor { SubType = (WeaponType)weapon.Type }, EquipmentItemType.Weapon, weapon);
        foreach (var armor in battle.Armors)
            Add(new ArmorDescriptor { SubType = (ArmorType)armor.Type }, EquipmentItemType.Armor, armor);
        foreach (var totem in battle.Totems)
            Add(new TotemDescriptor { SubType = (TotemType)totem.Type }, EquipmentItemType.Totem, totem);
        foreach (var pet in battle.Pets)
            Add(new PetDescriptor { SubType = (PetType)pet.Type }, EquipmentItemType.Pet, pet);

        foreach (var slot in Enum.GetValues<EquipmentItemType>())
            for (var rarity = 0; rarity < RarityTable.Sold; rarity++)
                AddUpgrades(slot, rarity);
    }

    void Add(EquipmentDescriptor item, EquipmentItemType slot, IEquipmentDescription inBattle)
    {
        if (inBattle.Id == ItemSlot.BareId)
            return;

        item.Id = ((int)slot + 1) * SlotFactor + inBattle.Id;
        item.Name = content.Names.NameOf(ItemSlot.All[(int)slot].Word, inBattle.Id);
        item.Type = slot;
        item.ClientId = inBattle.Id;
        item.Rarity = (EquipmentItemRarity)inBattle.Rarity;
        item.MaxLevel = inBattle.Levels.Count;
        item.BasePower = (int)rarities.Plain("power", (int)inBattle.Rarity);
        item.PowerCoefficient = economy["power-growth"].Number;
        item.GoldPrice = economy["item-gold"].Whole;
        content.Names.Add("item", item.Name, item.Id, content.Places.Of(inBattle));
        settings.Items.Add(item);
    }

    void AddUpgrades(EquipmentItemType slot, int rarity)
    {
        var row = economy["other-upgrades"];
        if (row.Number <= 0)
            throw row.Wrong("upgrades would cost nothing; write a share above 0");

        var share = slot == EquipmentItemType.Weapon ? 1 : (decimal)row.Number;
        for (var level = 1; level < rarities.Levels(rarity); level++)
            settings.Upgrades.Add(new UpgradeDescriptor
            {
                Id = settings.Upgrades.Count + 1,
                EquipmentType = slot,
                EquipmentRarity = (EquipmentItemRarity)rarity,
                Level = level,
                GoldCost = Curve.ToTens(share * rarities.UpgradePrice(rarity, level - 1)),
                Chance = 1,
            });
    }
}
