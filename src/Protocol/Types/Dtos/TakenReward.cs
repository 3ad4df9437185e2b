namespace Shared.Types.Dtos;

/// <summary>How a competition's reward stands for the player. One that was taken still counts as available.</summary>
public abstract class TakenRewardDto
{
    public bool Available { get; set; }
    public bool Taken { get; set; }
}

public abstract class TakenMilestoneRewardDto<TStage, TMilestone> : TakenRewardDto where TStage : struct, Enum where TMilestone : struct, Enum
{
    public TStage Stage { get; set; }
    public TMilestone Milestone { get; set; }
}
