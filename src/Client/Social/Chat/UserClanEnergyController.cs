using Game.Net;
using Settings.Game;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>The clan's requests for energy: asking, giving, and how long the player must wait to ask again.</summary>
public sealed class UserClanEnergyController : Controller
{
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserEnergyController userEnergy = null!;

    Signal onRequestsChanged = null!;
    Signal<int> onReceiveEnergy = null!;
    ClanDto? lastSeenClan;
    List<EnergyNeedDto> requests = [];
    bool isAsking;

    public ISignalSubsribe OnClanEnergyRequestsChanged => onRequestsChanged;

    /// <summary>Somebody has given the player energy; with the size of one gift.</summary>
    public ISignalSubsribe<int> OnReceiveEnergy => onReceiveEnergy;

    public bool CanRequestEnergy => Wait is not { Ticks: >= 0 };
    public bool TimerRequestEnergyIsActive => Wait is { Ticks: > 0 };
    public string TimerRequestEnergy => Wait is { Ticks: >= 0 } wait ? wait.ToTimeStringShort(TypeFormatTime.Hours, 2) : "";

    /// <summary>The wait in whole seconds, below 0 when it is over.</summary>
    public int TimerRequestValue => (int)(Wait?.TotalSeconds ?? 0);

    int Gift => settings.Constants.ClanEnergyRequestDonateValue;

    /// <summary>None without a request of the player's own. By the server's clock, which has dated the request and will judge the next.</summary>
    TimeSpan? Wait =>
        requests.Find(request => request.CharacterId == authorization.CharacterId.Current)?.Created
            + settings.Constants.ClanEnergyRequestRetry - Game.ServerTime;

    public EnergyNeedDto? GetEnergyRequest(ObjectId requestId) => requests.Find(request => request.RequestId == requestId);

    /// <summary>Once at a time: a second request would be refused.</summary>
    public void RequestEnergy()
    {
        if (isAsking)
            return;

        isAsking = true;
        rpcController.Rpc.Request(new ClanEnergyNeedRequest()).Subscribe(answer =>
        {
            isAsking = false;
            if (answer.IsSuccess)
                Fetch();
        });
    }

    /// <summary>False when it would be the player's last energy.</summary>
    public bool DonateEnergy(ObjectId requestorId)
    {
        if (userEnergy.Energy.Current <= Gift)
            return false;

        // The caller already shows the gift as given. After a failure, the true state is fetched.
        rpcController.Rpc.Request(new ClanEnergyDonateRequest { RequestorId = requestorId }).Subscribe(answer =>
        {
            if (!answer.IsSuccess)
                Fetch();
        });
        return true;
    }

    protected override void OnPreinitialize()
    {
        onRequestsChanged = new(Lifetime);
        onReceiveEnergy = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        if (SettingsHelper.UseClanEnergy)
            Watch();
    }

    void Watch()
    {
        clans.OnClanChange.Subscribe(Lifetime, OnClanChange);
        changes.OnServerChanges.Subscribe(Lifetime, OnServerChanges);
        OnClanChange(clans.MyClanInfo);
    }

    void OnClanChange(ClanDto? clan)
    {
        if (clan == lastSeenClan)
            return;

        lastSeenClan = clan;
        if (clan != null)
            Fetch();
        else
            Hold([]);
    }

    void OnServerChanges(NotifyFlags flags)
    {
        if ((flags & (NotifyFlags.EnergyUpdated | NotifyFlags.ClanEnergyNeed)) != 0)
            Fetch();
        if (!flags.HasFlag(NotifyFlags.EnergyUpdated))
            return;

        onReceiveEnergy.Fire(Gift);
        userEnergy.RequestEnergy();
    }

    /// <summary>The server may tell of a gift after the player has left the clan. It would then refuse this request.</summary>
    void Fetch()
    {
        if (clans.InClan)
            rpcController.RequestState(new ClanEnergyStateRequest(), Fetch).OnSuccess(answer => Hold(answer.EnergyNeeds));
    }

    void Hold(List<EnergyNeedDto> latest)
    {
        requests = latest;
        onRequestsChanged.Fire();
    }
}
