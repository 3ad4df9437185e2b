using ContentBuilder.Battle;
using ContentBuilder.Campaign;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;

namespace ContentBuilder.Checks;

/// <summary>The campaign is one chain from its first mission on, and each mission can be played from its first step to its end.</summary>
sealed class MissionChecks(ContentBuild content) : ContentChecks(content)
{
    const string File = "campaign/campaign.txt";

    /// <summary>The tutorial's texts and hints are tied to these steps.</summary>
    static readonly (int Mission, int Steps)[] lessons = [(1, 3), (2, 4)];

    readonly Dictionary<MissionNumber, MissionPlan> missions = content.Campaign.Missions.ToDictionary(plan => plan.Number);

    public override void Run()
    {
        if (!missions.ContainsKey(MissionNumber.First))
            Refuse(FileOf(File), $"the campaign has no beginning; add \"mission {MissionNumber.First}\"");
        foreach (var plan in missions.Values)
        {
            CheckParent(plan);
            CheckSteps(plan);
            CheckRooms(plan);
            CheckEnd(plan);
            if (plan.Coins < 1 || plan.Experience < 1)
                Refuse(plan, $"the fights of {plan.Number} bring nothing; give it \"coins\" and \"xp\" above 0");
        }
        CheckTutorials();
        CheckHeroes();
    }

    void CheckParent(MissionPlan plan)
    {
        var number = plan.Number;
        if (plan.After is not { } parent)
        {
            if (number != MissionNumber.First)
                Refuse(plan, $"nothing opens {number}; add \"after\" and the mission before it");
        }
        else if (!missions.ContainsKey(parent))
            Refuse(plan, "after", $"{number} opens after {parent}, which is no mission; name one that exists");
        else if (Ancestors(plan).Contains(number))
            Refuse(plan, "after", $"{number} opens after itself through {parent}; let it open after an earlier one");
        else if (plan.Type == MissionType.Mission && !Follows(number, parent))
            Refuse(plan, "after", $"{number} doesn't follow {parent}; number the missions without gaps, and open each by the one before");
    }

    IEnumerable<MissionNumber> Ancestors(MissionPlan plan)
    {
        var seen = new HashSet<MissionNumber>();
        for (var at = plan; at?.After is { } parent && seen.Add(parent); at = missions.GetValueOrDefault(parent))
            yield return parent;
    }

    bool Follows(MissionNumber number, MissionNumber parent) => number.Mission > 1
        ? parent == number with { Mission = number.Mission - 1 }
        : parent == missions.Values.LastOrDefault(plan => plan.Type == MissionType.Mission && plan.Number.Chapter == number.Chapter - 1)?.Number;

    void CheckSteps(MissionPlan plan)
    {
        if (plan.EnemyLevel is < 0 or >= BeingBlocks.LevelCount)
            Refuse(plan, "enemies", $"enemies have no level {plan.EnemyLevel}; take one from 0 to {BeingBlocks.LevelCount - 1}");
        if (plan.Steps[0].Kind == StepKind.Wheel)
            Refuse(plan, "steps", "a wheel is no level, and a run begins with its level 0; begin with a fight");
        if (plan.Steps.SkipLast(1).Any(step => step.Kind == StepKind.Boss))
            Refuse(plan, "steps", "a beaten boss counts as a won mission; make B the last step, and the only one of its kind");

        foreach (var index in plan.LevelUps.Where(index => plan.Steps.SkipLast(1).ElementAtOrDefault(index)?.Kind != StepKind.Fight))
            Refuse(plan, "level-ups", $"no window offers a perk after step {index}; give \"level-ups\" only fights before the last step, counted from 0");
    }

    /// <summary>Nobody walks out of a room and into the same one, nor meets it twice on the way.</summary>
    void CheckRooms(MissionPlan plan)
    {
        var fights = plan.Steps.Where(step => step.Kind == StepKind.Fight).ToList();
        var rooms = new HashSet<Room>();
        foreach (var step in fights)
            foreach (var room in step.Rooms.Where(room => !rooms.Add(room)))
                Refuse(step.Place, $"\"{room.Name}\" could come twice in {plan.Number}; name it in one step only");

        // A player who has won a mission often goes straight on to the one that it opens, and would know that room again.
        if (plan.After is { } parent && missions.TryGetValue(parent, out var before) && fights is [var first, ..])
            foreach (var room in first.Rooms.Intersect([.. before.Steps[0].Rooms, .. before.Steps[^1].Rooms]))
                Refuse(first.Place, $"{parent} can also begin or end in \"{room.Name}\"; begin {plan.Number} in another room");
    }

    void CheckEnd(MissionPlan plan)
    {
        var last = plan.Steps[^1].Kind;
        var fits = plan.End?.Type switch
        {
            null => last != StepKind.Boss,
            EnemyType.Dealer => last == StepKind.Fight,
            EnemyType.Demon or EnemyType.Roulette => last == StepKind.Boss,
            _ => false,
        };
        if (!fits)
            Refuse(plan, "end", $"{plan.Number} can't end with {plan.End?.View ?? "nobody"}; "
                + "\"end\" names the Demon or the Roulette after a boss, and may name the Dealer after a fight");
    }

    void CheckTutorials()
    {
        var tutorials = Content.Campaign.Tutorials.ToList();
        foreach (var (mission, steps) in lessons.Where(lesson => !tutorials.Exists(plan => plan.Number.Mission == lesson.Mission)))
            Refuse(FileOf(File), $"a new player has nothing to play; add \"tutorial {mission}\" with {steps} steps");

        foreach (var plan in tutorials)
        {
            CheckSteps(plan);
            if (!lessons.Contains((plan.Number.Mission, plan.Steps.Length)))
                Refuse(plan, "steps", "the lessons don't fit these steps; tutorial 1 has three and tutorial 2 four, and there is no other");
            foreach (var step in plan.Steps.Where(step => step.Rooms.Length > 1))
                Refuse(step.Place, "a lesson is always played in its first room; name only one");
            foreach (var word in new[] { "after", "coins", "xp", "end" }.Where(word => Content.Places.IsWritten(plan, word)))
                Refuse(plan, word, $"\"{word}\" means nothing in a tutorial; take it out");
        }
    }

    void CheckHeroes()
    {
        var heroes = Content.Campaign.Heroes;
        foreach (var plan in missions.Values.Where(plan => !heroes.Exists(hero => hero.Mission == plan.Number)))
            Refuse(plan, $"nobody knows whom {plan.Number} is made for; add its row to \"heroes\"");
        foreach (var hero in heroes.Where(hero => !missions.ContainsKey(hero.Mission) || hero != heroes.Find(other => other.Mission == hero.Mission)))
            Refuse(hero.Place, $"{hero.Mission} is no mission, or has its hero already; take the row out");
    }
}
