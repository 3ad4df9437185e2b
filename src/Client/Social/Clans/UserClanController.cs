using System.Diagnostics.CodeAnalysis;
using Game.Analytics;
using Game.Net;
using Settings.Game;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

/// <summary>
/// The player's clan as the server last described it, and all that the player asks of clans. What others do, and most of what the player does,
/// arrives by the server's change flags and not by an answer.
/// </summary>
public sealed partial class UserClanController : Controller
{
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;
    [Inject] readonly UserClanModel clanModel = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly ServerChangesController changes = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly ClanAnalyticsController analytics = null!;

    Signal<ClanDto?> onClanChanged = null!, onSetClanInfo = null!;
    Signal<List<ClanMemberDto>?> onMemberListUpdate = null!;
    Signal onMemberStatusChanged = null!, onKicked = null!, onClanLeft = null!;
    Signal<int> onAnalyticsClanAction = null!;

    /// <summary>None outside a clan, and before the server's first answer.</summary>
    public ClanDto? MyClanInfo { get; private set; }

    public bool InClan => MyClanInfo != null;
    public ClanMemberDto? MyMemberData => GetClanMember(authorization.CharacterId.Current);
    public bool CanEdit => MyMemberData?.MemberType >= ClanMemberType.Elder;

    /// <summary>After every answer about the player's clan, whether anything has changed or not; none outside a clan.</summary>
    public ISignalSubsribe<ClanDto?> OnClanChange => onClanChanged;

    /// <summary>The player has gained a clan, or has none. A newer record of a held clan does not fire it.</summary>
    public ISignalSubsribe<ClanDto?> OnSetClanInfo => onSetClanInfo;

    public ISignalSubsribe<List<ClanMemberDto>?> OnMemberListUpdate => onMemberListUpdate;

    /// <summary>The player has founded, joined or left a clan, or has let somebody in.</summary>
    public ISignalSubsribe OnMemberStatusChanged => onMemberStatusChanged;

    public ISignalSubsribe OnKicked => onKicked;
    public ISignalSubsribe OnClanLeft => onClanLeft;

    /// <summary>A <see cref="ClanAction"/> that no answer tells of; the clan is still held.</summary>
    public ISignalSubsribe<int> OnAnalyticsClanAction => onAnalyticsClanAction;

    Rpc Rpc => rpcController.Rpc;

    public bool IsMyClan(ClanInfoDto? clan) => clan != null && IsMyClan(clan.Id);
    public bool IsMyClan(ObjectId clanId) => MyClanInfo?.Id == clanId;
    public bool ItsMe(ObjectId characterId) => MyMemberData?.Profile.CharacterId == characterId;
    public ClanMemberDto? GetClanMember(ObjectId characterId) => MyClanInfo?.Members.Find(member => member.Profile?.CharacterId == characterId);

    public bool CanPromoteMember(ClanMemberDto? member) => Outranks(member);
    public bool CanDemoteMember(ClanMemberDto? member) => Outranks(member);
    public bool CanKickMember(ClanMemberDto? member) => Outranks(member) && member.MemberType == ClanMemberType.Warrior;

    public IAsyncResponse<ClanStatusResponse> GetMyClanInfo() =>
        rpcController.RequestState(new ClanStatusRequest(), () => GetMyClanInfo()).OnSuccess(answer => Apply(answer.Clan));

    public IAsyncResponse<ClanCreateResponse> CreateClan(ClanDraft draft) => Rpc.Request(new ClanCreateRequest
    {
        Name = AdaptClanName(draft.Name),
        Description = draft.Description,
        Localization = draft.Localization,
        Country = draft.Country,
        Badge = draft.Badge,
        AccessType = draft.AccessType,
        RequiredPower = draft.RequiredPower,
    }).OnSuccess(answer => ApplyMembership(answer.Clan));

    public IAsyncResponse<ClanUpdateResponse> UpdateClan(ClanDraft draft) => Rpc.Request(new ClanUpdateRequest
    {
        Name = AdaptClanName(draft.Name),
        Description = draft.Description,
        Localization = draft.Localization,
        Country = draft.Country,
        Badge = draft.Badge,
        AccessType = draft.AccessType,
        RequiredPower = draft.RequiredPower,
    }).OnSuccess(answer => Apply(answer.Clan));

    public IAsyncResponse<ClanLeaveResponse> SendClanLeaveRequest() => Rpc.Request(new ClanLeaveRequest()).OnSuccess(_ =>
    {
        analytics.ClanLeaveAnalytics(MyClanInfo);
        Apply(null);
        onClanLeft.Fire();
        onMemberStatusChanged.Fire();
    });

    public IAsyncResponse<ClanJoinAcceptResponse> SendClanAcceptRequest(ObjectId candidate) =>
        Rpc.Request(new ClanJoinAcceptRequest { CharacterId = candidate }).OnSuccess(answer => ApplyMembership(answer.Clan));

    public IAsyncResponse<ClanJoinRejectResponse> SendClanRejectRequest(ObjectId candidate) =>
        Rpc.Request(new ClanJoinRejectRequest { CharacterId = candidate });

    public void PromoteMember(ClanMemberDto? member)
    {
        if (CanPromoteMember(member))
            Rpc.Request(new ClanMemberPromoteRequest { CharacterId = member!.Profile.CharacterId });
    }

    public void DemoteMember(ClanMemberDto? member)
    {
        if (CanDemoteMember(member))
            Rpc.Request(new ClanMemberDemoteRequest { CharacterId = member!.Profile.CharacterId });
    }

    public void KickMember(ClanMemberDto? member)
    {
        if (CanKickMember(member))
            Rpc.Request(new ClanMemberKickRequest { CharacterId = member!.Profile.CharacterId });
    }

    protected override void OnPreinitialize()
    {
        onClanChanged = new(Lifetime);
        onSetClanInfo = new(Lifetime);
        onMemberListUpdate = new(Lifetime);
        onMemberStatusChanged = new(Lifetime);
        onKicked = new(Lifetime);
        onClanLeft = new(Lifetime);
        onAnalyticsClanAction = new(Lifetime);
        onSearchClan = new(Lifetime);
        onSearchClanInfo = new(Lifetime);
        onClanJoinStatusChange = new(Lifetime);
        onAssistStatesUpdate = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        changes.OnServerChanges.Subscribe(Lifetime, OnServerChanges);
        user.Name.SubscribeOnChange(Lifetime, name => Rename(name.Current));
        GetMyClanInfo();
        GetAllMyRequest();
        OnClanChange.Subscribe(Lifetime, clan =>
        {
            if (clan != null)
                UpdateAssistState();
        });
    }

    static string AdaptClanName(string name) => PlayerText.OnOneLine(name);

    /// <summary>Writes the clan into its members' profiles, so that a view of a profile needs nothing else.</summary>
    static void FillClanDto(ClanDto? clan)
    {
        foreach (var member in clan?.Members ?? [])
            member.Profile?.Clan = new() { ClanId = clan!.Id, Name = clan.Name, Power = clan.CurrentPower, Badge = clan.Badge, MemberType = member.MemberType };
    }

    bool Outranks([NotNullWhen(true)] ClanMemberDto? member) =>
        member?.MemberType < MyMemberData?.MemberType
        && (member!.Profile.Clan is { } clan && IsMyClan(clan.ClanId) || GetClanMember(member.Profile.CharacterId) != null);

    void OnServerChanges(NotifyFlags flags)
    {
        if (flags.HasFlag(NotifyFlags.ClanStateUpdated))
            GetMyClanInfo().OnSuccess(answer => onClanChanged.Fire(answer.Clan));
        if (flags.HasFlag(NotifyFlags.ClanMemberKicked))
        {
            onAnalyticsClanAction.Fire((int)ClanAction.Kicked);
            Apply(null);
            onKicked.Fire();
        }

        if (flags.HasFlag(NotifyFlags.Banned))
            onAnalyticsClanAction.Fire((int)ClanAction.Banned);
    }

    /// <summary>The server doesn't tell the clan of a player's new name.</summary>
    void Rename(string name)
    {
        if (MyMemberData?.Profile is not { } profile || profile.Name == name)
            return;

        profile.Name = name;
        Apply(MyClanInfo);
    }

    void ApplyMembership(ClanDto clan)
    {
        Apply(clan);
        onMemberStatusChanged.Fire();
    }

    void Apply(ClanDto? clan)
    {
        // The player may have changed clans in another window of the game: all that belongs to the old one must go first.
        if (clan != null && InClan && !IsMyClan(clan))
            Apply(null);

        FillClanDto(clan);
        var wasInClan = InClan;
        MyClanInfo = clan;

        // The server withdraws all applications of a player who gets into a clan.
        if (clan != null)
            joinRequests.Clear();
        if (clan == null || !wasInClan)
            onSetClanInfo.Fire(clan);
        onMemberListUpdate.Fire(clan?.Members);
        clanModel.Clan = clan;
        onClanChanged.Fire(clan);
    }
}
