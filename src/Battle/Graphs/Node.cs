using Kalvo.Engine.Game;

namespace Kalvo.Engine.Graphs;

/// <summary>
/// One step of behaviour, or one value. A node serves all entities that run its graph, so it remembers nothing about any of them:
/// what must last from tick to tick is in the entity's components. Its slots and settable fields are public members
/// marked with the numbers that stored graphs use.
/// </summary>
public abstract class Node
{
    GameState? boundWorld;

    public string Guid { get; private set; } = "";

    /// <summary>Its place in the graph.</summary>
    public int Index { get; private set; }

    /// <summary>It runs in the same step in which the flow arrives, not only from the next tick on.</summary>
    public bool ExecuteImmediately { get; private set; }
    public InputSlot[] Inputs { get; private set; } = [];
    public OutputSlot[] Outputs { get; private set; } = [];

    /// <summary>Binds the node to a new world.</summary>
    public virtual void OnInitialize(GameState world) { }

    public virtual void OnDispose(GameState world) { }

    /// <summary>The flow arrives, by a slot or, at the fail node, by none. The node may send it on at once.</summary>
    public virtual void OnEnter(InputSlot? slot, ExecuteContext context) { }

    /// <summary>Runs once a tick while the entity stands on this node.</summary>
    public virtual void Execute(ExecuteContext context) { }

    public virtual void OnExit(OutputSlot slot, ExecuteContext context) { }

    /// <summary>Writes the value of one of the node's outputs.</summary>
    public virtual void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) { }

    /// <summary>What is wrong with the values of the node's fields, if anything.</summary>
    public virtual string? FindFault() => null;

    public Slot? GetSlot(int index) => (Slot?)Array.Find(Inputs, slot => slot.Index == index) ?? Array.Find(Outputs, slot => slot.Index == index);

    public static class Initializer
    {
        /// <summary>A node that an earlier battle has left bound is released first: else it would go on looking at that battle's world.</summary>
        public static void Initialize(Node node, GameState world)
        {
            if (node.boundWorld == world)
                return;
            if (node.boundWorld is { } earlier)
                Reset(node, earlier);

            node.boundWorld = world;
            node.OnInitialize(world);
        }

        /// <summary>Releases the node from that world, and from no other.</summary>
        public static void Reset(Node node, GameState world)
        {
            if (node.boundWorld != world)
                return;

            node.boundWorld = null;
            node.OnDispose(world);
        }
    }

    public static class Internal
    {
        public static void SetIndex(Node node, int index) => node.Index = index;
        public static void SetGuid(Node node, string guid) => node.Guid = guid;
        public static void SetExecuteImmediately(Node node, bool value) => node.ExecuteImmediately = value;
        public static void SetInputs(Node node, InputSlot[] inputs) => node.Inputs = inputs;
        public static void SetOutput(Node node, OutputSlot[] outputs) => node.Outputs = outputs;
    }
}

/// <summary>Where every entity begins.</summary>
public sealed class StartNode : Node
{
    [Slot(0)] public readonly OutputFlow Next = new();

    public override void Execute(ExecuteContext context) => context.Next(Next);
}

/// <summary>Where a flow ends that leads nowhere. An entity that stands here does nothing any more.</summary>
public sealed class FailNode : Node;
