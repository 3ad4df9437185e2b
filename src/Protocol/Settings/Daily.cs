using Settings.Game.Entity.Base;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace Settings.Game.Entity;

public class RewardsCalendarDescriptor : GameSettingsEntity
{
    public DateTime ActivateOn { get; set; }

    public DateTime CanBeActivatedTill { get; set; } = DateTime.MaxValue;
    public DateTime FinishTime { get; set; } = DateTime.MaxValue;
    public bool FinishWhenEndReached { get; set; }
    public int ActivateAfterEntrance { get; set; }
    public int Group { get; set; }
    public bool IsWithPause { get; set; }
    public string TitleKey { get; set; }
    public string DescriptionKey { get; set; }
    public string? IconKey { get; set; }
    public string? ImageKey { get; set; }
}

public class RewardsCalendarDayDescriptor : GameSettingsEntity
{
    public int Group { get; set; }
    public int Day { get; set; }
    public int Reward { get; set; }
    public int AdRewardMultiplier { get; set; }
    public EquipmentItemRarity Rarity { get; set; }
}

public class QuestsDescriptor : GameSettingsEntity
{
    public QuestType Type { get; set; }
    public int RequiredCompletedTasks { get; set; }
    public int Reward { get; set; }
    public string? Tasks { get; set; }

    /// <summary>The <see cref="TaskDescriptor.TaskId"/> of each of its tasks.</summary>
    public List<int> TaskIdList { get; set; }
}

public class TaskDescriptor : GameSettingsEntity
{
    public TaskType Type { get; set; }

    /// <summary>What quests and players' records call the task; not the row's id.</summary>
    public int TaskId { get; set; }

    public int Count { get; set; }
    public int Reward { get; set; }
}

public class OnlineTimeRewardDescriptor : GameSettingsEntity
{
    public OnlineTimeRewardTestGroup TestGroup { get; set; }
    public int Number { get; set; }
    public int TimeThresholdMin { get; set; }
    public int Reward { get; set; }
    public bool AllowIncreaseByAd { get; set; }
}
