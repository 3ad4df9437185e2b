namespace Kalvo.Engine.Graphs.Nodes;

// These decide when the flow arrives and send it on in the same step.

[SerializedName("Kalvo.Engine.Game.Nodes.FlowNode"), Category(Categories.Utils)]
public sealed class FlowNode : Node
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();

    public override void OnEnter(InputSlot? slot, ExecuteContext context) => context.Next(Next);
}

[SerializedName("Kalvo.Engine.Game.Nodes.SwitchNode"), Category(Categories.Logics)]
public sealed class SwitchNode : Node
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow True = new();
    [Slot(2)] public readonly OutputFlow False = new();
    [Slot(3)] public readonly InputSlot<bool> Value = new();

    public override void OnEnter(InputSlot? slot, ExecuteContext context) => context.Next(Value.Read(context) ? True : False);
}

// The slots keep their numbers in all three sizes.

[Category(Categories.Logics)]
public sealed class SwitchInt1Node : Node
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success0 = new();
    [Slot(4)] public readonly OutputFlow Fail = new();
    [Slot(5)] public readonly InputSlot<int> Input = new();
    [Field(0)] public int Value0;

    public override void OnEnter(InputSlot? slot, ExecuteContext context) => context.Next(Input.Read(context) == Value0 ? Success0 : Fail);
}

[Category(Categories.Logics)]
public sealed class SwitchInt2Node : Node
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success0 = new();
    [Slot(2)] public readonly OutputFlow Success1 = new();
    [Slot(4)] public readonly OutputFlow Fail = new();
    [Slot(5)] public readonly InputSlot<int> Input = new();
    [Field(0)] public int Value0;
    [Field(1)] public int Value1;

    public override void OnEnter(InputSlot? slot, ExecuteContext context)
    {
        var input = Input.Read(context);
        context.Next(input == Value0 ? Success0 : input == Value1 ? Success1 : Fail);
    }
}

[Category(Categories.Logics)]
public sealed class SwitchInt3Node : Node
{
    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Success0 = new();
    [Slot(2)] public readonly OutputFlow Success1 = new();
    [Slot(3)] public readonly OutputFlow Success2 = new();
    [Slot(4)] public readonly OutputFlow Fail = new();
    [Slot(5)] public readonly InputSlot<int> Input = new();
    [Field(0)] public int Value0;
    [Field(1)] public int Value1;
    [Field(2)] public int Value2;

    public override void OnEnter(InputSlot? slot, ExecuteContext context)
    {
        var input = Input.Read(context);
        context.Next(input == Value0 ? Success0 : input == Value1 ? Success1 : input == Value2 ? Success2 : Fail);
    }
}

/// <summary>
/// Sends the flow <see cref="Count"/> times through a body that leads back to <see cref="LoopIn"/>. The body sees the index fall to 0.
/// The counter is the entity's, so a body may take many ticks; loops within each other need different counters.
/// </summary>
[Category(Categories.Utils)]
public sealed class LoopNode : Node
{
    public enum LoopIterator { I0 = 0, I1 = 1, I2 = 2, I3 = 3, I4 = 4, I5 = 5, I6 = 6, I7 = 7 }

    [Slot(0)] public readonly InputFlow Prev = new();
    [Slot(1)] public readonly OutputFlow Next = new();
    [Slot(2)] public readonly InputFlow LoopIn = new();
    [Slot(3)] public readonly OutputFlow LoopOut = new();
    [Slot(4)] public readonly InputSlot<int> Count = new();
    [Slot(5)] public readonly OutputSlot<int> IteratorIndex = new();
    [Field(0)] public LoopIterator Iterator;

    public override string? FindFault() => (uint)Iterator < FixedArray8.Capacity ? null : $"there is no loop counter {(int)Iterator}";

    public override void OnEnter(InputSlot? slot, ExecuteContext context)
    {
        if (slot != Prev && slot != LoopIn)
            return;

        var left = slot == Prev ? Count.Read(context) : context.GraphComponent.Iterators[(int)Iterator];
        context.GraphComponent.Iterators[(int)Iterator] = left > 0 ? left - 1 : 0;
        context.Next(left > 0 ? LoopOut : Next);
    }

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        if (slot == IteratorIndex)
            value.AsInt = context.GraphComponent.Iterators[(int)Iterator];
    }
}

/// <summary>Puts the entity back to the start. Unless it runs immediately, that takes a tick more.</summary>
[SerializedName("Kalvo.Engine.Game.Nodes.ToStartNode"), Category(Categories.Utils)]
public sealed class ToStartNode : Node
{
    [Slot(0)] public readonly InputFlow Prev = new();

    public override void Execute(ExecuteContext context) => context.GraphComponent.NodeIndex = GraphFactory.StartNodeIndex;
}
