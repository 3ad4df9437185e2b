using Server.Features.Clans;
using Server.Features.Competitions;

namespace Journeys;

public sealed partial class Account
{
    /// <summary>So many points more in every competition in which the player plays just now, as if for beaten monsters.</summary>
    public Account Scored(int points) => Then(player => player.Score(CompetitionTaskType.KilledMonsters, points));

    /// <summary>The newest member of the clan in which accounts that are <see cref="InClan"/> meet.</summary>
    public Account JoinedJustNow() => InClan().Then(player =>
    {
        var clan = player.OwnClan();
        clan.UpdateMember(clan.Member(player.Id) with { Joined = player.Now });
    });
}
