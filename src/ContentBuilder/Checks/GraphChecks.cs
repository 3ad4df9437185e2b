using ContentBuilder.Graphs;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs.Nodes;

namespace ContentBuilder.Checks;

/// <summary>What keeps any behaviour running: each loop waits, and each step has the values without which it does nothing.</summary>
class GraphChecks(ContentBuild content, GraphDescription graph) : ContentChecks(content)
{
    protected Behaviour Behaviour { get; } = content.Battle.BehaviourOf(graph);

    public override void Run()
    {
        if (Behaviour.Nodes.SelectMany(node => node.WaysOut).Where(IsInTightLoop).MaxBy(way => way.From.Place.Line) is { From: var last })
            Refuse(last.Place, "the loop through this line never waits, and the battle would hang in it; add a \"wait\"");

        foreach (var step in Behaviour.Steps)
        {
            CheckNeeds(step, step.Verb!.Needs.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            if (step.Verb.Name == "beam")
                CheckBeam(step);
            if (step.Verb.Name == "shoot" && BulletOf(step)?.Type == BulletType.Line)
                Refuse(step.Place, "a Line doesn't fly; use \"beam\", or another bullet");
        }
    }

    /// <summary>The ticks that pass in a step before the flow takes this way out of it; nothing when only the battle knows how many.</summary>
    protected static double? TicksBefore(Link way)
    {
        // A step that runs at once can fail at once, too.
        if (way.From.Verb?.Lasts is not { } member || (way.Output.Name == "Fail" && way.From.Shape.RunsAtOnce))
            return 0;
        return member == Verb.AWhile ? null : way.From.Constant(member);
    }

    protected BulletDescription? BulletOf(GraphNode step) =>
        step.Fields.TryGetValue("BulletId", out var id) ? Array.Find(Battle.Bullets, bullet => id.Equals(bullet.Id)) : null;

    protected void CheckNeeds(GraphNode step, params string[] members)
    {
        foreach (var member in members.Where(member => step.Constant(member) <= 0))
        {
            var (verb, word) = (step.Verb!, step.Verb!.WordFor(member));
            var value = step.Shape.FindSlot(member)?.Value == typeof(bool) ? "yes or a question" : "a value above 0";
            Refuse(step.Place, member == verb.Main
                ? $"\"{verb.Name}\" doesn't say what, or how much; write it behind the word"
                : $"\"{verb.Name}\" does nothing without \"{word}\"; give it {value}");
        }
    }

    void CheckBeam(GraphNode step)
    {
        if (step.Constant("AttackDelay") >= step.Constant("Ticks"))
            Refuse(step.Place, "the beam strikes after it has gone; make \"after\" less than \"for\"");
        if (BulletOf(step) is { Type: not BulletType.Line })
            Refuse(step.Place, "a beam of a bullet that flies; take one of the type Line");
    }

    /// <summary>Whether the flow can come back to a way without a tick having passed. The rounds of a "repeat" end by themselves and don't count.</summary>
    static bool IsInTightLoop(Link first)
    {
        var seen = new HashSet<Link>();
        return Leads(first);

        bool Leads(Link way) => TicksBefore(way) <= 0 && seen.Add(way) && WaysOn(way).Any(next => next == first || Leads(next));
    }

    static IEnumerable<Link> WaysOn(Link way)
    {
        if (!way.To.Is<LoopNode>())
            return way.To.WaysOut;

        var mayLeave = way.Input.Name == "LoopIn" || way.To.Constant("Count") is not > 0;
        return way.To.WaysOut.Where(next => next.Output.Name == "Next" ? mayLeave : way.Input.Name != "LoopIn");
    }
}
