using Server.Players;
using Shared.Protocol.Lobby;

namespace Server.Features;

static class Quests
{
    public static QuestDataResponse Answer(Player player, QuestDataRequest request) => new() { QuestsData = player.Character.QuestsData };

    public static QuestTaskClaimResponse Answer(Player player, QuestTaskClaimRequest request)
    {
        var task = Find(player, request.QuestDescriptorId).Tasks.Find(it => it.TaskId == request.TaskId) ?? throw new Refusal(ErrorCode.QuestTaskNotFound);
        if (task.IsClaimed) throw new Refusal(ErrorCode.RewardAlreadyClaimed);
        if (!IsComplete(player, task)) throw new Refusal(ErrorCode.QuestTaskIsNotComplete);

        task.IsClaimed = true;
        player.GiveReward(player.Settings.Tasks.Find(row => row.TaskId == task.TaskId)!.Reward, scaleGold: true);
        return new();
    }

    public static QuestClaimResponse Answer(Player player, QuestClaimRequest request)
    {
        var quest = Find(player, request.QuestDescriptorId);
        if (quest.IsClaimed) throw new Refusal(ErrorCode.RewardAlreadyClaimed);
        if (!quest.Tasks.TrueForAll(task => task.IsClaimed || IsComplete(player, task))) throw new Refusal(ErrorCode.QuestIsNotComplete);

        quest.IsClaimed = true;
        player.GiveReward(player.Settings.Quests.Find(row => row.Id == quest.DescriptorId)!.Reward, scaleGold: false);
        if (quest.Type == QuestType.Daily) player.Count(TaskType.CompletedDailyQuests, 1);
        return new();
    }

    static QuestDto Find(Player player, int id) => player.Character.QuestsData.Quests.Find(it => it.DescriptorId == id) ?? throw new Refusal(ErrorCode.QuestNotFound);

    static bool IsComplete(Player player, QuestTaskDto task) => player.Settings.Tasks.Find(row => row.TaskId == task.TaskId) is { } row && task.Count >= row.Count;
}
