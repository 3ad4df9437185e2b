using Game.Net;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos.Profile;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>The players who wait to be let into the player's clan.</summary>
public sealed class UserClanRequestController : Controller
{
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly Events events = null!;

    Signal onRequestsChanged = null!;
    DateTime? nextExpiration;

    public List<ProfileDto> ActiveRequests { get; private set; } = [];

    /// <summary>When each application lapses, by the server's clock.</summary>
    public Dictionary<ObjectId, DateTime> Expirations { get; private set; } = [];

    /// <summary>The list is that of the present clan.</summary>
    public bool Inited { get; private set; }

    public ISignalSubsribe OnRequestsChanged => onRequestsChanged;

    public void UpdateRequests()
    {
        if (clans.InClan)
            rpcController.RequestState(new ClanJoinListRequest(), UpdateRequests).OnSuccess(Hold);
    }

    protected override void OnPreinitialize() => onRequestsChanged = new(Lifetime);

    protected override void OnInitialize()
    {
        changes.OnServerChanges.Subscribe(Lifetime, flags =>
        {
            if (flags.HasFlag(NotifyFlags.ClanJoinsUpdated))
                UpdateRequests();
        });
        clans.OnSetClanInfo.Subscribe(Lifetime, _ =>
        {
            Inited = false;
            UpdateRequests();
        });
        events.OnUpdate.Subscribe(Lifetime, CheckExpirations);
        UpdateRequests();
    }

    void Hold(ClanJoinListResponse answer)
    {
        var now = Game.ServerTime;
        Expirations = answer.Expirations;
        ActiveRequests = answer.Profiles.FindAll(profile => Expirations.GetValueOrDefault(profile.CharacterId, DateTime.MaxValue) > now);
        nextExpiration = Expirations.Values.Where(time => time > now).Min(time => (DateTime?)time);
        Inited = true;
        onRequestsChanged.Fire();
    }

    void CheckExpirations()
    {
        if (nextExpiration == null || nextExpiration >= Game.ServerTime)
            return;

        // Cleared before asking: else every frame would ask again until the answer comes.
        nextExpiration = null;
        UpdateRequests();
    }
}
