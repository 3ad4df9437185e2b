using Game.Net;
using Shared.Json;
using Shared.Protocol;
using Shared.Protocol.Lobby;
using Shared.Protocol.Lobby.Base;

namespace Game.Shop;

/// <summary>A request for what a watched video pays for, as it waits for its answer.</summary>
/// <param name="Kind">The name of the request's type.</param>
public sealed record VideoClaim(string Account, string CallId, string Kind, string Request);

public sealed class VideoClaimModel : ArrayPersistantModel<VideoClaim>
{
    public override string PersistanceName => nameof(VideoClaimModel);
}

/// <summary>
/// Asks for what a watched video pays for. The claim is stored before it is sent, until the server has said yes or no. If the program ends before
/// that, the claim is sent at the next start, under the same id, so it counts once.
/// </summary>
public sealed class VideoClaimController : Controller
{
    [Inject] readonly VideoClaimModel model = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;
    [Inject] readonly UserProfileController profile = null!;

    readonly Dictionary<string, Action<VideoClaim>> kinds = [];

    public VideoClaimController()
    {
        Add<MarketOfferPurchaseRequest, MarketOfferPurchaseResponse>();
        Add<EnergyOfferPurchaseRequest, EnergyOfferPurchaseResponse>();
        Add<ChestOfferPurchaseRequest, ChestOfferPurchaseResponse>();
        Add<OnlineTimeRewardClaimRequest, OnlineTimeRewardClaimResponse>();
        Add<ClaimLevelupAdChestRequest, ClaimLevelupAdChestResponse>();
        Add<UpgradeEquipmentRequest, UpgradeEquipmentResponse>();
    }

    /// <summary>An error of the server is treated like a broken connection: the player waits, and the call is tried again.</summary>
    public IAsyncResponse<T> Request<T>(IRequest<T> request) where T : InventoryUpdatedResponse
    {
        var claim = new VideoClaim($"{authorization.AccountId}", RemoteRequest.NewCallId(), request.GetType().Name, ProtocolJson.Write(request));
        model.Values = [.. model.Values, claim];
        return Send(claim, request, RequestFlags.Paid);
    }

    protected override void OnInitialize()
    {
        foreach (var claim in model.Values.Where(claim => claim.Account == $"{authorization.AccountId}"))
            kinds.GetValueOrDefault(claim.Kind)?.Invoke(claim);
    }

    void Add<TRequest, TResponse>() where TRequest : IRequest<TResponse> where TResponse : InventoryUpdatedResponse =>
        kinds[typeof(TRequest).Name] = claim =>
            Send(claim, ProtocolJson.Read<TRequest>(claim.Request)!, RequestFlags.Default).OnSuccess(answer =>
            {
                lateGoods.Add(answer.InventoryDelta);

                // The server may have granted it in the last run; then the answer repeats what this run's profile contained already.
                profile.TakeBackDuplicates();
            });

    IAsyncResponse<T> Send<T>(VideoClaim claim, IRequest<T> request, RequestFlags flags)
    {
        var answer = rpc.RequestUntilAnswered(request, claim.CallId, flags);
        answer.Subscribe(_ => model.Values = [.. model.Values.Where(waiting => waiting != claim)]);
        return answer;
    }
}
