namespace Kalvo.Engine.Graphs;

/// <summary>A place where a node is joined to others. The runtime follows the first connection only.</summary>
public abstract class Slot
{
    public Node Node { get; private set; } = null!;

    /// <summary>The number under which stored graphs name the slot.</summary>
    public int Index { get; private set; }

    /// <summary>In the order of their stored Guids.</summary>
    public Connection[] Connections { get; private set; } = [];

    public Connection? Connection => Connections.Length > 0 ? Connections[0] : null;

    /// <summary>The type of the values that the slot carries; none for flow.</summary>
    public abstract Type? ValueType { get; }

    public static class Internal
    {
        public static void SetIndex(Slot slot, int index) => slot.Index = index;
        public static void SetNode(Slot slot, Node node) => slot.Node = node;
        public static void SetConnections(Slot slot, Connection[] connections) => slot.Connections = connections;
    }
}

public abstract class InputSlot : Slot
{
    /// <summary>
    /// Asks the connected node for its value, anew each time. An unconnected slot leaves the record alone, so a node that reads two inputs
    /// into one record sees the first value again where the second input is not connected.
    /// </summary>
    public virtual void GetValue(ExecuteContext context, ref SlotValue value)
    {
        if (Connection is not { Output: var output })
            return;

        context.Descend();
        output.Node.GetValue(output, context, ref value);
        context.Ascend();
    }
}

public abstract class OutputSlot : Slot;

/// <summary>Where the flow arrives; several outputs may lead here.</summary>
[Multiple]
public sealed class InputFlow : InputSlot
{
    public override Type? ValueType => null;
}

/// <summary>Where the flow leaves.</summary>
public sealed class OutputFlow : OutputSlot
{
    public override Type? ValueType => null;
}

public sealed class InputSlot<T> : InputSlot
{
    public override Type ValueType => typeof(T);
}

[Multiple]
public sealed class OutputSlot<T> : OutputSlot
{
    public override Type ValueType => typeof(T);
}

public sealed record Connection(OutputSlot Output, InputSlot Input);

public static class InputSlotEx
{
    // Each reads into a record of its own, so an unconnected input is 0 or false.

    public static bool Read(this InputSlot<bool> slot, ExecuteContext context) => Read((InputSlot)slot, context).AsBool;

    public static int Read(this InputSlot<int> slot, ExecuteContext context) => Read((InputSlot)slot, context).AsInt;

    /// <summary>For speeds and distances. Not-a-number would spread through positions and bodies, so it ends here.</summary>
    public static float Read(this InputSlot<float> slot, ExecuteContext context) =>
        Read((InputSlot)slot, context).AsFloat is var number and not float.NaN
            ? number
            : throw new InvalidOperationException($"Behaviour graph {context.Graph.Id} gives no number to slot {slot.Index} of node {slot.Node.Guid}");

    static SlotValue Read(InputSlot slot, ExecuteContext context)
    {
        var value = default(SlotValue);
        slot.GetValue(context, ref value);
        return value;
    }
}
