using Server.Features.Competitions;
using Server.Players;
using Shared.Protocol.Lobby;

namespace Server.Features;

/// <summary>Each task of a quest has its own reward. The quest has one more for completing them all, whether their rewards were claimed or not.</summary>
static class Quests
{
    public static QuestDataResponse Answer(Player player, QuestDataRequest request) => new() { QuestsData = player.Character.QuestsData };

    public static QuestTaskClaimResponse Answer(Player player, QuestTaskClaimRequest request)
    {
        var quest = Find(player, request.QuestDescriptorId);
        var task = quest.Tasks.Find(it => it.TaskId == request.TaskId);
        if (task is null || player.FindTask(task.TaskId) is not { } descriptor)
            throw new Refusal(ErrorCode.QuestTaskNotFound);
        if (task.IsClaimed)
            throw new Refusal(ErrorCode.RewardAlreadyClaimed);
        if (!player.IsComplete(task))
            throw new Refusal(ErrorCode.QuestTaskIsNotComplete);

        task.IsClaimed = true;
        player.GiveReward(descriptor.Reward, scaleGold: true);
        if (quest.Type == QuestType.Daily)
            player.Score(CompetitionTaskType.DailyQuestTaskClaimed, 1);
        return new();
    }

    public static QuestClaimResponse Answer(Player player, QuestClaimRequest request)
    {
        var quest = Find(player, request.QuestDescriptorId);
        var descriptor = player.Settings.Quests.Find(row => row.Id == quest.DescriptorId) ?? throw new Refusal(ErrorCode.QuestNotFound);
        if (quest.IsClaimed)
            throw new Refusal(ErrorCode.RewardAlreadyClaimed);
        if (!player.IsComplete(quest))
            throw new Refusal(ErrorCode.QuestIsNotComplete);

        quest.IsClaimed = true;
        player.GiveReward(descriptor.Reward, scaleGold: false);
        if (quest.Type == QuestType.Daily)
        {
            player.Count(TaskType.CompletedDailyQuests, 1);
            player.Score(CompetitionTaskType.DailyQuestClaimed, 1);
        }

        return new();
    }

    static QuestDto Find(Player player, int id) =>
        player.Character.QuestsData.Quests.Find(it => it.DescriptorId == id) ?? throw new Refusal(ErrorCode.QuestNotFound);
}
