using Shared.Protocol;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>The root of the network: builds the way that all calls take, and tells the game whether the server can be reached.</summary>
public sealed class RpcController : Controller, IControllersCollection
{
    const float FirstPauseSeconds = 2, LongestPauseSeconds = 60;

    readonly InventoryUpdateHandler inventoryUpdateHandler = new();
    readonly ErrorHandler errorHandler = new();
    readonly AccessTokenHandler accessTokenHandler = new();
    readonly ResponseHeadersHandler responseHeadersHandler = new();
    readonly AccountsConflictHandler accountsConflictHandler = new();

    /// <summary>By the type of the request.</summary>
    readonly Dictionary<Type, (Lifetime.Definition Wait, float Pause)> repeats = [];

    [Inject] readonly IInjector injector = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly ConnectionStateWatcher connectionStateWatcher = null!;
    [Inject] readonly LostPackageController lostPackageController = null!;
    [Inject] readonly TimerController timers = null!;

    RpcHandler rpcHandler = null!;
    WebRemoteChannel? channel;
    IAsyncResponse<PingResponse>? ping;

    public Rpc Rpc { get; private set; } = null!;
    public RemoteRequest RemoteRequest { get; private set; } = null!;
    public UIErrorMessageHandler UIEvents { get; } = new();
    public NetLogs Logs { get; } = new(1000);

    /// <summary>The base address of all calls, without a slash at its end.</summary>
    public string CurrentHost { get; private set; } = SettingsHelper.Host.TrimEnd('/');

    public ISignalSubsribe<NetworkState> OnNetworkStateChanged => errorHandler.OnNetworkStateChanged;
    public ISignalSubsribe<ErrorCode> OnErrorCode => errorHandler.OnErrorCode;
    public NetworkState LastNetworkState => errorHandler.RemoteState;
    public bool Connected => LastNetworkState == NetworkState.Ok;

    IEnumerable<Binding> IControllersCollection.Bindings() =>
    [
        new(inventoryUpdateHandler), new(errorHandler), new(accessTokenHandler), new(UIEvents), new(responseHeadersHandler), new(accountsConflictHandler),
        new(new ConnectionStateWatcher()), new(new LostPackageController()), new(new NetworkPopupController()),
    ];

    /// <summary>Only a whole http or https address is taken; with any other the present one stays.</summary>
    public void ReplaceHost(string host)
    {
        if (!Uri.TryCreate(host, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
            return;

        CurrentHost = host.TrimEnd('/');
        if (channel is not null)
            channel.Uri = CurrentHost;
    }

    /// <summary>Calls the listener for every successful answer to such a request, before the sender of the request gets it.</summary>
    public void SubscribeOnResponse<TResponse, TRequest>(Lifetime lifetime, Action<TResponse, TRequest> listener) =>
        rpcHandler.SubscribeOnResponse(lifetime, listener);

    /// <summary>
    /// Repeats a call, with growing pauses, until the server has said yes or no. Only that answer reaches the caller. Used
    /// for things that the player has paid for or won already.
    /// </summary>
    public IAsyncResponse<T> RequestUntilAnswered<T>(IRequest<T> request, string? callId = null, RequestFlags flags = RequestFlags.Default)
    {
        var answer = new AsyncResponse<T>();
        callId ??= RemoteRequest.NewCallId();
        Ask(FirstPauseSeconds);
        return answer;

        void Ask(float pause) => Rpc.Request(request, callId, flags | RequestFlags.Repeated).Subscribe(result =>
        {
            if (result.IsFinal)
                answer.Resolve(result.Status, result.Error, result.Result, result.IsNetworkError);
            else if (!Lifetime.IsTerminated)
                timers.Delay(Lifetime, pause, () => Ask(Math.Min(pause * 2, LongestPauseSeconds)));
        });
    }

    /// <summary>
    /// Asks for a part of the server's state that the game keeps: after a lost answer it would be missing until the next start. A failure is told at
    /// once; then, after growing pauses, <paramref name="askAgain"/> runs until the server has said yes or no. A newer request of the same type takes the
    /// place of a repeat that waits.
    /// </summary>
    public IAsyncResponse<T> RequestState<T>(IRequest<T> request, Action askAgain)
    {
        var answer = Rpc.Request(request, flags: RequestFlags.Repeated);
        answer.Subscribe(result =>
        {
            var pause = FirstPauseSeconds;
            if (repeats.Remove(request.GetType(), out var last))
            {
                last.Wait.Terminate();
                pause = Math.Min(last.Pause * 2, LongestPauseSeconds);
            }

            if (result.IsFinal || Lifetime.IsTerminated)
                return;

            var wait = Lifetime.DefineNested();
            repeats[request.GetType()] = (wait, pause);
            timers.Delay(wait.Lifetime, pause, askAgain);
        });
        return answer;
    }

    /// <summary>
    /// Asks the server for a sign of life. Callers that ask while a question is on its way wait for the same answer. If an attempt of any call fails
    /// meanwhile, that counts as a failure at once. The question goes on, so a success can still follow.
    /// </summary>
    public void CheckConnection(Action onSuccess, Action? onFailure = null)
    {
        var waiting = Lifetime.DefineNested();
        channel!.OnSendFailure.Subscribe(waiting.Lifetime, _ =>
        {
            waiting.Terminate();
            onFailure?.Invoke();
        });
        if (ping is not { Resolved: false })
            ping = Rpc.Request(new PingRequest());
        ping.Subscribe(result =>
        {
            waiting.Terminate();
            if (result.IsSuccess)
                onSuccess();
            else
                onFailure?.Invoke();
        });
    }

    protected override void OnInitialize()
    {
        errorHandler.Init(Lifetime);
        UIEvents.Init(Lifetime);
        rpcHandler = new RpcHandler(Lifetime);

        var building = Lifetime.DefineNested("building the network");
        game.CaptureReady(building.Lifetime);
        var transport = Transport.Factory(Lifetime).Channel(BuildChannel).Handler(AddHandlers).Build();
        RemoteRequest = new RemoteRequest(transport);
        RemoteRequest.SetFlag<GuestAuthenticationRequest>(RequestFlags.Once | RequestFlags.HeaderQueue);
        Rpc = new Rpc(RemoteRequest);
        injector.ToValue(Rpc);
        building.Terminate();
    }

    IChannel BuildChannel(Lifetime lifetime)
    {
        channel = new WebRemoteChannel(lifetime, CurrentHost);
        connectionStateWatcher.SetChannel(channel);
        lostPackageController.SetChannel(channel);
        return new GuestAuthenticationRequestChannel(lifetime, new RpcLogChannel(new WebRemoteChannelWrapper(channel), Logs), authorization);
    }

    void AddHandlers(IPipeline pipeline)
    {
        pipeline.Add(accountsConflictHandler);
        pipeline.Add(errorHandler);
        pipeline.Add(responseHeadersHandler);
        pipeline.Add(new JsonHandler());
        pipeline.Add(new LoggerHandler());
        pipeline.Add(UIEvents);
        pipeline.Add(accessTokenHandler);
        pipeline.Add(new RequestFactoryHandler(() => new UnauthorizedHandler(authorization, RemoteRequest)));
        pipeline.Add(inventoryUpdateHandler);
        pipeline.Add(rpcHandler);
    }
}
