namespace Server.Players;

/// <summary>When a quest ends, the rewards that the player has earned and not collected come by letter.</summary>
static class QuestLeftovers
{
    /// <summary>Marks the rewards as claimed, too: the day of these quests comes back when a wrong clock has ended it.</summary>
    public static void SendLeftovers(this Player player, List<QuestDto> ended)
    {
        var gift = new LootBagDto();
        var hasLeftovers = false;

        // A daily quest counts for those of its week and month.
        foreach (var quest in ended.OrderBy(quest => quest.Type))
        {
            foreach (var task in quest.Tasks.Where(task => !task.IsClaimed && player.IsComplete(task)))
            {
                task.IsClaimed = hasLeftovers = true;
                player.Pack(player.Draw(player.FindTask(task.TaskId)!.Reward), scaleGold: true, gift);
            }

            if (quest.IsClaimed || !player.IsComplete(quest) || player.Settings.Quests.Find(row => row.Id == quest.DescriptorId) is not { } descriptor)
                continue;

            quest.IsClaimed = hasLeftovers = true;
            player.Pack(player.Draw(descriptor.Reward), scaleGold: false, gift);
            if (quest.Type == QuestType.Daily)
                player.Count(TaskType.CompletedDailyQuests, 1);
        }

        if (hasLeftovers)
            player.SendQuestRewards(gift);
    }

    public static bool IsComplete(this Player player, QuestTaskDto task) => task.IsClaimed || task.Count >= player.FindTask(task.TaskId)?.Count;

    public static bool IsComplete(this Player player, QuestDto quest) => quest.Tasks.TrueForAll(player.IsComplete);
}
