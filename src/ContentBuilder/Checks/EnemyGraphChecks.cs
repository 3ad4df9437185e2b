using ContentBuilder.Battle;
using ContentBuilder.Graphs;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Nodes.Enemies.Behaviours;
using Kalvo.Engine.Game.Nodes.Enemies.Customs;
using Kalvo.Engine.Game.Nodes.Enemies.States;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Checks;

/// <summary>What makes an enemy fair: it wakes before it hurts, announces its attacks, aims them, and calls only so many others.</summary>
sealed class EnemyGraphChecks(ContentBuild content, EnemyDescription enemy) : GraphChecks(content, enemy.Graph!)
{
    const int Waking = 20, Warning = 18, AreaWarning = 30;

    /// <summary>In ticks: an attack that follows another so soon is part of its volley, and a player forgets a sign after so long.</summary>
    const int VolleyPause = 15, Memory = 30;

    /// <summary>From a hero on water, land is at least this far.</summary>
    const double ShoreDistance = 1.5;

    static readonly string[] sideways = ["Back", "Sides", "FrontDiagonals", "BackDiagonals"];

    public override void Run()
    {
        base.Run();
        if (enemy.IsFighter)
            CheckWaking();
        CheckTarget();
        foreach (var comparison in Behaviour.Nodes.Where(node => node.Is<CompareNode>()))
            CheckHealth(comparison);
        foreach (var step in Behaviour.Steps)
        {
            if (enemy.IsFighter)
                CheckWarning(step);
            CheckDamage(step);
            if (step.Is<RangeAttackToTargetNode>())
                CheckShot(step);
            if (step.Is<LineAttackNode>() && !GoesSideways(step))
                CheckNeeds(step, "Front");
            if (step.Is<EnemySplashAttackNode>())
                CheckBlast(step);
            if (step.Is<AddEnemiesNode>())
                CheckCall(step);
            if (step.Is<FindPathToTargetNode>())
                CheckPath(step);
            if (step.Verb!.Name == "leave reach")
                CheckReturn(step);
            if (step.Is<FixTargetPointAroundNode>() && step.Constant("MinRadius") > step.Constant("MaxRadius"))
                Refuse(step.Place, "\"from\" lies beyond \"to\", and the game would load no behaviour at all; write the smaller number first");
            if (step.Source("DrawLine") != null)
                CheckNeeds(step, "TrajectoryLineId", "Front");
            if (step.Is<MoveNode>() && !enemy.Moves)
                Refuse(step.Place, $"{enemy.View} walks and is written as standing; add \"MoveType Walk\" or Jump");
        }
    }

    /// <summary>
    /// An enemy that appears in a wave must not hurt a hero who stands there. It wakes once. One of several that a death leaves in one place
    /// may step aside before it waits.
    /// </summary>
    void CheckWaking()
    {
        var off = Behaviour.Start.Way("Next")!.To;
        List<GraphNode> waking = [off];
        while (waking[^1].Way(waking.Count == 1 ? "Next" : "Success")?.To is { Verb.Name: "path around" or "walk" } step && !waking.Contains(step))
            waking.Add(step);

        var wait = waking[^1].WaysOut.Select(way => way.To).Distinct().ToList() is [var only] ? only : null;
        var on = wait?.Way("Next")?.To;
        if ((off.Verb?.Name, wait?.Verb?.Name, on?.Verb?.Name) != ("contact off", "wait", "contact on") || wait!.Constant("Delay") is not >= Waking)
            Refuse(off.Place, $"an enemy can appear where the hero stands; begin with \"contact off, wait {Waking}, contact on\"");
        else if (waking.Append(wait).Append(on!).SelectMany(node => node.WaysIn)
            .Any(way => !way.From.Is<StartNode>() && way.From != wait && !waking.Contains(way.From)))
            Refuse(off.Place, "a loop leads back to waking up; put its mark after \"contact on\"");
    }

    void CheckTarget()
    {
        if (Behaviour.Steps.Any(step => step.Is<FindTargetNode>()))
            return;

        foreach (var step in Behaviour.Steps.Where(step => step.Verb!.NeedsTarget || step.Constant("SearchFrom") > 0).Take(1))
            Refuse(step.Place, $"{enemy.View} never looks for the hero, so \"{step.Verb!.Name}\" always fails; put \"find hero\" before it");
    }

    /// <summary>"health &lt; 50%" reads well, and is never true.</summary>
    void CheckHealth(GraphNode comparison)
    {
        if (comparison.Source("A")!.From.Is<HealthNode>() && comparison.Constant("B") is > 0 and < 1)
            Refuse(comparison.Place, "health is counted in points; write a share like 0.5 * full-health");
    }

    void CheckWarning(GraphNode step)
    {
        var verb = step.Verb!;
        var own = verb.Delay == null ? 0 : step.Constant(verb.Delay);
        if (verb.Attack == Attack.Area && own < AreaWarning)
            Refuse(step.Place, $"\"{verb.Name}\" strikes after {own} ticks; give the hero {AreaWarning} to get out of an area");
        if (verb.Attack == Attack.Strike && own < Warning && !IsAnnounced(step, own.Value, 0, []))
            Refuse(step.Place, $"\"{verb.Name}\" comes without a warning of {Warning} ticks; put \"prepare\", \"follow hero\" or \"play\" just before it");
    }

    /// <summary>Goes back along every way that leads to an attack, until a sign lies far enough behind.</summary>
    /// <param name="ticks">From here to the attack.</param>
    /// <param name="quiet">From here to the next sign, or to the attack.</param>
    static bool IsAnnounced(GraphNode node, double ticks, double quiet, HashSet<Link> path) => node.WaysIn.All(way =>
    {
        if (way.From.Is<StartNode>())
            return false;
        if (way.From.Verb?.Attack is Attack.Strike && way.Output.Name != "Fail")
            return ticks <= VolleyPause;
        if (path.Contains(way))
            return true;

        var isSign = way.From.Verb is { Warns: true } && way.Output.Name != "Fail";
        var lasted = TicksBefore(way) ?? (isSign ? Warning : LongestWalk(way.From));
        if (isSign && ticks + lasted >= Warning)
            return true;

        var silence = isSign ? 0 : quiet + lasted;
        return silence <= Memory && IsAnnounced(way.From, ticks + lasted, silence, [.. path, way]);
    });

    static double LongestWalk(GraphNode step) => step.Is<MoveNode>() && step.Constant("MaxMoveTicks") is > 0 and var ticks ? ticks : double.PositiveInfinity;

    void CheckDamage(GraphNode step)
    {
        if (step.Verb!.Attack == Attack.None && !step.Is<ShootingWallNode>())
            return;

        var level = enemy.Levels[0];
        var isMelee = step.Verb.Attack == Attack.Touch || step.Is<MeleeAttackToTargetNode>()
            || AttackType.Melee.Equals(step.Fields.GetValueOrDefault("AttackType"));
        var (stat, damage) = isMelee ? ("melee", level.MeleeDamage)
            : step.Is<EnemyExplosionNode>() || step.Is<EnemySplashAttackNode>() ? ("blast", level.ExplosionDamage)
            : ("ranged", level.RangedDamage);
        if (damage == 0)
            Refuse(step.Place, $"\"{step.Verb.Name}\" does no damage; give {enemy.View} \"{stat} …\"");
    }

    void CheckShot(GraphNode step)
    {
        var isCustom = step.Constant("UseCustomDirection") > 0;
        if (isCustom || !GoesSideways(step))
            CheckNeeds(step, isCustom ? "CustomBulletCount" : "Front");

        if (step.Constant("Exist") > 0)
            CheckBurst(step);
        else if (step.Fields.Keys.FirstOrDefault(field => field.StartsWith("Death", StringComparison.Ordinal)) is { } unused)
            Refuse(step.Place, $"\"shoot\" does nothing with \"{step.Verb!.WordFor(unused)}\"; add \"bursting\"");

        var isPattern = isCustom || GoesSideways(step);
        if (!isPattern && AttackFocusType.Flat.Equals(step.Field("AttackFocus")))
            Refuse(step.Place, "a flat shot flies to the right wherever the hero is; take \"flat\" out, or make it a ring");
        if (BulletOf(step)?.CollisionType.HasFlag(BulletCollisionType.NoBuddyCollision) == true)
            Refuse(step.Place, "a bullet with NoBuddyCollision flies out of the room; take one without");
    }

    static bool GoesSideways(GraphNode step) => sideways.Any(direction => step.Constant(direction) > 0);

    void CheckBurst(GraphNode step)
    {
        CheckNeeds(step, "DeathBulletId");
        if (enemy.Levels[0].BulletAfterAttackDamage == 0)
            Refuse(step.Place, $"what this shot bursts into does no damage; give {enemy.View} \"after-shot …\"");
    }

    void CheckBlast(GraphNode step)
    {
        var second = Battle.Constants.TicksPerSecond;
        if (BulletOf(step) is { Type: not BulletType.Splash })
            Refuse(step.Place, "a blast of this bullet hurts nobody; take one of the type Splash");
        if (step.Constant("TicksToDamage") % second > 0)
            Refuse(step.Place, $"a blast is shown for whole seconds; make \"after\" a multiple of {second}");
    }

    void CheckCall(GraphNode step)
    {
        if (enemy.CallDuringGameplay == null)
            Refuse(step.Place, $"{enemy.View} has nobody to call and would wait here for ever; add \"calls NAME\"");
        if (double.IsInfinity(Calls.MostChildrenAt(step)))
            Refuse(step.Place, "nothing limits the calls; ask \"if children < 3\" before each");
    }

    void CheckReturn(GraphNode step)
    {
        var seen = new HashSet<GraphNode>();
        if (!Returns(step))
            Refuse(step.Place, $"{enemy.View} never comes back, and the room would never be clear; add \"enter reach\"");

        bool Returns(GraphNode node) => node.Verb?.Name == "enter reach" || (seen.Add(node) && node.WaysOut.Any(way => Returns(way.To)));
    }

    void CheckPath(GraphNode step)
    {
        if (enemy.MoveAbility.HasFlag(MoveAbility.MoveThroughWater) || IsWide(step) || IsWide(step.Way("Fail")!.To))
            return;

        Refuse(step.Place, $"{enemy.View} finds no way to a hero who stands on water; add \"else path to hero around 2.5\"");

        static bool IsWide(GraphNode node) => node.Is<FindPathToTargetNode>() && node.Constant("RandomRadius") is not < ShoreDistance;
    }
}
