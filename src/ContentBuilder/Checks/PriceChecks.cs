using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace ContentBuilder.Checks;

/// <summary>A new account can pay what the tutorial makes it buy, missing gold has a price, and nobody gets rich by buying or by going back.</summary>
sealed class PriceChecks(ContentBuild content) : ContentChecks(content)
{
    ConstantsDescriptor Constants => Settings.Constants;

    IEnumerable<EquipmentDescriptor> Items => Settings.Items.OfType<EquipmentDescriptor>();

    public override void Run()
    {
        CheckTutorial();
        CheckExchangeRate();
        CheckResolving();
        CheckDiscounts();
        CheckWayOn();

        foreach (var (before, revival) in Settings.Revivals.Zip(Settings.Revivals.Skip(1)).Where(pair => pair.Second.CrystalCost < pair.First.CrystalCost))
            Refuse(revival, $"revival {revival.Number} costs less than revival {before.Number}; let the prices rise");
    }

    /// <summary>The tutorial lets the player buy one talent and raise the first weapon to its last level, and takes no other tap.</summary>
    void CheckTutorial()
    {
        if (Items.First(item => item.Id == Constants.InitialEquipment1) is not WeaponDescriptor weapon)
        {
            Refuse(Constants, nameof(Constants.InitialEquipment1), "the tutorial begins by putting this item into the hero's hand; name a weapon");
            return;
        }

        var needed = Settings.TalentLevelupInfo[0].Price + Settings.GetItemLevelGoldCompensation(weapon, weapon.MaxLevel);
        if (Constants.InitialGold < needed)
            Refuse(Constants, nameof(Constants.InitialGold),
                $"the tutorial spends {needed} gold, and a new account has {Constants.InitialGold}; raise InitialGold");
    }

    /// <summary>Missing gold is bought at the rate of the cheapest market offer for crystals; of several the last counts.</summary>
    void CheckExchangeRate()
    {
        var offers = Settings.Offers.OfType<MarketOfferDescriptor>().Where(offer => offer.PaymentType == PaymentType.Crystals).ToList();
        var cheapest = offers.OrderByDescending(offer => offer.Cost).LastOrDefault();
        if (cheapest == null)
            Refuse(FileOf("settings/shop.txt"), "missing gold can't be bought; add a market offer that sells gold for crystals");
        else if (cheapest.Cost < 1 || cheapest != offers.Find(offer => LootOf(offer).Any(loot => loot.Type == LootItemType.Gold)))
            Refuse(cheapest, "the cheapest offer for crystals sets the price of missing gold; let the first gold offer be the cheapest, and not free");
    }

    void CheckResolving()
    {
        const string Advice = "taking an item apart brings back all that it has cost; write less than 1";
        if (Constants.ResolveItemMultiplier >= 1)
            Refuse(Constants, nameof(Constants.ResolveItemMultiplier), Advice);
        if (Constants.ResolveItemCompensationCoefficient >= 1)
            Refuse(Constants, nameof(Constants.ResolveItemCompensationCoefficient), Advice);

        foreach (var offer in Settings.Offers)
            foreach (var chapter in Content.Campaign.Chapters.Keys.Where(chapter => Pays(offer, chapter)).Take(1))
                Refuse(offer, $"in chapter {chapter} it pays to buy this and take its items apart; raise the price");
    }

    /// <summary>The game shows both prices beside the percentage, so a player sees if it is wrong.</summary>
    void CheckDiscounts()
    {
        foreach (var offer in Settings.Offers.OfType<TriggerOfferDescriptor>())
        {
            var saved = (int)Math.Round(100 * (1 - PriceOf(offer.ProductDescriptorId) / PriceOf(offer.DiscountDescriptorId)));
            if (offer.ProfitPercent != saved)
                Refuse(offer, $"the price is {saved}% below the full one; let ProfitPercent say so");
        }
    }

    /// <summary>A mission that pays more than the next one, its first clear included, would be played again and again instead.</summary>
    void CheckWayOn()
    {
        foreach (var next in Settings.CampaignMissions.Where(mission => mission.Type == MissionType.Campaign))
        {
            var before = Settings.CampaignMissions.Find(mission => (mission.Chapter, mission.Mission) == (next.OpensAfterChapter, next.OpensAfterMission));
            var firstClear = Settings.CampaignRewards.Where(reward => (reward.Chapter, reward.Mission) == (next.Chapter, next.Mission))
                .SelectMany(reward => Content.Settings.Rewards.LootOf(reward.BundleGroup))
                .Where(loot => loot.Type == LootItemType.Gold)
                .Sum(loot => loot.Amount);
            var gold = next.HintGoldExpectedAmount + firstClear;
            if (before?.HintGoldExpectedAmount > gold)
                Refuse(Content.Campaign.Missions.First(plan => $"{plan.Number}" == before.Name), "coins",
                    $"{before.Name} pays {before.HintGoldExpectedAmount} gold each time, {next.Name} only {gold} at its first clear; pay more on the way on");
        }
    }

    double PriceOf(int product) => Settings.Products.First(row => row.Id == product).RealPriceInDollar;

    bool Pays(OfferDescriptor offer, int chapter)
    {
        var gold = (int)LootOf(offer).Sum(loot => loot.Weight / 100.0 * loot.Amount * ResolvedGold(loot, chapter));
        var crystals = Settings.GetCrystalAmountToExchange(gold, chapter);
        return gold > 0 && offer switch
        {
            BattleOfferDescriptor battle => battle.Cost < (battle.Currency == CurrencyType.Gold ? gold : crystals),
            MarketOfferDescriptor { PaymentType: not PaymentType.Ad } market => market.Cost < (market.PaymentType == PaymentType.Gold ? gold : crystals),
            ChestOfferDescriptor { Type: not ChestType.Tutor } chest => chest.CrystalCost < crystals,
            _ => false,
        };
    }

    int ResolvedGold(LootDescriptor loot, int chapter) => loot.IsEquipment() || loot.Item != null
        ? Settings.GetEquipmentResolveGoldCompensation(Items.First(item => item.Rarity == loot.Rarity), chapter, 1)
        : 0;

    IEnumerable<LootDescriptor> LootOf(OfferDescriptor offer) => Content.Settings.Rewards.LootOf(offer.BundleGroup);
}
