using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;

namespace Balance.Days;

/// <summary>Whether players who never dodge get on steadily: they lose often, but no mission is to hold them up much longer than those around it.</summary>
sealed class WallReport
{
    /// <summary>So many missions on either side are compared.</summary>
    const int Neighbours = 2;

    readonly List<(MissionNumber Mission, double Tries)> missions;

    public WallReport(PlayableContent content, List<Career> careers) => missions =
    [
        .. from plan in content.Build.Campaign.Missions
           where plan.Type == MissionType.Mission
           select (plan.Number, careers.Average(career => career.Tries.GetValueOrDefault(plan.Number)?.Count ?? 0)),
    ];

    public bool IsFine => !missions.Where((_, index) => IsWall(index)).Any();

    public IEnumerable<string> Lines() =>
    [
        "Who never dodges needs so many tries:",
        .. missions.Select((row, index) => $"  {row.Mission,-4} {row.Tries,4:0.0}{(IsWall(index) ? "   <-- OFF" : "")}"),
        "",
    ];

    bool IsWall(int index)
    {
        var around = missions.Where((_, other) => other != index && Math.Abs(other - index) <= Neighbours);
        return missions[index].Tries > 3 + (2 * around.Average(row => row.Tries));
    }
}
