using Game.Net;
using Game.Social;
using Platform;
using Shared.Protocol.Clans;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Analytics;

public enum ClanAction { Created = 0, Joined = 1, Left = 2, Kicked = 3, Banned = 4 }

/// <summary>Reports when the player gains or loses a clan.</summary>
public sealed class ClanAnalyticsController : Controller
{
    [Inject] readonly AnalyticsContext analytics = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly UserClanController clans = null!;

    public void ClanLeaveAnalytics(ClanDto? myClan) => PL_SendClanAction((int)ClanAction.Left, myClan);

    public void PL_SendClanAction(int status, ClanDto? clanDto)
    {
        if (clanDto == null)
        {
            Log.Write(LogType.Warning, "ClanAnalyticsController.PL_SendClanAction: No Clan Data were send from server!");
            return;
        }

        analytics.PL_LogEventClanAction(new()
        {
            ["Status"] = status,
            ["ClandId"] = $"{clanDto.AnalyticsId}",
            ["ClanName"] = clanDto.Name,
            ["ClanType"] = clanDto.AccessType == ClanAccessType.Public ? 0 : 1,
            ["ClanPower"] = clanDto.CurrentPower,
            ["RequiredPower"] = clanDto.RequiredPower,
            ["Region"] = clanDto.Country == Country.International ? "WW" : $"{clanDto.Country}"[2..],
            ["MembersCount"] = clanDto.MembersCount,
            ["UserPower"] = user.Power.Current,
            ["AccountLevel"] = user.AccountLevel.Current,
            ["TalentsLevelid"] = AnalyticsHelper.GetTalentsStr(talents),
        });
    }

    protected override void OnInitialize()
    {
        rpcController.SubscribeOnResponse<ClanCreateResponse, ClanCreateRequest>(
            Lifetime, (answer, _) => PL_SendClanAction((int)ClanAction.Created, answer.Clan));
        rpcController.SubscribeOnResponse<ClanJoinResponse, ClanJoinRequest>(Lifetime, (answer, _) => OnJoinClan(answer.Clan));
        clans.OnAnalyticsClanAction.Report(Lifetime, status => PL_SendClanAction(status, clans.MyClanInfo));
    }

    void OnJoinClan(ClanDto? clan)
    {
        Log.Write(LogType.Log, $"ClanAnalyticsController.OnJoinClan: {clan}");
        PL_SendClanAction((int)ClanAction.Joined, clan);
    }
}
