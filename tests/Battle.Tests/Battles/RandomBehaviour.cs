using System.Globalization;
using System.Text;
using Battle.Tests.Graphs;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Graphs;

namespace Battle.Tests.Battles;

/// <summary>
/// A behaviour that no author would write: a ring of any nodes that this kind of actor may use, with any values. Most inputs
/// draw a random number of the battle, so a node that reads one once too often changes everything after it.
/// </summary>
sealed class RandomBehaviour(Random random, string kind)
{
    const int Length = 10;

    static readonly string[] Traps = ["SawNode", "SpearsNode", "ShootingWallNode"];
    static readonly int[] Bullets = [BattleData.Arrow, BattleData.EnemyBullet, BattleData.Splash, BattleData.Line, BattleData.Wave];

    readonly NodeType[] types = [.. NodeTypeRegistry.Types.Where(type => type.Name.Contains($".{kind}.") && !Traps.Contains(type.Type.Name))];
    readonly StringBuilder text = new();

    public GraphDescription Create()
    {
        // The ring begins with a wait, so that it never runs in circles within one tick.
        text.AppendLine($"wait {kind}.Behaviours.WaitNode\nstart:0 > wait:0\nwait:1 > n0:0");
        AddStep(0, types.Single(type => type.Type.Name == "FindTargetNode"));
        for (var i = 1; i < Length; i++)
            AddStep(i, Pick([.. types.Where(type => type.Members.Any(member => member.Info.FieldType == typeof(InputFlow)))]));
        return GraphText.DescribeWhole(text.ToString());
    }

    void AddStep(int place, NodeType type)
    {
        var name = $"n{place}";
        AddNode(name, type, isImmediate: random.Next(2) == 0);
        foreach (var slot in MembersOf(type))
            if (slot.Info.FieldType == typeof(OutputFlow))
                text.AppendLine($"{name}:{slot.Index} > {(place + 1 < Length ? $"n{place + 1}" : "wait")}:0");
            else if (slot.Kind == NodeMemberKind.Input && slot.Info.FieldType != typeof(InputFlow))
                Feed(name, slot);
    }

    void AddNode(string name, NodeType type, bool isImmediate)
    {
        var fields = MembersOf(type).Where(member => member.Kind == NodeMemberKind.Field).Select(field => $"{field.Index}={ValueOf(field)}");
        text.AppendLine($"{name} {type.Name["Kalvo.Engine.".Length..]}{(isImmediate ? "!" : "")} {string.Join(' ', fields)}");
    }

    void Feed(string node, NodeMember input)
    {
        var (source, carried) = ($"{node}-{input.Index}", input.Info.FieldType.GetGenericArguments()[0]);
        var states = types.SelectMany(type => MembersOf(type).Select(slot => (Type: type, Slot: slot)))
            .Where(state => state.Slot.Info.FieldType == typeof(OutputSlot<>).MakeGenericType(carried)).ToArray();

        // Distances are no numbers without a target, and health is far too large for a radius: so no floats from states.
        if (carried != typeof(float) && states.Length > 0 && random.Next(4) == 0)
        {
            var (type, slot) = Pick(states);
            AddNode(source, type, isImmediate: false);
            text.AppendLine($"{source}:{slot.Index} > {node}:{input.Index}");
            return;
        }

        text.AppendLine($"{source} {SourceOf(input.Info.Name, carried)}\n{source}:0 > {node}:{input.Index}");
    }

    static string SourceOf(string input, Type carried) => input switch
    {
        "Discard" => "RandomChanceNode 0=0.02",
        "MoveDistancePerTick" => "RandomFloatNode 0=0.05 1=0.3",
        "PointCount" => "RandomIntNode 0=0 1=4",
        _ when carried == typeof(bool) => "RandomChanceNode 0=0.7",
        _ when carried == typeof(int) => "RandomIntNode 0=0 1=15",
        _ => "RandomFloatNode 0=0 1=6",
    };

    string? ValueOf(NodeMember field) => Convert.ToString(field.Info switch
    {
        { Name: "BulletId", ReflectedType.Name: "LineAttackNode" } => (object)BattleData.Line,
        { Name: "BulletId" or "DeathBulletId" } => Pick(Bullets),
        { Name: "DistancePerSecond" } => random.Next(3, 16),
        { Name: "Weight" } => 0.001f,
        { Name: "MaxRadius" } => 3,
        { FieldType.IsEnum: true } => Convert.ToInt32(Pick([.. Enum.GetValues(field.Info.FieldType).Cast<object>()])),
        _ when field.Info.FieldType == typeof(bool) => random.Next(3) == 0,
        _ when field.Info.FieldType == typeof(int) => random.Next(2) * random.Next(1, 3),
        _ => random.Next(5) / 2f,
    }, CultureInfo.InvariantCulture);

    static IEnumerable<NodeMember> MembersOf(NodeType type) => type.Members.OrderBy(member => (member.Index, member.Kind));

    T Pick<T>(T[] choices) => choices[random.Next(choices.Length)];
}
