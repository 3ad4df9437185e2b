using Game.Net;
using Game.Social;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>What a row of the gifts popup has to know of one kind of gift.</summary>
public abstract class BaseGEGiftsItem
{
    [field: Inject] protected GameSettings Settings { get; } = null!;
    [field: Inject] protected GameSettingsCache SettingsCache { get; } = null!;

    /// <summary>Whether the server has granted the gift.</summary>
    public bool IsGiftClaimed { get; private set; }

    /// <summary>The server has granted or refused it: it may have run out, or have been claimed on another device.</summary>
    public bool IsOver { get; private set; }

    public abstract string TitleText { get; }
    public virtual string DescriptionText => ScriptLocalization.multi_reward_window_reward_description;
    public abstract string Icon { get; }
    public abstract IEnumerable<LootDescriptor> RewardsDescription { get; }

    /// <summary>For an entry of <see cref="GameEntryGiftsController.ItemDatas"/>.</summary>
    public static BaseGEGiftsItem Of(object gift) => gift switch
    {
        RewardInfo reward => new GEGiftsOnlineItem(reward),
        QuestTaskInfo task => new GEGiftsQuestItem(task),
        MailMessageContainer mail => new GEGiftsMailItem(mail.MailDto),
        _ => new GEGiftsCampaignItem((CampaignRewardDto)gift),
    };

    /// <summary>Claims it, and calls back after a success and after a failure.</summary>
    public abstract void GetGift(Action onDone);

    /// <param name="claim">None when nothing could be sent.</param>
    protected void Follow<T>(IAsyncResponse<T>? claim, Action onDone)
    {
        if (claim == null)
            onDone();
        else
            claim.Subscribe(answer =>
            {
                (IsGiftClaimed, IsOver) = (answer.IsSuccess, answer.IsFinal);
                onDone();
            });
    }
}

public sealed class GEGiftsOnlineItem(RewardInfo reward) : BaseGEGiftsItem
{
    [Inject] readonly UserOnlineTimeRewardController rewards = null!;

    public override string TitleText => ScriptLocalization.multi_reward_window_reward_online;
    public override string DescriptionText => $"{reward.Time} {ScriptLocalization.multi_reward_window_reward_text_online_minutes}";
    public override string Icon => "gifts/hourglass";
    public override IEnumerable<LootDescriptor> RewardsDescription => reward.Loot;

    public override void GetGift(Action onDone) => Follow(rewards.ClaimReward(reward.Descriptor.Number), onDone);
}

public sealed class GEGiftsQuestItem(QuestTaskInfo task) : BaseGEGiftsItem
{
    [Inject] readonly QuestController quests = null!;

    public override string TitleText => ScriptLocalization.multi_reward_window_reward_text_quest;
    public override string Icon => "menu/quests";

    public override IEnumerable<LootDescriptor> RewardsDescription =>
        SettingsCache.GetLootWithCoefficientByBundle(Settings.Tasks.First(row => row.TaskId == task.questTask.TaskId).Reward) ?? [];

    public override void GetGift(Action onDone) => Follow(quests.ClaimTask(task.questDataItem.CurrentQuest.DescriptorId, task.questTask.TaskId), onDone);
}

public sealed class GEGiftsMailItem(MailDto mail) : BaseGEGiftsItem
{
    [Inject] readonly MailController mailbox = null!;
    [Inject] readonly LootBagDtoToLootDescriptorConverter converter = null!;

    public override string TitleText => IsOfClanCup
        ? ScriptLocalization.multi_reward_window_reward_text_clan_championship
        : ScriptLocalization.multi_reward_window_reward_text_clan_checkpoint;

    public override string DescriptionText => !IsOfClanCup ? base.DescriptionText : mail.GetPlace(MailParam.CvcPlace) switch
    {
        1 => ScriptLocalization.multi_reward_window_clan_champ_descr_1,
        2 => ScriptLocalization.multi_reward_window_clan_champ_descr_2,
        3 => ScriptLocalization.multi_reward_window_clan_champ_descr_3,
        _ => "",
    };

    public override string Icon => "menu/mail";
    public override IEnumerable<LootDescriptor> RewardsDescription => converter.Convert(mail.Attachment);

    bool IsOfClanCup => mail.Type is MailType.CvcTournamentFinished or MailType.CvcTournamentReward;

    public override void GetGift(Action onDone) => Follow(mailbox.ClaimMailReward(mail.Id), onDone);
}

public sealed class GEGiftsCampaignItem(CampaignRewardDto reward) : BaseGEGiftsItem
{
    [Inject] readonly UserCampaignController campaign = null!;

    public override string TitleText => ScriptLocalization.multi_reward_window_reward_progress;

    public override string DescriptionText =>
        IsOfDungeon ? ScriptLocalization.multi_reward_window_reward_progress_dungeon : ScriptLocalization.multi_reward_window_reward_progress_mission;

    public override string Icon => IsOfDungeon ? "mark/skull" : "menu/play";

    public override IEnumerable<LootDescriptor> RewardsDescription =>
        Settings.CampaignRewards.Find(row => (row.Chapter, row.Mission, row.Level) == (reward.Chapter, reward.Mission, reward.Level)) is { } row
            ? SettingsCache.GetLootByBundle(row.BundleGroup) ?? []
            : [];

    bool IsOfDungeon => Settings.GetCampaignDescriptorOrNull(reward.Chapter, reward.Mission)?.Type == MissionType.Dungeon;

    public override void GetGift(Action onDone) => Follow(campaign.ClaimCampaignReward(reward), onDone);
}
