using Game.UI.Views;
using Shared.Types;

namespace Client.Tests.Social;

public class ClanPointsTests
{
    [Theory]
    [InlineData(CvcStage.Stage1, "strong 50, first 50, second 50, late 0, idle 0")]
    [InlineData(null, "late 90, strong 50, first 50, second 50, idle 0")]
    public void Members_are_ranked_by_points_then_power_then_their_order_in_the_clan(CvcStage? stage, string expected)
    {
        var clan = new ClanDto { Members = [Member("idle", 1), Member("first", 5), Member("second", 5), Member("strong", 9), Member("late", 2)] };
        List<CvcPointsDto> points = [Points(1, CvcStage.Stage1, 50), Points(2, CvcStage.Stage1, 50), Points(3, CvcStage.Stage1, 50),
            Points(4, CvcStage.Stage2, 90)];

        var ranking = new ClanPointsCompetitionData(clan, points, stage).Rank();
        Assert.Equal(expected, string.Join(", ", ranking.Select(it => $"{it.Member.Profile.Name} {it.Points}")));

        static ClanMemberDto Member(string name, int power) => new() { Power = power, Profile = new() { CharacterId = ObjectId.New(), Name = name } };
        CvcPointsDto Points(int member, CvcStage of, long amount) =>
            new() { CharacterId = clan.Members[member].Profile.CharacterId, StagePoints = new() { [of] = amount } };
    }
}
