/*
 * Carries what the player can collect outside battles: calendar days, quests with their tasks, and
 * mails. The three are independent of one another, and claiming is tracked at the level where it
 * happens: by day, by quest and by task, or by mail.
 */
using Shared.Types.Enums;

namespace Shared.Types.Dtos;

public class CalendarRewardDataDto
{
    public bool IsActive { get; set; }
    public int CalendarId { get; set; }
    public int CurrentDayNumber { get; set; }

    /// <summary>Days reached and not claimed yet.</summary>
    public List<int> UnclaimedDays { get; set; }
}

public class QuestsDataDto
{
    public List<QuestDto> Quests { get; set; }
    public DateTime NextQuestUpdateTimeUtc { get; set; }
}

public class QuestDto
{
    public int DescriptorId { get; set; }
    public List<QuestTaskDto> Tasks { get; set; }
    /// <summary>
    /// Kept apart from Tasks, so do not take the length of that list for it.
    /// </summary>
    public int RequiredTasksCount { get; set; }
    public bool IsClaimed { get; set; }
    public QuestType Type { get; set; }
}

public class QuestTaskDto
{
    public int TaskId { get; set; }
    public TaskType Type { get; set; }

    /// <summary>Stops at the task's goal.</summary>
    public int Count { get; set; }

    /// <summary>
    /// Independent of the quest's own IsClaimed, so setting one does not set the other.
    /// </summary>
    public bool IsClaimed { get; set; }
}

public class MailDto
{
    public ObjectId Id { get; set; }
    public DateTime CreatedOn { get; set; }
    public DateTime ExpiredAt { get; set; }
    public MailType Type { get; set; }
    public string TitleKey { get; set; }
    public string BodyKey { get; set; }
    public bool Read { get; set; }
    public bool Claimed { get; set; }
    /// <summary>
    /// Null is allowed, so check it before reading any amounts.
    /// </summary>
    public LootBagDto? Attachment { get; set; }
    public List<MailParameterDto>? Parameters { get; set; }
}

/// <summary>A value for the mail's text.</summary>
public class MailParameterDto
{
    public MailParam Key { get; set; }
    /// <summary>
    /// Text whatever the key is, so a place or a stage has to be turned into a string first.
    /// </summary>
    public string Value { get; set; }
}
