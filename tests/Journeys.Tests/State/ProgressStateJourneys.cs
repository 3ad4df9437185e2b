using Game.Descriptions;
using Game.Tutorials;
using Kalvo.Engine.Descriptions.Chapters;
using Settings.Game.Enums;
using MissionType = Kalvo.Engine.Descriptions.Chapters.MissionType;

namespace Journeys.Tests.State;

public class ProgressStateJourneys : StateJourney
{
    [Fact]
    public void A_won_mission_opens_the_next_and_a_dungeon_is_never_the_furthest()
    {
        Start();
        var chapters = Player.Service<GDDescriptions>().Chapters;
        MissionDescription Mission(int chapter, int mission, int parentChapter, int parent, MissionType type = MissionType.Mission) => new()
        {
            ChapterId = (ChapterId)chapter,
            MissionId = (MissionId)mission,
            ParentChapterId = (ChapterId)parentChapter,
            ParentMissionId = (MissionId)parent,
            Type = type,
            Steps = [new() { LevelsToComplete = 10 }],
        };

        // The head hangs off the last mission, which closes a ring; the second dungeon has no parent.
        chapters.Missions = [Mission(1, 1, 2, 1), Mission(1, 51, 1, 1, MissionType.Dungeon), Mission(1, 52, 9, 9, MissionType.Dungeon),
            Mission(1, 2, 1, 1), Mission(2, 1, 1, 2)];
        var heard = new List<string>();
        Campaign.OnMissionOpened.Subscribe(Root.Context.Lifetime, () => heard.Add($"mission {(int)Campaign.MaxMissionId}"));
        Campaign.OnLocationOpened.Subscribe(Root.Context.Lifetime, () => heard.Add($"chapter {(int)Campaign.MaxChapterId}"));
        void Record(params int[] levels) => Campaign.ApplyCampaignProgress(
            new() { Missions = [.. levels.Select((level, i) => new CampaignMissionDto { Chapter = 1, Mission = i + 1, Level = level })] });

        Record(10, 4);
        Assert.Equal(
            [(1, MissionState.Opened), (51, MissionState.Opened), (2, MissionState.Active)],
            Campaign.CampaignProgress.GetChapterProgress(ChapterId.Chapter1).Select(state => ((int)state.MissionId, state.State)));
        Record(10, 9);
        Record(10, 10);

        Assert.Equal(["mission 2", "chapter 2"], heard);
        Assert.Equal((ChapterId.Chapter1, MissionId.Mission1), (Campaign.CurrentChapterId, Campaign.CurrentMissionId));
    }

    [Fact]
    public void A_lesson_that_the_server_could_not_note_is_told_again()
    {
        Start(Account.New);
        Server.SetFaults(new { Path = "*/tutor/*", Calls = 2 });
        Player.Expect("500");
        Player.Service<TutorialProgressController>().FinishTutorial();
        Player.Until(() => Player.OnServer.TutorProgress is { IsFinished: true, CurrentStage: > 0 });
    }

    [Fact]
    public void A_profile_from_before_a_step_of_the_tutorial_does_not_take_it_back()
    {
        Start(Account.New);
        var progress = Player.Service<TutorialProgressController>();

        Player.Service<UserProfileController>().CorrectBalances();
        progress[TutorialProgressSection.Battle1] = 1;
        Player.Pass(2);

        Assert.Equal((1, 1), (progress[TutorialProgressSection.Battle1].Step, Player.OnServer.TutorProgress.CurrentStage));
    }

    [Fact]
    public void Experience_raises_several_levels_at_once_and_ends_at_the_top()
    {
        Start();
        var experience = Player.Service<UserExperienceController>();
        int Needed(int level) => Server.Settings.Levelups.First(row => row.Level == level).CumulativeXp;

        experience.AddAccountExperience(Needed(3) + 5);
        Assert.Equal((3, 5, Needed(4) - Needed(3)), (User.AccountLevel.Current, experience.ExperienceAccount, experience.DifferenceExperience));

        experience.AddAccountExperience(100_000_000);
        Assert.Equal((experience.GetMaxAccountLevel, 0), (User.AccountLevel.Current, experience.DifferenceExperience));
    }

    [Fact]
    public void A_talent_rolled_for_the_first_time_is_listed_only_when_it_is_confirmed()
    {
        Start();
        TalentData? rolled = null, confirmed = null;
        Talents.OnTalentRoll.Subscribe(Root.Context.Lifetime, talent => rolled = talent);
        Talents.OnChange.Subscribe(Root.Context.Lifetime, talent => confirmed = talent);

        Player.Await(Talents.TalentRollRequest());
        Assert.Equal(1, rolled!.Level);
        Assert.Empty(Talents.Talents);

        Player.Await(Talents.TalentConfirm());
        Assert.Equal(rolled.Type, confirmed!.Type);
        Assert.Equal(2, Talents.TalentLevelUp!.Level);
    }

    [Fact]
    public void The_list_shows_a_claim_before_the_server_sends_a_new_one()
    {
        Start(Account.Ready.With(character =>
        {
            foreach (var task in character.QuestsData.Quests[0].Tasks)
                task.Count = Server.Settings.Tasks.First(row => row.TaskId == task.TaskId).Count;
        }));
        var quest = Quests.QuestItems[0];
        Assert.True(quest.CanClaimTask && quest.CanClaimQuest);

        var claim = Quests.ClaimQuest(quest.CurrentQuest.DescriptorId)!;
        Assert.Null(Quests.ClaimQuest(quest.CurrentQuest.DescriptorId));

        Assert.True(Player.Await(claim).IsSuccess);
        Assert.False(Quests.QuestItems[0].CanClaimQuest);
    }

    [Fact]
    public void Gold_of_a_bundle_is_scaled_in_a_copy()
    {
        Start();
        Player.Service<Settings.Game.GameSettings>().CurrencyCoefficients.First(row => row.Chapter == 1).GoldCoefficient = 2;
        var cache = Player.Service<GameSettingsCache>();
        var group = Server.Settings.Bundles.Select(row => row.Group).First(id => cache.GetLootByBundle(id) is [{ Type: LootItemType.Gold }]);
        var plain = cache.GetLootByBundle(group)![0].Amount;

        Assert.True(cache.GetLootWithCoefficientByBundle(group)![0].Amount > plain);
        Assert.Equal(plain, cache.GetLootByBundle(group)![0].Amount);
        Assert.Null(cache.GetLootWithCoefficientByBundle(-1));
    }
}
