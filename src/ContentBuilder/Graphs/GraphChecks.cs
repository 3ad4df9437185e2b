using ContentBuilder.Reading;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;

namespace ContentBuilder.Graphs;

/// <summary>
/// What makes a behaviour fair and keeps it running: no loop without a pause, no attack without a warning,
/// no jump back to the steps that belong to waking up.
/// </summary>
sealed class GraphChecks
{
    const int Warning = 18;
    const int AreaWarning = 30;

    readonly Problems problems;
    readonly Dictionary<string, NodeDescription> nodes;
    readonly Dictionary<string, PlacedStep> steps;
    readonly ILookup<string, string> next;
    readonly ILookup<string, string> before;
    readonly ILookup<(string Guid, int Slot), ConnectionDescription> inputs;
    readonly GraphDescription graph;

    GraphChecks(GraphDescription graph, List<PlacedStep> placed, Problems problems)
    {
        (this.graph, this.problems) = (graph, problems);
        nodes = graph.Nodes!.ToDictionary(node => node.Guid);
        steps = placed.ToDictionary(step => step.Guid);
        var flows = graph.Connections!.Where(way => Shape(way.OutputNodeGuid).SlotAt(way.OutputSlot).Value == null).ToList();
        next = flows.ToLookup(way => way.OutputNodeGuid, way => way.InputNodeGuid);
        before = flows.ToLookup(way => way.InputNodeGuid, way => way.OutputNodeGuid);
        inputs = graph.Connections!.ToLookup(way => (way.InputNodeGuid, way.InputSlot));
    }

    NodeShape Shape(string guid) => NodeShape.Of(NodeTypeRegistry.Find(nodes[guid].SerializedType)!.Type);

    /// <param name="hurts">Whether the owner can hurt the hero: its attacks need warnings, and it must not stand on him when it appears.</param>
    public static void Check(GraphDescription graph, List<PlacedStep> placed, Problems problems, bool hurts)
    {
        var checks = new GraphChecks(graph, placed, problems);
        checks.CheckLoops();
        if (hurts) checks.CheckAttacks();
        if (hurts) checks.CheckWaking();
        checks.CheckValues();
    }

    /// <summary>Takes the steps that wait out of the graph; what still goes in a circle would never end within a tick.</summary>
    void CheckLoops()
    {
        var state = new Dictionary<string, bool>();
        foreach (var step in steps.Keys) Visit(step);

        void Visit(string guid)
        {
            if (Waits(guid) || state.ContainsKey(guid)) return;
            state[guid] = true;
            foreach (var other in next[guid])
            {
                if (state.TryGetValue(other, out var open) && open && !Waits(other) && steps.TryGetValue(guid, out var step))
                {
                    problems.Add(step.Place, $"the loop through \"{step.Verb.Name}\" never waits; add a \"wait\"");
                    return;
                }
                Visit(other);
            }
            state[guid] = false;
        }
    }

    bool Waits(string guid) => steps.TryGetValue(guid, out var step) && step.Verb.Waits && !(step.Verb.Name == "wait" && Constant(guid, "Delay") == 0);

    void CheckAttacks()
    {
        foreach (var step in steps.Values)
        {
            if (step.Verb.HurtsArea && Constant(step.Guid, step.Verb.Announces) is { } own && own < AreaWarning - 1)
                problems.Add(step.Place, $"\"{step.Verb.Name}\" strikes after {own} ticks; an area needs {AreaWarning} to get out of");
            if (step.Verb.Attacks && step.Verb.Name != "strike touched" && Announced(step.Guid, []) is var ticks && ticks < Warning)
                problems.Add(step.Place, $"\"{step.Verb.Name}\" comes {ticks} ticks after its first sign; {Warning} at least, with \"prepare\", \"follow hero\" or \"play\"");
        }
    }

    /// <summary>How long the least announced way to a step has shown what is coming. A volley counts as announced by its first shot.</summary>
    int Announced(string guid, HashSet<string> seen)
    {
        if (!seen.Add(guid)) return int.MaxValue;
        var least = int.MaxValue;
        foreach (var earlier in before[guid])
        {
            var ticks = 0;
            if (steps.TryGetValue(earlier, out var step))
            {
                if (step.Verb.Attacks) continue;
                ticks = step.Verb.Announces == "" ? 0 : (int)(Constant(earlier, step.Verb.Announces) ?? Warning);
            }
            if (ticks >= Warning) continue;
            var rest = earlier == graph.Nodes![GraphFactory.StartNodeIndex].Guid ? 0 : Announced(earlier, seen);
            least = Math.Min(least, rest == int.MaxValue ? int.MaxValue : rest + ticks);
        }
        return least;
    }

    /// <summary>An enemy that appears in a wave must not hurt whoever stands there: "contact off, wait 20, contact on" comes first, and only once.</summary>
    void CheckWaking()
    {
        var first = next[graph.Nodes![GraphFactory.StartNodeIndex].Guid].First();
        var second = next[first].FirstOrDefault();
        var third = second == null ? null : next[second].FirstOrDefault();
        var wakes = Name(first) == "contact off" && Name(second) == "wait" && Constant(second!, "Delay") >= 20 && Name(third) == "contact on";
        var place = steps.TryGetValue(first, out var step) ? step.Place : steps.Values.First().Place;
        if (!wakes) problems.Add(place, "an enemy can appear where the hero stands; begin with \"contact off, wait 20, contact on\"");
        else if (before[first].Count() > 1) problems.Add(place, "a loop leads back to waking up; let it go back to the first step after it");
    }

    string? Name(string? guid) => guid != null && steps.TryGetValue(guid, out var step) ? step.Verb.Name : null;

    void CheckValues()
    {
        foreach (var step in steps.Values)
        {
            void Above(string member, string word)
            {
                if (Constant(step.Guid, member) is null or <= 0 && !IsComputed(step.Guid, member))
                    problems.Add(step.Place, $"\"{step.Verb.Name}\" needs \"{word}\" above 0");
            }
            switch (step.Verb.Name)
            {
                case "walk":
                    Above("MoveDistancePerTick", "speed");
                    break;
                case "shoot" when Shape(step.Guid).FindField("DistancePerSecond") != null:
                    Above("DistancePerSecond", "speed");
                    if (Constant(step.Guid, "UseCustomDirection") is null or 0) Above("Front", "front");
                    break;
                case "mark places":
                    Above("SpawnDelay", "every");
                    break;
                case "beam" when Constant(step.Guid, "AttackDelay") >= Constant(step.Guid, "Ticks"):
                    problems.Add(step.Place, "the beam strikes after it has gone; \"after\" must be less than \"for\"");
                    break;
            }
        }
    }

    bool IsComputed(string guid, string member) => Shape(guid).FindSlot(member) is { } slot && inputs[(guid, slot.Index)].Any() && Constant(guid, member) == null;

    /// <summary>The number in a field, or the constant that feeds an input; nothing when it is computed or left out.</summary>
    double? Constant(string guid, string member)
    {
        var shape = Shape(guid);
        if (shape.FindField(member) is { } field) return Number(nodes[guid], field);
        if (shape.FindSlot(member) is not { } slot || inputs[(guid, slot.Index)].FirstOrDefault() is not { } way) return null;
        return Shape(way.OutputNodeGuid) is var source && source.FindField("Value") is { } value && source.FindSlot("Result") != null ? Number(nodes[way.OutputNodeGuid], value) : null;
    }

    static double? Number(NodeDescription node, NodeShape.Field field) =>
        node.Fields.LastOrDefault(set => set.Index == field.Index)?.Value is { } text ? Convert.ToDouble(GraphFactory.ParseValue(text, field.Type)) : null;
}
