using Server.Features.Competitions;
using Server.Players;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>What is bought with crystals, gold, keys and adverts.</summary>
static class Market
{
    public static MarketOfferPurchaseResponse Answer(Player player, MarketOfferPurchaseRequest request)
    {
        var offer = Find<MarketOfferDescriptor>(player, request.OfferDescriptorId);
        var goods = player.Draw(offer.BundleGroup);
        var owned = player.Character.Avatar.AvailableAvatars;
        if (goods.Exists(loot => loot.Type == LootItemType.Avatar && loot.Avatar is { } avatar && owned.Contains(avatar.Type)))
            throw new Refusal(ErrorCode.OfferIsUnavailable);

        Pay(player, offer, offer.PaymentType, offer.Cost);
        foreach (var loot in goods)
            player.Give(loot, scaleGold: true);
        player.Inventory.RefuseIfOverfilled();
        return new();
    }

    public static EnergyOfferPurchaseResponse Answer(Player player, EnergyOfferPurchaseRequest request)
    {
        var offer = Find<EnergyOfferDescriptor>(player, request.OfferDescriptorId);
        Pay(player, offer, offer.Type, offer.CrystalCost);
        player.GiveReward(offer.BundleGroup, scaleGold: true);
        return new();
    }

    /// <summary>A chest takes a key of its kind. Without a key, the player watches its advert; only a chest that has no advert costs crystals.</summary>
    public static ChestOfferPurchaseResponse Answer(Player player, ChestOfferPurchaseRequest request)
    {
        var chest = Find<ChestOfferDescriptor>(player, request.OfferDescriptorId);
        var key = chest.Type == ChestType.Tutor ? ResourceItemType.CommonKey : ResourceItemType.CommonKey + (int)chest.Type;
        if (!player.Inventory.TryTakeKey(key))
            PayWithoutKey(player, chest);

        player.GiveReward(chest.BundleGroup, scaleGold: false);
        var ofRarity = CompetitionTaskType.ChestOpenedCommon + (key - ResourceItemType.CommonKey);
        player.Score(CompetitionTaskType.ChestOpened, 1, variant: ofRarity - CompetitionTaskType.ChestOpened);
        player.Inventory.RefuseIfOverfilled();
        return new();
    }

    public static TriggerOfferDataResponse Answer(Player player, TriggerOfferDataRequest request) =>
        new() { TriggerOfferData = player.Character.Offers.TriggerOfferData! };

    public static SpecialOfferEnableResponse Answer(Player player, SpecialOfferEnableRequest request) =>
        new() { SpecialOfferData = player.StartSpecialOffers() };

    public static SpecialOfferDataResponse Answer(Player player, SpecialOfferDataRequest request) => new() { SpecialOfferData = player.StartSpecialOffers() };

    static T Find<T>(Player player, int id) where T : OfferDescriptor =>
        player.Settings.Offers.OfType<T>().FirstOrDefault(row => row.Id == id) ?? throw new Refusal(ErrorCode.InvalidOfferDescriptor);

    /// <summary>The client never shows a price on a chest with an advert, so that chest must not cost crystals while the advert is not available.</summary>
    static void PayWithoutKey(Player player, ChestOfferDescriptor chest)
    {
        if (player.Settings.Ads.Exists(row => row.AdAction == AdAction.OpenChest && row.OfferDescriptor == chest.Id))
        {
            player.UseAdvert(AdAction.OpenChest);
            player.Score(CompetitionTaskType.ChestOpenedAd, 1);
            return;
        }

        player.Inventory.TakeCrystals(chest.CrystalCost > 0 ? chest.CrystalCost : throw new Refusal(ErrorCode.NotEnoughKey));
    }

    static void Pay(Player player, OfferDescriptor offer, PaymentType payment, int cost)
    {
        if (payment == PaymentType.Crystals)
            player.Inventory.TakeCrystals(cost);
        else if (payment == PaymentType.Gold)
            player.Inventory.TakeGold(cost);
        else
            player.UseAdvert(player.Settings.GetAdActionFromOffer(offer.Id) ?? throw new Refusal(ErrorCode.InvalidOfferDescriptor));
    }
}
