/*
 * Feeds damaged bytes, wrongly wired graphs and absurd numbers to the readers and to the engine,
 * and accepts either a usable result or one of the listed exceptions. Most tests start from one
 * small room, whose Pack and Json give the valid bytes; Damage.Survives then runs a callback on
 * the damaged input, with the exception types that count as a refusal. Other tests plant a single
 * bad value and check that the message names the place where it sits.
 */
using System.Globalization;
using System.Runtime.Serialization;
using System.Text;
using Battle.Tests.Battles;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Graphs;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using Kalvo.Engine.Utils.Converters;
using Newtonsoft.Json;

namespace Battle.Tests.Data;

/// <summary>Bundles, levels, graphs and snapshots come from outside. Whatever they hold, reading ends, and at worst in an error that says why.</summary>
public class DamagedDataTests
{
    /// <summary>
    /// The order matters: the saw is the third enemy placed and is found below as Enemies[2], and
    /// the mage of the only wave as Waves[0].Enemies[0].
    /// </summary>
    readonly Room room = new Room()
        .Put(BattleData.Wall, (3, 6), (4, 6)).Put(BattleData.Water, (6, 6))
        .Place(BattleData.Hound, 2.5f, 10f).Place(BattleData.Mage, 8.5f, 10f).Place(BattleData.Saw, 5.5f, 8f, """{"From":2,"To":2}""")
        .Wave(2, byTimer: true, (BattleData.Mage, 5.5f, 13f));

    /// <summary>
    /// Packs room.Level anew at each access, so a change to the level shows in the next pack. A
    /// test that needs the earlier bytes has to keep them in a local.
    /// </summary>
    byte[] Pack => LevelDescriptionPack.Pack(new Dictionary<string, LevelDescription> { ["a/1"] = room.Level, ["a/2"] = room.Level, ["b/1"] = room.Level });

    byte[] Json => Parser.Serialize(new BundleDescription { KalvoDescriptions = room.Data });

    [Fact]
    public void A_bundle_that_is_cut_is_refused_wherever_the_cut_is()
    {
        var bundle = Parser.SerializeBundleDescription("{}"u8.ToArray(), new(Pack));
        // Tries each length from 0 to one byte short of the whole, so a bundle that lacks only the
        // end of its gzip trailer is refused as well.
        for (var length = 0; length < bundle.Length; length++)
            Assert.Throws<InvalidDataException>(() => Parser.ToBundleDescription(bundle[..length]));
    }

    [Fact]
    public void A_bundle_that_is_read_at_all_is_the_one_that_was_written()
    {
        var pack = Pack;
        // The gzip checksum catches changes to the contents. Some header bytes, such as the time,
        // may change without touching them, so a bundle that still reads must give exactly the
        // same pack.
        Damage.Survives(Parser.SerializeBundleDescription("{}"u8.ToArray(), new(pack)), 2000,
            bytes => Assert.Equal(pack, Parser.ToBundleDescription(bytes).LevelPack.ToBytes()),
            typeof(InvalidDataException));
    }

    [Fact]
    public void Damaged_descriptions_are_refused_or_give_their_graphs()
    {
        var levels = new LevelDescriptionPack(Pack);
        // The JSON is damaged before it is zipped. The checksum then fits the damaged text, and
        // the damage gets past gzip to the parser, the provider and the graphs.
        Damage.Survives(Json, 500,
            json => new DescriptionsProvider(Parser.ToBundleDescription(Parser.SerializeBundleDescription(json, levels)).KalvoDescriptions).BuildGraphs(),
            typeof(JsonException), typeof(InvalidDataException), typeof(ArgumentException), typeof(InvalidOperationException));
    }

    [Fact]
    public void Damaged_levels_are_refused_or_played()
    {
        var configuration = room.Configure();
        Damage.Survives(Pack, 1000, Play, typeof(InvalidDataException), typeof(ArgumentException), typeof(KeyNotFoundException), typeof(JsonException));

        void Play(byte[] bytes)
        {
            // Damage to the tree of names can make the path a/2 vanish, and Read then gives null.
            // That is a fair outcome with nothing to play.
            if (new LevelDescriptionPack(bytes).Read("a/2") is not { } level)
                return;

            configuration.LevelDescription = level;
            new Engine(configuration).FastForward(10);
        }
    }

    [Fact]
    public void Miswired_graphs_are_refused_repaired_or_run()
    {
        var nodeTypes = NodeTypeRegistry.Types.Where(type => type.Name.StartsWith("Kalvo.Engine.Graphs")).Select(type => type.Name).ToArray();
        // Texts for the node fields: missing, empty, negative, a small number, the largest int, no
        // number, and one beyond the range of a float.
        string?[] values = [null, "", "-1", "9", "2147483647", "NaN", "1e40"];
        Damage.Survives(2000, Run, typeof(InvalidOperationException), typeof(ArgumentOutOfRangeException));

        void Run(Random random)
        {
            var nodes = Enumerable.Range(0, 8).Select(i => Node($"{i}", Any(nodeTypes))).Prepend(Node("start", GraphFactory.StartNodeSerializedType)).ToArray();
            // The upper bound of Next is exclusive, so slots run from -1 to 5. The nodes have
            // slots 0 to 5, which makes about one in seven slot numbers point to none.
            var connections = Enumerable.Range(0, 200).Select(_ => new ConnectionDescription
            {
                OutputNodeGuid = Any(nodes).Guid, OutputSlot = random.Next(-1, 6), InputNodeGuid = Any(nodes).Guid, InputSlot = random.Next(-1, 6),
            });
            // The last argument is true in about nine rounds of ten, so graphs are also built
            // without repair.
            var graph = GraphFactory.Build(new GraphDescription { Nodes = nodes, Connections = [.. connections] }, fix: random.Next(10) > 0)!;

            var enemy = room.State.Enemies.First();
            // The rounds share one room, so the enemy's graph state is cleared; otherwise a graph
            // would start with what the previous one left there.
            room.State.Enemies.NodeGraph[enemy] = default;
            for (var tick = 0; tick < 5; tick++)
                graph.Execute(room.State.Enemies.NodeGraph, enemy, tick, room.State, null);

            T Any<T>(T[] items) => items[random.Next(items.Length)];

            NodeDescription Node(string guid, string type)
            {
                // Inputs and outputs are the same array, and the type is drawn at random, so a
                // node may have slots that its type doesn't know.
                SlotDescription[] slots = [.. Enumerable.Range(0, 6).Select(index => new SlotDescription { Index = index })];
                FieldDescription field = new() { Index = random.Next(3), Value = Any(values) };
                var atOnce = random.Next(2) == 0;
                return new() { Guid = guid, SerializedType = type, ExecuteImmediately = atOnce, Inputs = slots, Outputs = slots, Fields = [field] };
            }
        }
    }

    [Fact]
    public void A_damaged_graph_is_named_by_its_owner()
    {
        // A null field is put into one node of a pet's graph. The error has to start with the kind
        // of the record and its id, or nobody could find the broken graph among the others.
        room.Data.Pets[0].Graph!.Nodes![2].Fields = [null!];
        Assert.StartsWith("PetDescription 1: ", Assert.Throws<InvalidOperationException>(new DescriptionsProvider(room.Data).BuildGraphs).Message);
    }

    [Fact]
    public void A_graph_with_all_its_connections_on_one_slot_is_built_in_one_pass()
    {
        var graph = Graphs.GraphText.DescribeWhole("a FlowNode\nstart:0 > a:0");
        graph.Connections = [.. Enumerable.Repeat(graph.Connections![0], 50_000)];

        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(50_000, Graph.Debugger.GetNodes(GraphFactory.Build(graph)!)[0].Outputs[0].Connections.Length);
        // Growing the array by one for each connection would copy about 50,000 * 50,000 / 2 = 1.25
        // billion entries, some 10 GB at 8 bytes each. The limit of 64 MiB leaves room only for
        // building it in one go.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 64 << 20);
    }

    [Fact]
    public void An_attack_of_absurd_size_is_an_error_and_no_endless_tick()
    {
        // The engine must refuse the count during the run, before it tries to create over two
        // billion shots in one tick.
        room.Data.Weapons[0].Ability.Front = int.MaxValue;
        Assert.Contains("shots in one direction", Assert.Throws<InvalidOperationException>(() => room.Run(100)).Message);
    }

    [Fact]
    public void Not_a_number_is_neither_a_speed_nor_a_place()
    {
        // The text NaN does parse as a float, so the error comes only when the value reaches the
        // walk node.
        room.Data.Enemies.Single(enemy => enemy.Id == BattleData.Hound).Graph!.Nodes!.Single(node => node.Guid == "speed").Fields[0].Value = "NaN";
        Assert.Contains("no number to slot 4 of node walk", Assert.Throws<InvalidOperationException>(() => room.Run(100)).Message);

        // This time the place of an enemy in a wave is wrong, and the engine refuses it when it is
        // built, before a tick has run.
        room.Level.Waves![0].Enemies![0].Y = float.NaN;
        Assert.Contains("nowhere", Assert.Throws<ArgumentException>(() => new Engine(room.Configure())).Message);
    }

    /// <summary>
    /// 3e38 is still a finite float, as the largest is about 3.4e38, yet it is refused like the
    /// other two: the bound is tighter than the type.
    /// </summary>
    [Theory]
    [InlineData("NaN")]
    [InlineData("Infinity")]
    [InlineData("3e38")]
    public void A_traps_numbers_are_bounded_in_its_parameters_and_in_the_pack(string absurd)
    {
        var saw = room.Level.Enemies![2];
        saw.Params = $$"""{"From":{{absurd}},"To":2}""";
        Assert.StartsWith("From is no number", Assert.ThrowsAny<JsonException>(() => new Engine(room.Configure())).Message);

        // The odd number serves as a marker: its four bytes are searched for in the pack below.
        saw.MoveRange = new() { From = 123.456f };
        var pack = Pack;
        saw.MoveRange.From = float.Parse(absurd, CultureInfo.InvariantCulture);
        Assert.StartsWith("Level a/1: MoveRange.From", Assert.Throws<InvalidDataException>(() => Pack).Message);

        // Writing the absurd value was refused above, so it is patched into the bytes. IndexOf
        // finds the first match, which lies in a/1, the level that is read next.
        BitConverter.GetBytes(saw.MoveRange.From).CopyTo(pack, pack.AsSpan().IndexOf(BitConverter.GetBytes(123.456f)));
        var levels = new LevelDescriptionPack(pack);
        Assert.StartsWith("Level a/1 is damaged: MoveRange.From", Assert.Throws<InvalidDataException>(() => levels.Read("a/1")).Message);
    }

    [Fact]
    public void JSON_can_neither_name_types_nor_share_records()
    {
        // The special names of Json.NET have no effect: $type doesn't change what is created, and
        // $ref gives a new enemy with Id 0 instead of the first one again.
        var level = Parser.ToLevelDescription("""
            {"$type":"System.IO.FileInfo","Enemies":[{"$id":"1","Id":5},{"$ref":"1"}]}
            """u8.ToArray())!;

        Assert.Equal([5, 0], level.Enemies!.Select(enemy => enemy.Id));
    }

    [Fact]
    public void Damaged_snapshots_are_refused_or_give_a_configuration()
    {
        room.Add(new MoveInput()).Run(2);
        Damage.Survives(room.Engine.Snapshot().ToBytes(), 1000, bytes => new EngineSnapshot(bytes).Build(), typeof(SerializationException));
        Assert.Throws<SerializationException>(() => new EngineSnapshot(new EngineSnapshot.SerializedSnapshot()));
    }

    [Fact]
    public void Lists_within_lists_cannot_each_claim_all_the_bytes_that_are_left()
    {
        const int Claim = 500_000;
        // One claim of 500,000 elements is covered by the zeros at the end, so a check of each
        // list alone would pass. Together the 1,001 nested lists claim about 500 million elements,
        // which only a limit on the sum can catch.
        byte[] list = [2, 0, .. BitConverter.GetBytes(Claim)];
        var name = Encoding.UTF8.GetBytes(typeof(LevelDescription).FullName + "[]");

        // A new object of a new type: a list. Its first element is a list again, and so on.
        byte[] bytes = [2, 0, (byte)name.Length, .. name, .. list[2..], .. Enumerable.Repeat(list, 1000).SelectMany(part => part), .. new byte[Claim]];
        Assert.Contains("too much memory", Assert.Throws<SerializationException>(() => new EngineSnapshot(bytes)).Message);
    }
}
