namespace Kalvo.Engine.Graphs.Nodes.Values;

[SerializedName("Kalvo.Engine.Game.Nodes.Values.BooleanNode"), Category(Categories.Values)]
public sealed class BooleanNode : Node
{
    [Field(0)] public bool Value;
    [Slot(0)] public readonly OutputSlot<bool> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) => value.AsBool = Value;
}

[SerializedName("Kalvo.Engine.Game.Nodes.Values.FloatNode"), Category(Categories.Values)]
public sealed class FloatNode : Node
{
    [Field(0)] public float Value;
    [Slot(0)] public readonly OutputSlot<float> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) => value.AsFloat = Value;
}

[SerializedName("Kalvo.Engine.Game.Nodes.Values.IntNode"), Category(Categories.Values)]
public sealed class IntNode : Node
{
    [Field(0)] public int Value;
    [Slot(0)] public readonly OutputSlot<int> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) => value.AsInt = Value;
}
