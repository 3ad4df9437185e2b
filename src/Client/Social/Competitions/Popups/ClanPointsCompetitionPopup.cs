using Game.Net;
using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Utils.ExtensionMethods;
using Platform;
using Shared.Protocol.Clans;
using Shared.Types;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <param name="stage">Without one all stages count.</param>
public sealed class ClanPointsCompetitionData(ClanDto clan, List<CvcPointsDto> points, CvcStage? stage) : UIData
{
    public ClanDto Clan => clan;
    public List<CvcPointsDto> Points => points;
    public CvcStage? Stage => stage;

    /// <summary>The best first; of equals the stronger, then as the clan lists them.</summary>
    public List<CvcMemberPointData> Rank() =>
    [
        .. clan.Members.Select(member => new CvcMemberPointData(member, PointsOf(member)))
            .OrderByDescending(it => it.Points).ThenByDescending(it => it.Member.Power),
    ];

    long PointsOf(ClanMemberDto member) =>
        points.Find(it => it.CharacterId == member.Profile.CharacterId)?.StagePoints.Where(row => stage == null || row.Key == stage).Sum(row => row.Value) ?? 0;
}

public sealed record CvcMemberPointData(ClanMemberDto Member, long Points);

/// <summary>What each member of a clan has earned.</summary>
public sealed class ClanPointsCompetitionPopup : UIView<ClanPointsCompetitionData>
{
    public List<(int Index, CvcMemberPointData Item)> Items => [.. Data!.Rank().Index()];

    string StageName => Data!.Stage switch
    {
        >= CvcStage.Stage1 and <= CvcStage.Stage3 and var round => CompetitionPieces.NameOfRound(round - CvcStage.Stage1),
        CvcStage.Qualification => ScriptLocalization.ClanCup_QualificationStage,
        _ => ScriptLocalization.ClanCup_AllStages,
    };

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => Data!.Clan.Name);
        popup.Title.Literal = true;
        popup.Body.AddHeading(() => StageName);
        popup.Body.AddPanel("panel/well").PreferredSize(height: 1150).Rect.AddPart("Members").Fill(18, 16, 12, 16)
            .AddRecyclingList(() => Items,
                (ClanPointsCompetitionItem row, (int Index, CvcMemberPointData Item) it) => row.Init(it.Item, it.Index + 1), spacing: 12);
    }
}

public sealed class ClanPointsCompetitionItem : ClanMemberItem
{
    long points;

    public void Init(CvcMemberPointData data, int number)
    {
        points = data.Points;
        Init(data.Member, number);
    }

    protected override void BuildEnd(UiRect row)
    {
        var end = row.AddColumn(4, Alignment.Right).PreferredSize(190);
        end.Object.Get<LineGroup>()!.Stretches = false;
        end.AddPoints(() => points, Theme.Heading, Alignment.Right);
        end.AddStat(ClanPieces.PowerIcon, () => Power.ToCommaString(), 164);
    }
}

static class ClanPoints
{
    static IAsyncResponse<CvcEarnedPointsResponse>? lastAsked;

    /// <summary>
    /// Fetches a clan's points and opens the popup, unless the window that asks has closed by then. A player who taps two clans sees the second.
    /// </summary>
    public static void OpenClanPoints(this Component opener, UIConfig uiConfig, UserClanTournamentsController cup, ObjectId clanId, CvcStage? stage)
    {
        var asked = lastAsked = cup.GetCvcEarnedPoints(clanId, cup.Tournament?.Id ?? ObjectId.Empty);
        asked.OnSuccess(answer =>
        {
            var popup = uiConfig.ClanPointsCompetitionPopup;
            if (asked == lastAsked && opener.Live() != null && !popup.IsInHistory)
                popup.Open(new(answer.Clan, answer.Points, stage));
        });
    }

    /// <summary>The player's points in a stage; in one that has none, those of all.</summary>
    public static long OwnPoints(this CvcEarnedPointsResponse answer, UserClanController clans, CvcStage stage) =>
        answer.Points.Find(it => clans.ItsMe(it.CharacterId))?.StagePoints is not { } own ? 0
        : own.TryGetValue(stage, out var points) ? points
        : own.Values.Sum();
}
