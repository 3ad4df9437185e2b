using ContentBuilder.Reading;

namespace ContentBuilder.Campaign;

/// <summary>How battles grow from step to step, the same for all missions.</summary>
sealed class CampaignRules
{
    public CampaignRules(SourceLine line)
    {
        var rows = new NamedRows(line, 1, "step-health", "step-damage", "buddy-health", "buddy-damage", "hearts", "drops", "level-ups", "tutorial-damage");
        StepHealth = Share("step-health");
        StepDamage = Share("step-damage");
        BuddyHealth = Share("buddy-health");
        BuddyDamage = Share("buddy-damage");
        HeartChance = Share("hearts");
        DropChance = Share("drops");
        LevelUps = [.. rows["level-ups"].Several.Select(word => Values.Whole(word, rows["level-ups"].Place))];
        TutorialDamage = (float)rows["tutorial-damage"].Number;

        float Share(string name) => rows[name].Number is > 0 and var share ? (float)share : throw rows[name].Wrong($"{name} does nothing; write more than 0");
    }

    public float StepHealth { get; }
    public float StepDamage { get; }
    public float BuddyHealth { get; }
    public float BuddyDamage { get; }
    public float HeartChance { get; }
    public float DropChance { get; }
    public int[] LevelUps { get; }
    public float TutorialDamage { get; }
}
