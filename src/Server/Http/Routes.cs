using System.Reflection;
using Server.Players;
using Shared.Protocol;
using Shared.Protocol.Chat;
using Shared.Protocol.Clans;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;

namespace Server.Http;

/// <summary>One address with what answers it. A handler wants either the calling player or, where no token is asked for, only the realm.</summary>
sealed record Route(string Path, Type Request, Func<Player, object, object>? ForPlayer, Func<Realm, object, object>? ForAnyone);

/// <summary>
/// Finds the handler of each address: a static method "Answer" in the features, whose last parameter is the request that carries the address.
/// A request without a handler is refused in a way that the client understands.
/// </summary>
static class Routes
{
    /// <summary>The client has no feature that sends these; they have no address here.</summary>
    static readonly Type[] NeverSent =
    [
        typeof(AdActionAvailabilityRequest), typeof(CachedProfileRequest), typeof(CharactersRatingRequest), typeof(FriendsListRequest),
        typeof(GetBattleOffersRequest), typeof(BattleOfferPurchaseRequest), typeof(DailyOfferClaimRequest), typeof(LanguageSetRequest),
        typeof(FallbackApplePurchaseRequest), typeof(FallbackDebugPurchaseRequest), typeof(RegularOfferApplePurchaseRequest), typeof(RegularOfferDebugPurchaseRequest),
        typeof(SpecialOfferLotApplePurchaseRequest), typeof(SpecialOfferLotDebugPurchaseRequest), typeof(TriggerOfferApplePurchaseRequest), typeof(TriggerOfferDebugPurchaseRequest),
        typeof(GameCenterAuthenticationRequest), typeof(GooglePlayAuthenticationRequest), typeof(FacebookAuthenticationRequest),
        typeof(ClanSampleRequest), typeof(ClanSampleV2Request), typeof(ClanSearchByTextRequest), typeof(ClanSearchByAdvancedRequest), typeof(GptIdMappingRequest),
        typeof(GeneralMessageListRequest), typeof(GeneralMessageSendRequest),
    ];

    public static IReadOnlyDictionary<string, Route> All { get; } = Find().ToDictionary(route => route.Path);

    static IEnumerable<Route> Find()
    {
        var handlers = typeof(Routes).Assembly.GetTypes().Where(type => type.Namespace == "Server.Features")
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public)).Where(method => method.Name == "Answer")
            .ToDictionary(method => method.GetParameters()[1].ParameterType);

        foreach (var request in typeof(IBaseRequest).Assembly.GetTypes().Except(NeverSent))
        {
            if (request.GetCustomAttribute<HttpCallAttribute>() is not { } call) continue;

            var path = $"/{call.Service}/api/{call.Version}{call.Path}".ToLowerInvariant();
            if (!handlers.TryGetValue(request, out var handler)) yield return new Route(path, request, (_, _) => throw new Refusal(ErrorCode.UnknownError), null);
            else if (handler.GetParameters()[0].ParameterType == typeof(Player)) yield return new Route(path, request, Bind<Player>(handler), null);
            else yield return new Route(path, request, null, Bind<Realm>(handler));
        }
    }

    static Func<TCaller, object, object> Bind<TCaller>(MethodInfo handler) =>
        (Func<TCaller, object, object>)typeof(Routes).GetMethod(nameof(Wrap), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(typeof(TCaller), handler.GetParameters()[1].ParameterType, handler.ReturnType).Invoke(null, [handler])!;

    static Func<TCaller, object, object> Wrap<TCaller, TRequest, TResponse>(MethodInfo handler) where TResponse : class
    {
        var answer = handler.CreateDelegate<Func<TCaller, TRequest, TResponse>>();
        return (caller, request) => answer(caller, (TRequest)request);
    }
}
