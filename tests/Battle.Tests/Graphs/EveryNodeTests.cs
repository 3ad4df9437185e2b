/*
 * Guards the stored form of graphs in two ways. One test describes the registered node types as
 * text and compares them with an embedded list in both directions. The other builds a graph with a
 * node of every type, serializes it, reads it back, runs it in a room and compares the bytes.
 * CreateGraph lays the flow through the nodes that suit one kind of owner, and Run waits until the
 * flow has left each of them, so both rely on OwnTypes and Guid to agree on the nodes and their
 * names.
 */
using System.Text.RegularExpressions;
using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Utils;

namespace Battle.Tests.Graphs;

/// <summary>Stored graphs know all node types, slots and fields by the names and numbers that stand in NodeTypes.txt.</summary>
public class EveryNodeTests
{
    // These steps need a place of their own in the flow. A wait comes first, since the first tick is over before the test can watch.
    // The search for a target comes before the steps that need one, and the step that kills the enemy comes last.
    static readonly string[] first = ["WaitNode", "FindTargetNode"];
    const string Last = "EnemyExplosionNode";

    [Fact]
    public void Names_and_numbers_are_the_stored_ones()
    {
        using var reader = new StreamReader(typeof(EveryNodeTests).Assembly.GetManifestResourceStream("NodeTypes.txt")!);
        // The split falls before every line that begins with a visible character, so a type name
        // keeps the indented lines of its members. The match at the very start yields an empty
        // piece, which is dropped. Line endings are made equal first because the texts are
        // compared as a whole.
        var stored = Regex.Split(reader.ReadToEnd().ReplaceLineEndings("\n"), @"^(?=\S)", RegexOptions.Multiline)
            .Where(type => type != "").ToDictionary(NameIn);
        var types = NodeTypeRegistry.Types.Select(Describe).ToDictionary(NameIn);
        Assert.All(stored, known => Assert.True(
            types.GetValueOrDefault(known.Key) == known.Value,
            $"Stored graphs know\n{known.Value}and now there is\n{types.GetValueOrDefault(known.Key, "nothing of that name")}"));
        Assert.All(types, type => Assert.True(
            stored.ContainsKey(type.Key), $"From now on, graphs are stored with this type. Add it to tests/Battle.Tests/Graphs/NodeTypes.txt:\n{type.Value}"));

        static string NameIn(string type) => type[..type.IndexOf('\n')];
    }

    [Theory]
    [InlineData("Enemies", null)]
    [InlineData("Enemies", "SawNode")]
    [InlineData("Enemies", "SpearsNode")]
    [InlineData("Enemies", "ShootingWallNode")]
    [InlineData("Pets", null)]
    [InlineData("Buddies", null)]
    public void A_stored_graph_of_every_node_is_read_run_and_written_back_to_the_same_bytes(string kind, string? trap)
    {
        var written = CreateGraph(kind, trap);
        GraphFactory.SortGraph(written);
        var bytes = Parser.Serialize(written);
        var read = Parser.Deserialize<GraphDescription>(bytes)!;

        Run(read, kind, trap);
        // Serializing again comes after the run, so a run that changed the description would show
        // up here as well.
        Assert.Equal(bytes, Parser.Serialize(read));
    }

    static void Run(GraphDescription description, string kind, string? trap)
    {
        const int actor = 2;
        var totem = new Totem { Id = BattleData.Totem };
        var buddy = new Buddy
        {
            Id = BattleData.Buddy,
            Weapon = new() { Id = BattleData.Bow },
            Armor = new() { Id = BattleData.Armor },
            Totem1 = totem,
            Totem2 = totem,
        };
        var room = new Room { Player = { Health = 1_000_000, TotalHealth = 1_000_000, Pets = [new() { Id = BattleData.Pet }], Buddies = [buddy] } };
        // The enemy type is the trap's name without its last four letters, so SawNode gives Saw.
        var enemy = BattleData.Enemy(actor, trap is null ? EnemyType.Dog : Enum.Parse<EnemyType>(trap[..^4]), health: 1_000_000);
        enemy.CallDuringGameplay = new() { Enemies = [new() { Id = BattleData.Dummy }] };
        room.Data.Enemies = [.. room.Data.Enemies, enemy];
        if (kind == "Enemies")
            enemy.Graph = description;
        if (kind == "Pets")
            room.Data.Pets[0].Graph = description;
        if (kind == "Buddies")
            room.Data.Buddies[0].Graph = description;
        const string shots = """{"BulletId":4,"ShootDirections":[{"Degree":90,"Count":1,"FlightLength":5}]}""";
        room.Place(BattleData.Dummy, 2.5f, 10.5f).Place(actor, 5.5f, 6.5f, trap == "ShootingWallNode" ? shots : null);

        var provider = room.State.DescriptionsProvider;
        // This must be the graph the room itself runs: OnLeave rewires the slots of the object it
        // is given, and a separately built copy would never call back.
        var graph = kind switch
        {
            "Enemies" => provider.GetGraphByEnemyId(actor)!,
            "Pets" => provider.GetGraphByPetId(BattleData.Pet)!,
            _ => provider.GetGraphByBuddyId(BattleData.Buddy)!,
        };
        if (trap is not null)
        {
            room.Run(100);
            // The start leads straight into the trap, and the flow must still stand there after
            // the run. The actor was placed last, so the last cursor is taken for its own.
            Assert.Equal(trap, Graph.Debugger.GetNodes(graph)[room.State.Enemies.NodeGraph.Last().Component.NodeIndex].Guid);
            return;
        }

        var awaited = OwnTypes(kind).Where(type => type.Members.Any(IsFlowOut) && type.Type != typeof(StartNode)).Select(Guid).ToHashSet();
        foreach (var guid in awaited.ToArray())
            graph.OnLeave(guid, context =>
            {
                awaited.Remove(guid);
                ReadAllValues(graph, kind, context);
            });

        room.RunUntil(_ => awaited.Count == 0, atMost: 600);
        Assert.True(awaited.Count == 0,
            $"No way led on from {string.Join(", ", awaited)}. A step that needs a place of its own in the flow is named at the top of this class.");
    }

    /// <summary>
    /// One node of every type, every field set and every slot connected. The flow leads through all nodes of one kind, or into one trap.
    /// </summary>
    static GraphDescription CreateGraph(string kind, string? trap)
    {
        var nodes = NodeTypeRegistry.Types.Select(type => CreateNode(type, Guid(type))).ToList();
        nodes.Add(CreateNode(NodeTypeRegistry.Find("Kalvo.Engine.Graphs.Nodes.Values.BooleanNode")!, "no"));
        nodes[^1].Fields[0].Value = "False";

        var connections = new List<ConnectionDescription>();
        // Own types come first, because false sorts before true. Within each group the keys are 0
        // and 1 for the two early steps, 9 for the last one and 5 for the rest, which keep their
        // registry order since OrderBy is stable.
        var way = NodeTypeRegistry.Types.Where(type => type.Members.Any(IsFlowOut) && type.Type != typeof(StartNode))
            .OrderBy(type => !OwnTypes(kind).Contains(type))
            .ThenBy(type => first.Contains(type.Type.Name) ? Array.IndexOf(first, type.Type.Name) : type.Type.Name == Last ? 9 : 5)
            .ToList();
        Connect("StartNode", 0, trap ?? Guid(way[0]), 0);
        for (var i = 0; i < way.Count; i++)
        {
            // The chain is cut where own types end and foreign ones begin: the last own node leads
            // to ToStartNode, so the flow starts over and doesn't reach the foreign nodes. Those
            // are linked among themselves, so their slots are connected too.
            var next = i + 1 < way.Count && OwnTypes(kind).Contains(way[i]) == OwnTypes(kind).Contains(way[i + 1]) ? Guid(way[i + 1]) : "ToStartNode";
            // LoopOut leads back to input 2 of the same node, which takes up the next pass, rather
            // than onward. With the count of 1 from IntNode, LoopNode is done after one pass.
            foreach (var slot in way[i].Members.Where(IsFlowOut))
                if (slot.Info.Name == "LoopOut")
                    Connect(Guid(way[i]), slot.Index, Guid(way[i]), 2);
                else
                    Connect(Guid(way[i]), slot.Index, next, 0);
        }

        // An input may have more than one connection; only the first counts. So the inputs get their own values first.
        var slots = NodeTypeRegistry.Types.SelectMany(type => type.Members.Select(slot => (Node: Guid(type), Slot: slot))).ToList();
        foreach (var (node, slot) in slots.Where(item => GraphFactory.IsInSlot(item.Slot.Info.FieldType) && !GraphFactory.IsFlow(item.Slot.Info.FieldType)))
        {
            // The type argument of the slot picks the source: an int input gets 1, a float input
            // 0.5, an input named Discard gets False, and what remains is fed True by BooleanNode.
            var value = slot.Info.FieldType.GetGenericArguments()[0];
            var source = value == typeof(int) ? "IntNode" : value == typeof(float) ? "FloatNode" : slot.Info.Name == "Discard" ? "no" : "BooleanNode";
            Connect(source, 0, node, slot.Index);
        }

        // IntNode already holds first place at this input, so these connections are stored but
        // carry no value. Otherwise IntToFloatNode, whose own output is among them, would ask
        // itself.
        foreach (var (node, slot) in slots.Where(item => item.Slot.Kind == NodeMemberKind.Output && !IsFlowOut(item.Slot)))
            Connect(node, slot.Index, "IntToFloatNode", 0);

        return new() { Nodes = [.. nodes], Connections = [.. connections] };

        // Padding to four digits keeps the order of the Guids as text the same as the order of
        // creation, as long as four digits are enough.
        void Connect(string from, int output, string to, int input) => connections.Add(new()
        {
            Guid = $"{connections.Count:0000}",
            OutputNodeGuid = from,
            OutputSlot = output,
            InputNodeGuid = to,
            InputSlot = input,
        });
    }

    /// <summary>
    /// Each field gets a value other than the default of its type. The text 1 also serves enum
    /// fields, which read it as the member with that number.
    /// </summary>
    static NodeDescription CreateNode(NodeType type, string guid) => new()
    {
        Guid = guid,
        SerializedType = type.Name,
        X = 10,
        ExecuteImmediately = type.Type.IsDefined(typeof(ExecuteImmediatelyAttribute), false),
        Inputs = Slots(type, NodeMemberKind.Input),
        Outputs = Slots(type, NodeMemberKind.Output),
        Fields =
        [
            .. type.Members.Where(member => member.Kind == NodeMemberKind.Field).Select(member => new FieldDescription
            {
                Index = member.Index,
                Value = member.Info.FieldType == typeof(bool) ? "True" : member.Info.FieldType == typeof(float) ? "0.5" : "1",
            }),
        ],
    };

    static SlotDescription[] Slots(NodeType type, NodeMemberKind kind) =>
        [.. type.Members.Where(member => member.Kind == kind).Select(member => new SlotDescription { Index = member.Index })];

    static void ReadAllValues(Graph graph, string kind, ExecuteContext context)
    {
        foreach (var type in OwnTypes(kind))
            foreach (var slot in graph.Find(Guid(type)).Outputs.Where(slot => slot.ValueType is not null))
            {
                var value = default(SlotValue);
                slot.Node.GetValue(slot, context, ref value);
            }
    }

    static IEnumerable<NodeType> OwnTypes(string kind) =>
        NodeTypeRegistry.Types.Where(type => type.Name.StartsWith("Kalvo.Engine.Graphs.") || type.Name.Contains($".{kind}."));

    static bool IsFlowOut(NodeMember member) => member.Info.FieldType == typeof(OutputFlow);

    /// <summary>The short name where only one type has it.</summary>
    static string Guid(NodeType type) =>
        NodeTypeRegistry.Types.Count(other => other.Type.Name == type.Type.Name) == 1 ? type.Type.Name : type.Name["Kalvo.Engine.Game.Nodes.".Length..];

    /// <summary>
    /// The result must match NodeTypes.txt to the letter. Slots come first, inputs and outputs
    /// mixed by the index they share (LoopNode has inputs 0, 2 and 4 and outputs 1 and 3), and
    /// fields follow with a numbering of their own.
    /// </summary>
    static string Describe(NodeType type) => type.Name + "\n" + string.Concat(type.Members
        .OrderBy(member => (member.Kind == NodeMemberKind.Field, member.Index))
        .Select(member => $"    {KindOf(member)} {member.Index} {member.Info.Name} {NameOf(member.Info.FieldType)}\n"));

    static string KindOf(NodeMember member) => member.Kind == NodeMemberKind.Input ? "in" : member.Kind == NodeMemberKind.Output ? "out" : "field";

    static string NameOf(Type type) => type == typeof(int) ? "int" : type == typeof(float) ? "float" : type == typeof(bool) ? "bool"
        : GraphFactory.IsFlow(type) ? "flow"
        : type.IsGenericType ? NameOf(type.GetGenericArguments()[0])
        : type.Name;
}
