using Server.Players;
using Settings.Game;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>The client takes an action that is missing from an answer for one that is never available, so each answer names them all.</summary>
static class AdvertCalls
{
    static readonly AdAction[] Actions = Enum.GetValues<AdAction>();

    public static AdCountAvailabilityResponse Answer(Player player, AdCountAvailabilityRequest request) =>
        new() { AvailableCount = Actions.ToDictionary(action => action, action => player.AdvertsLeft(action).Count) };

    public static AdTimeAvailabilityResponse Answer(Player player, AdTimeAvailabilityRequest request) =>
        new() { AvailableAfterDelay = Actions.ToDictionary(action => action, action => player.AdvertsLeft(action).Wait) };

    public static AdAvailabilityTimeDeltaResponse Answer(Player player, AdOfferAvailabilityTimeDeltaRequest request) =>
        player.Settings.GetAdActionFromOffer(request.OfferDescriptorId) is { } action
            ? new() { Delta = player.AdvertsLeft(action).Wait }
            : throw new Refusal(ErrorCode.InvalidAdOfferDescriptor);

    public static AdAvailabilityTimeDeltaResponse Answer(Player player, AdActionAvailabilityTimeDeltaRequest request) =>
        player.FindAdvert(request.Action) is not null ? new() { Delta = player.AdvertsLeft(request.Action).Wait } : throw new Refusal(ErrorCode.InvalidAdAction);

    /// <summary>Most adverts were counted by the call that they paid for; two kinds pay for something inside a battle and are counted here.</summary>
    public static AdApplyResponse Answer(Player player, AdApplyRequest request)
    {
        if (player.FindAdvert(request.AdAction) is null) throw new Refusal(ErrorCode.InvalidAdAction);
        if (request.AdAction is AdAction.ReRollPassiveAbility or AdAction.IncreaseWheelGold) player.UseAdvert(request.AdAction);

        player.Reach($"Watched{++player.State.AdvertsWatched}Ads");
        return new() { AnalyticsDelta = player.Milestones };
    }
}
