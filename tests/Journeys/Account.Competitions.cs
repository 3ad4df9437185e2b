using Server.Features.Competitions;

namespace Journeys;

public sealed partial class Account
{
    /// <summary>So many points more in every competition in which the player plays just now, as if for beaten monsters.</summary>
    public Account Scored(int points) => Then(player => player.Score(CompetitionTaskType.KilledMonsters, points));
}
