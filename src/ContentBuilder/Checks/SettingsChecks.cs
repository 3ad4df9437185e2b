using ContentBuilder.Campaign;
using ContentBuilder.Reading;
using ContentBuilder.Settings;
using Settings.Game.Entity;
using Settings.Game.Entity.Base;
using Settings.Game.Enums;
using Shared.Types.Enums;

namespace ContentBuilder.Checks;

/// <summary>The tables of the settings are complete and fit together. Client and server take the first row that matches, and trust that there is one.</summary>
sealed class SettingsChecks(ContentBuild content) : ContentChecks(content)
{
    const string Shop = "settings/shop.txt";
    const int ForgePlaces = 3;

    /// <summary>The adverts that pay for an offer, and what that offer must give.</summary>
    static readonly Dictionary<AdAction, LootItemType> advertGoods = new()
    {
        [AdAction.GetGold] = LootItemType.Gold, [AdAction.GetCrystals] = LootItemType.Crystal, [AdAction.GetEnergy] = LootItemType.Energy,
    };

    ConstantsDescriptor Constants => Settings.Constants;

    public override void Run()
    {
        foreach (var (name, rows) in Content.Settings.Tables)
        {
            if (rows.Count == 0)
                Refuse(FileOf(Shop), $"the settings have no {name}; write a table of them");
            CheckOnce(rows, row => $"id {row.Id}");
            foreach (var row in rows)
                CheckMembers(row);
        }
        CheckMembers(Constants);
        if (Content.Problems.Any)
            return;

        CheckConstants();
        CheckAdverts();
        CheckLots();
        CheckChapters();
        CheckDays();
        CheckCompetitions();
    }

    void CheckMembers(GameSettingsEntity row)
    {
        foreach (var (member, value) in row.GetType().GetProperties().Select(property => (property.Name, property.GetValue(row))))
        {
            if (value is < 0 or < 0.0)
                Refuse(row, member, $"{member} is below 0; write 0 or more");

            // A name that is written was looked up already; this finds those that were left out. Most adverts pay for no offer.
            if (SettingsReferences.KindOf(row.GetType(), member) is { } kind && !Content.Places.IsWritten(row, member) && row is not AdDescriptor)
                Refuse(row, $"this row names no {kind}; write one in the column {member}");
        }
    }

    void CheckConstants()
    {
        if (Constants.RequiredNumberOfItemsToFuse != ForgePlaces)
            Refuse(Constants, nameof(Constants.RequiredNumberOfItemsToFuse), $"the forge has {ForgePlaces} places; write {ForgePlaces}");
        if (Constants.EnergyRegenPeriod <= TimeSpan.Zero)
            Refuse(Constants, nameof(Constants.EnergyRegenPeriod), "energy is divided by this period; write one above 0");
        if (Constants.GoldRoundUpToNFirstDigits < 1)
            Refuse(Constants, nameof(Constants.GoldRoundUpToNFirstDigits), "gold would keep no digit; write 1 or more");
        if (!Settings.Avatars.Exists(avatar => avatar.Id == Constants.DefaultAvatarDescriptorId && avatar.IsFree))
            Refuse(Constants, nameof(Constants.DefaultAvatarDescriptorId), "a new account doesn't own this avatar; name a free one");

        var groups = Settings.AbTestGroupKeys;
        if (groups.Count(group => group.IsDefaultGroup) != 1)
            Refuse(groups[0], "a player has one test group; make exactly one the default");
        foreach (var row in Settings.AbTestOptionalUis.Where(row => !groups.Exists(group => group.Key == row.AbTestGroup)))
            Refuse(row, $"no test group \"{row.AbTestGroup}\"; {Names.Suggestion(row.AbTestGroup ?? "", groups.Select(group => group.Key ?? ""))}");
    }

    void CheckAdverts()
    {
        CheckOnce(Settings.Ads, advert => $"{advert.AdAction}");
        foreach (var action in Enum.GetValues<AdAction>().Except(Settings.Ads.Select(advert => advert.AdAction)))
            Refuse(Settings.Ads[0], $"there is no advert for {action}; add its row");

        foreach (var advert in Settings.Ads)
        {
            var offer = Settings.Offers.Find(offer => offer.Id == advert.OfferDescriptor);
            if (advertGoods.TryGetValue(advert.AdAction, out var goods) && !Gives(offer?.BundleGroup, goods))
                Refuse(advert, $"{advert.AdAction} gives no {goods}; name an offer that does");
            if (advert.AdAction == AdAction.OpenChest && offer is not ChestOfferDescriptor { Type: ChestType.Common })
                Refuse(advert, "an advert opens the Common chest; name its offer");
        }

        var chests = Settings.Offers.OfType<ChestOfferDescriptor>().ToList();
        CheckOnce(chests, chest => chest.Type == ChestType.Common ? "the Common chest" : $"the {chest.Type} chest {chest.Index}");
        if (!chests.Exists(chest => chest.Type == ChestType.Tutor))
            Refuse(FileOf(Shop), "the tutorial has no chest to open; add one of the type Tutor");
        foreach (var quest in Settings.Quests.Where(quest => !chests.Exists(chest => Gives(quest.Reward, LootItemType.CommonKey + (int)chest.Type))))
            Refuse(quest, $"the {quest.Type} quest is shown as a chest; let it give the key of one that exists");
    }

    void CheckLots()
    {
        foreach (var lot in Settings.SpecialOfferLots.Where(lot => Settings.Offers.Exists(offer => offer.Id == lot.Id)))
            Refuse(lot, $"an offer has the id {lot.Id} too, and a receipt could not tell them apart; take another");
    }

    void CheckChapters()
    {
        var chapters = Content.Campaign.Chapters;
        foreach (var offer in Settings.Offers.OfType<TriggerOfferDescriptor>())
        {
            if (offer.Type == TriggerType.ChapterComplete && !chapters.ContainsKey(offer.Chapter))
                Refuse(offer, NoChapter(offer.Chapter));
            if (offer.Type == TriggerType.LevelUp && (offer.UserLevel < 2 || offer.UserLevel >= Settings.Levelups.Count))
                Refuse(offer, $"nobody reaches level {offer.UserLevel}; take one from 2 to {Settings.Levelups.Count - 1}");
        }

        var expectations = Settings.SpecialOfferProgressExpectations;
        foreach (var row in expectations.Where(row => !chapters.ContainsKey(row.Chapter)))
            Refuse(row, NoChapter(row.Chapter));
        foreach (var chapter in chapters.Values.Where(chapter => !expectations.Exists(row => row.Chapter == chapter.Number)))
            Refuse(chapter.Place, $"special offers know nothing of chapter {chapter.Number}; add its row to SpecialOfferProgressExpectations");

        CheckMission(nameof(Constants.LadderRequiredMission), new(Constants.LadderRequiredChapter, Constants.LadderRequiredMission));
        CheckMission(nameof(Constants.PvpRequiredMission), new(Constants.PvpRequiredChapter, Constants.PvpRequiredMission));

        static string NoChapter(int number) => $"the campaign has no chapter {number}; name one that it has";
    }

    void CheckMission(string constant, MissionNumber number)
    {
        if (!Content.Campaign.Missions.Any(plan => plan.Number == number))
            Refuse(Constants, constant, $"the campaign has no mission {number}; name one that it has");
    }

    void CheckDays()
    {
        CheckCounted(Settings.Revivals, "revival", row => row.Number);
        CheckOnlineTime();
        CheckCounted(Settings.Offers.OfType<DailyOfferDescriptor>(), "day", row => row.DayNumber);
        foreach (var days in Settings.RewardsCalendarDays.GroupBy(day => day.Group))
        {
            CheckCounted(days, "day", day => day.Day);
            if (!Settings.RewardsCalendars.Exists(calendar => calendar.Group == days.Key))
                Refuse(days.First(), $"no calendar has the group {days.Key}; add one");
        }
        foreach (var calendar in Settings.RewardsCalendars.Where(calendar => !Settings.RewardsCalendarDays.Exists(day => day.Group == calendar.Group)))
            Refuse(calendar, $"this calendar has no days; write some with the group {calendar.Group}");

        foreach (var quest in Settings.Quests.Where(quest => quest.RequiredCompletedTasks != quest.TaskIdList.Count))
            Refuse(quest, $"the client asks for all {quest.TaskIdList.Count} tasks, the server for {quest.RequiredCompletedTasks}; make them agree");
        foreach (var task in Settings.Tasks.Where(task => task.Count < 1))
            Refuse(task, "this task is done before it begins; write a Count above 0");
    }

    /// <summary>The client finds the doubled step by its reward, and shows the advert's row in place of the plain one once that is claimed.</summary>
    void CheckOnlineTime()
    {
        var rows = Settings.OnlineTimeRewards;
        CheckCounted(rows, "reward", row => row.Number);
        foreach (var doubled in rows.Where(row => row.AllowIncreaseByAd))
            if (rows.FindAll(row => row.Reward == doubled.Reward) is not [{ AllowIncreaseByAd: false }, _])
                Refuse(doubled, "this advert doubles no single step; write one row before it with the same reward and no advert");
    }

    void CheckCompetitions()
    {
        foreach (var edition in Settings.CvcDescriptors)
            Check(edition, edition.MilestoneGroup, edition.RewardGroup);
        foreach (var edition in Settings.PvpDescriptors)
            Check(edition, edition.MilestoneGroup, edition.RewardGroup);
        foreach (var edition in Settings.LadderDescriptors)
            Check(edition, edition.MilestoneGroup, edition.RewardGroup);

        void Check(GameSettingsEntity edition, params int[] groups)
        {
            if (groups.Any(group => group != CompetitionBlocks.Group))
                Refuse(edition, $"this edition would pay nothing; write {CompetitionBlocks.Group} as its MilestoneGroup and RewardGroup");
        }
    }

    bool Gives(int? reward, LootItemType type) => reward is { } group && Content.Settings.Rewards.LootOf(group).Any(loot => loot.Type == type);

    void CheckOnce<T>(List<T> rows, Func<T, string> key) where T : GameSettingsEntity
    {
        foreach (var same in rows.GroupBy(key))
            foreach (var row in same.Skip(1))
                Refuse(row, $"{same.Key} is there already ({Content.Places.Of(same.First())}); take one out");
    }

    void CheckCounted<T>(IEnumerable<T> rows, string thing, Func<T, int> number) where T : GameSettingsEntity
    {
        foreach (var (index, row) in rows.Index().Where(pair => number(pair.Item) != pair.Index + 1).Take(1))
            Refuse(row, $"{thing} {number(row)} stands where {thing} {index + 1} belongs; count from 1 without gaps");
    }
}
