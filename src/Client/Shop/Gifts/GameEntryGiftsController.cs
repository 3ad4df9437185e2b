using Game.Net;
using Game.Social;
using Settings.Game;
using Shared.Types.Dtos;

namespace Game.UI.Views;

/// <summary>A finished task, with the quest that it belongs to.</summary>
public sealed record QuestTaskInfo(QuestDataItem questDataItem, QuestTaskDto questTask);

/// <summary>Gathers from their owners all the gifts that can be claimed when the lobby opens.</summary>
public sealed class GameEntryGiftsController : Controller
{
    [Inject] readonly UserOnlineTimeRewardController onlineRewards = null!;
    [Inject] readonly QuestController quests = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly LootBagDtoToLootDescriptorConverter converter = null!;
    [Inject] readonly UserCampaignController campaign = null!;

    /// <summary>The gifts as of the last <see cref="Refresh"/>: online time, tasks, mails, campaign.</summary>
    public List<object> ItemDatas { get; } = [];

    public List<RewardInfo> RecievableRewardInfos => onlineRewards.RewardInfoList.FindAll(reward => reward is { CanClaim: true, AllowIncreaseByAd: false });
    public List<QuestDataItem> RecievableQuestDatas => [.. quests.QuestItems.Where(quest => quest.CanClaimTask || quest.CanClaimQuest)];

    public List<MailMessageContainer> RecievableMailsDatas =>
        mailbox.Mails.FindAll(mail => !mail.MailDto.Claimed && converter.Convert(mail.MailDto.Attachment).Length > 0);

    public List<CampaignRewardDto> RecievableCampaignRewardsDatas => campaign.UnclaimedRewards;

    public void Refresh()
    {
        var tasks = RecievableQuestDatas.SelectMany(quest => quest.CurrentTaskDtos.Where(IsReady).Select(task => new QuestTaskInfo(quest, task)));
        ItemDatas.Clear();
        ItemDatas.AddRange([.. RecievableRewardInfos, .. tasks, .. RecievableMailsDatas, .. RecievableCampaignRewardsDatas]);
    }

    bool IsReady(QuestTaskDto task) => !task.IsClaimed && settings.Tasks.Find(row => row.TaskId == task.TaskId)?.Count == task.Count;
}
