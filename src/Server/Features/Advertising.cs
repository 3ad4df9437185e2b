using Server.Players;
using Settings.Game;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>The client takes an action that is missing from an answer for one that is never available, so each answer names them all.</summary>
static class Advertising
{
    static readonly AdAction[] Actions = Enum.GetValues<AdAction>();

    public static AdCountAvailabilityResponse Answer(Player player, AdCountAvailabilityRequest request) =>
        new() { AvailableCount = Actions.ToDictionary(action => action, player.AdvertsLeft) };

    public static AdTimeAvailabilityResponse Answer(Player player, AdTimeAvailabilityRequest request) =>
        new() { AvailableAfterDelay = Actions.ToDictionary(action => action, player.AdvertWait) };

    /// <summary>An advert for no offer names the offer 0, so the offer must exist as well.</summary>
    public static AdAvailabilityTimeDeltaResponse Answer(Player player, AdOfferAvailabilityTimeDeltaRequest request) =>
        player.Settings.Offers.Find(row => row.Id == request.OfferDescriptorId) is { } offer && player.Settings.GetAdActionFromOffer(offer.Id) is { } action
            ? new() { Delta = player.AdvertWait(action) }
            : throw new Refusal(ErrorCode.InvalidAdOfferDescriptor);

    public static AdAvailabilityTimeDeltaResponse Answer(Player player, AdActionAvailabilityTimeDeltaRequest request) =>
        Enum.IsDefined(request.Action) ? new() { Delta = player.AdvertWait(request.Action) } : throw new Refusal(ErrorCode.InvalidAdAction);

    /// <summary>Most adverts were counted by the call that they paid for; two kinds pay for something inside a battle and are counted here.</summary>
    public static AdApplyResponse Answer(Player player, AdApplyRequest request)
    {
        if (player.FindAdvert(request.AdAction) is null)
            throw new Refusal(ErrorCode.InvalidAdAction);
        if (request.AdAction is AdAction.ReRollPassiveAbility or AdAction.IncreaseWheelGold)
            player.UseAdvert(request.AdAction);

        player.ReachAdvertMilestones();
        return new() { AnalyticsDelta = player.Milestones };
    }
}
