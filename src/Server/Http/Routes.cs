using System.Reflection;
using Server.Features;
using Server.Players;
using Shared.Protocol;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;

namespace Server.Http;

/// <summary>
/// Finds the handler of each address: a static method "Answer" in the features, which takes the <see cref="Player"/> (or the <see cref="UnitOfWork"/>, where
/// no token is asked for) and the request that carries the address. A request without a handler is refused in a way that the client understands.
/// </summary>
static class Routes
{
    /// <summary>The client has no feature that sends these; they have no address here.</summary>
    static readonly Type[] NeverSent =
    [
        typeof(AdActionAvailabilityRequest), typeof(CachedProfileRequest), typeof(CharactersRatingRequest), typeof(FriendsListRequest),
        typeof(GetBattleOffersRequest), typeof(BattleOfferPurchaseRequest), typeof(DailyOfferClaimRequest), typeof(LanguageSetRequest),
        typeof(FallbackApplePurchaseRequest), typeof(FallbackDebugPurchaseRequest),
        typeof(RegularOfferApplePurchaseRequest), typeof(RegularOfferDebugPurchaseRequest),
        typeof(SpecialOfferLotApplePurchaseRequest), typeof(SpecialOfferLotDebugPurchaseRequest),
        typeof(TriggerOfferApplePurchaseRequest), typeof(TriggerOfferDebugPurchaseRequest),
        typeof(GameCenterAuthenticationRequest), typeof(GooglePlayAuthenticationRequest), typeof(FacebookAuthenticationRequest),
        typeof(ClanSampleRequest), typeof(ClanSampleV2Request), typeof(ClanSearchByTextRequest), typeof(ClanSearchByAdvancedRequest),
        typeof(GptIdMappingRequest), typeof(GeneralMessageListRequest), typeof(GeneralMessageSendRequest),
    ];

    public static IReadOnlyDictionary<string, Route> All { get; } = Find().ToDictionary(route => route.Path);

    static IEnumerable<Route> Find()
    {
        var handlers = typeof(Routes).Assembly.GetTypes()
            .Where(type => type.Namespace?.StartsWith(typeof(StartUp).Namespace!, StringComparison.Ordinal) == true)
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public))
            .Where(method => method.Name == nameof(StartUp.Answer))
            .ToDictionary(method => method.GetParameters()[1].ParameterType);

        foreach (var request in typeof(IBaseRequest).Assembly.GetTypes().Except(NeverSent))
        {
            if (request.GetCustomAttribute<HttpCallAttribute>() is not { Address: var path })
                continue;

            var handler = handlers.GetValueOrDefault(request);
            var isOpen = handler is null
                ? request.IsAssignableTo(typeof(AuthenticationRequest))
                : handler.GetParameters()[0].ParameterType == typeof(UnitOfWork);
            yield return isOpen ? new OpenRoute(path, request, Bind<UnitOfWork>(handler)) : new PlayerRoute(path, request, Bind<Player>(handler));
        }
    }

    static Func<TCaller, object, object> Bind<TCaller>(MethodInfo? handler)
    {
        if (handler is null)
            return (_, _) => throw new Refusal(ErrorCode.UnknownError);

        return (caller, request) => handler.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [caller, request], null)!;
    }
}
