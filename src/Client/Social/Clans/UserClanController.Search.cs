using Game.Net;
using Game.UI;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Social;

// Other clans: finding them, looking at them and asking to join.
public sealed partial class UserClanController
{
    Signal<ClanDto> onSearchClan = null!;
    Signal<List<ClanInfoDto>> onSearchClanInfo = null!;
    Signal<List<ClanJoinDto>> onClanJoinStatusChange = null!;
    List<ClanJoinDto> joinRequests = [];
    List<ClanInfoDto> searchResult = [];
    int maxClanPower;

    /// <summary>The clan of the last answer to <see cref="SearchClanByIdDetailed"/>.</summary>
    public ClanDto? OtherClanData { get; private set; }

    /// <summary>The player's applications that have not lapsed.</summary>
    public List<ClanJoinDto> MyClanJoinStatus
    {
        get
        {
            joinRequests.RemoveAll(request => request.ExpireAt <= Game.ServerTime);
            return joinRequests;
        }
    }

    public ISignalSubsribe<List<ClanInfoDto>> OnSearchResultInfoChange => onSearchClanInfo;
    public ISignalSubsribe<ClanDto> OnSearchResultChange => onSearchClan;
    public ISignalSubsribe<List<ClanJoinDto>> OnClanJoinStatusChange => onClanJoinStatusChange;

    public IAsyncResponse<ClanJoinStatusResponse> GetAllMyRequest() =>
        rpcController.RequestState(new ClanJoinStatusRequest(), () => GetAllMyRequest()).OnSuccess(answer =>
        {
            joinRequests = answer.Joins;
            onClanJoinStatusChange.Fire(joinRequests);
        });

    /// <summary>An answer without a clan means that an application was filed.</summary>
    public IAsyncResponse<ClanJoinResponse> SendClanJoinRequest(ObjectId clanId) => Rpc.Request(new ClanJoinRequest { ClanId = clanId }).OnSuccess(answer =>
    {
        if (answer.Clan == null)
            GetAllMyRequest();
        else
            ApplyMembership(answer.Clan);
    });

    /// <summary>The empty text asks for the server's own choice.</summary>
    public IAsyncResponse<ClanSearchByTextV2Response> SearchClanByTextV2(string name) =>
        Rpc.Request(new ClanSearchByTextV2Request { Text = name }).OnSuccess(answer => TakeSearchResult(answer.Clans));

    public IAsyncResponse<ClanSearchByAdvancedV2Response> SearchClanAdvancedV2(
        string text, Country country, RangeSliderValue? members, bool? availableForJoin, int? power) => Rpc.Request(new ClanSearchByAdvancedV2Request
        {
            Text = text,
            Country = country,
            OnlyAvailableForJoin = availableForJoin == true,
            Power = power ?? 0,
            MinMembersCount = Convert.ToInt32(members?.LowValue ?? 0),
            MaxMembersCount = Convert.ToInt32(members?.HighValue ?? 0),
        }).OnSuccess(answer => TakeSearchResult(answer.Clans));

    public IAsyncResponse<ClanDetailsResponse> SearchClanByIdDetailed(ObjectId clanId) =>
        Rpc.Request(new ClanDetailsRequest { ClanId = clanId }).OnSuccess(answer =>
    {
        FillClanDto(answer.Clan);
        OtherClanData = answer.Clan;
        onSearchClan.Fire(answer.Clan);
    });

    /// <summary>With the power of the strongest clan: at once when it is known, and never when the server can't be asked.</summary>
    public void ExecuteOnMaxPowerReceive(Action<int> action)
    {
        if (maxClanPower > 0)
            action(maxClanPower);
        else
            Rpc.Request(new MaxClanPowerRequest()).OnSuccess(answer => action(maxClanPower = answer.Power));
    }

    void TakeSearchResult(List<ClanInfoDto> clans)
    {
        searchResult = clans;
        onSearchClanInfo.Fire(clans);
    }
}
