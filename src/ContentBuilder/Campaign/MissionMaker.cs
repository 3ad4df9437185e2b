using ContentBuilder.Battle;
using ContentBuilder.Checks;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Roulette;

namespace ContentBuilder.Campaign;

/// <summary>Makes the record of a mission and all its levels. Health, damage, hearts and drops come from the rules of the campaign.</summary>
sealed class MissionMaker(ContentBuild content)
{
    CampaignRules Rules => content.Campaign.Rules;

    public MissionDescription Make(MissionPlan plan)
    {
        foreach (var step in plan.Steps)
            foreach (var (layout, room) in step.Rooms.Index())
                content.Problems.Try(() => MakeLevel(plan, step, layout, room));

        return new MissionDescription
        {
            ChapterId = (ChapterId)plan.Number.Chapter,
            MissionId = (MissionId)plan.Number.Mission,
            Type = plan.Type,
            Description = $"{plan.Number}",
            ViewAsChapterId = ViewOf(plan),
            ParentChapterId = (ChapterId)(plan.After?.Chapter ?? 0),
            ParentMissionId = (MissionId)(plan.After?.Mission ?? 0),
            DefaultModifier = Modifier(plan.Health, plan.Damage + (plan.IsTutorial ? Rules.TutorialDamage : 0)),
            BuddyModifier = plan.IsTutorial ? null : Modifier(plan.Health + Rules.BuddyHealth, plan.Damage + Rules.BuddyDamage),
            Steps = [.. plan.Steps.Select(step => MakeStep(plan, step))],
        };
    }

    /// <summary>Where a layout of a step lies in the level pack.</summary>
    public static string PathOf(MissionPlan plan, StepPlan step, int layout) =>
        $"{(ChapterId)plan.Number.Chapter}/{(MissionId)plan.Number.Mission}/{step.Category}/{layout}";

    void MakeLevel(MissionPlan plan, StepPlan step, int layout, Room room)
    {
        var cast = new Cast(room, plan, step, content.Battle);
        new CastChecks(cast, step, content).Run();
        content.Campaign.Levels[PathOf(plan, step, layout)] = new LevelMaker(cast, content.Battle).Make();
    }

    ChapterStepDescription MakeStep(MissionPlan plan, StepPlan step)
    {
        var ramp = plan.IsTutorial ? 0 : step.Index;
        var modifier = Modifier(Rules.StepHealth * ramp + step.Health, Rules.StepDamage * ramp + step.Damage);
        var record = new ChapterStepDescription
        {
            Index = step.Index,
            Category = step.Category,
            LevelsToComplete = 1,
            LevelsDescription = [new ChapterLevelDescription { Begin = 0, End = step.Rooms.Length - 1 }],
            EnemyLevel = plan.EnemyLevel,
            LevelUp = plan.LevelUps.Contains(step.Index) ? 1 : 0,
            DefaultModifier = modifier,
            BuddyModifier = modifier,
        };

        // Tutorial battles are not reported to the server, so they can't give anything.
        if (plan.Chapter is not { Wheels: var wheels })
            return record;

        if (step.IsFight)
        {
            record.Coins = plan.Coins;
            record.Experience = plan.Experience;
            record.DropHeartChance = Rules.HeartChance;
            record.Drops = record.BuddyDrops =
                [.. ItemSlot.All.Select(slot => new DropDescription { LootType = slot.Loot, Chance = Rules.DropChance, Count = 1 })];
        }

        // Any other step with an advert wheel would follow its angel or its wheel with an advert.
        var end = step == plan.Steps[^1] ? plan.End : null;
        if (end != null)
            record.RouletteAdvertisingId = wheels[RouletteType.Advertising].Id;
        if (end?.Type == EnemyType.Roulette)
            record.RouletteId = wheels[RouletteType.Boss].Id;
        if (step.Kind == StepKind.Wheel)
            record.RouletteId = wheels[RouletteType.Start].Id;
        return record;
    }

    /// <summary>None for a mission that looks as its chapter usually does.</summary>
    static ChapterId ViewOf(MissionPlan plan) => plan.Chapter?.PlaceOf(plan.Number, plan.Type) is { } place and not ChapterPlace.Day
        ? ((ChapterId)plan.Number.Chapter).ViewOf(place)
        : ChapterId.Undefined;

    static EnemyModifierDescription Modifier(float health, float damage) =>
        new() { IncreaseEnemyHpPercent = MathF.Round(health, 4), IncreaseEnemyDamagePercent = MathF.Round(damage, 4) };
}
