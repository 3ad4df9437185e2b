namespace Kalvo.Engine.Graphs.Nodes;

/// <summary>Joins two truth values. Both are always read, into one record: without a second input the first counts twice.</summary>
[Category(Categories.Logics)]
public abstract class TwoTruthsNode : Node
{
    [Slot(0)] public readonly InputSlot<bool> A = new();
    [Slot(1)] public readonly InputSlot<bool> B = new();
    [Slot(2)] public readonly OutputSlot<bool> Result = new();

    public sealed override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        A.GetValue(context, ref value);
        var a = value.AsBool;
        B.GetValue(context, ref value);
        value.AsBool = Join(a, value.AsBool);
    }

    protected abstract bool Join(bool a, bool b);
}

[SerializedName("Kalvo.Engine.Game.Nodes.AndNode")]
public sealed class AndNode : TwoTruthsNode
{
    protected override bool Join(bool a, bool b) => a && b;
}

[SerializedName("Kalvo.Engine.Game.Nodes.OrNode")]
public sealed class OrNode : TwoTruthsNode
{
    protected override bool Join(bool a, bool b) => a || b;
}

[SerializedName("Kalvo.Engine.Game.Nodes.InvertNode"), Category(Categories.Utils)]
public sealed class InvertNode : Node
{
    [Slot(0)] public readonly InputSlot<bool> Source = new();
    [Slot(1)] public readonly OutputSlot<bool> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        Source.GetValue(context, ref value);
        value.AsBool = !value.AsBool;
    }
}

/// <summary>Every comparison with not-a-number is false.</summary>
[SerializedName("Kalvo.Engine.Game.Nodes.CompareNode"), Category(Categories.Logics)]
public sealed class CompareNode : Node
{
    public enum CompareType { Equals = 0, Less = 1, Greeter = 2, LessEquals = 3, GreeterEquals = 4, NotEquals = 5 }

    [Slot(0)] public readonly InputSlot<float> A = new();
    [Slot(1)] public readonly InputSlot<float> B = new();
    [Slot(2)] public readonly OutputSlot<bool> Result = new();
    [Field(0)] public CompareType Compare;

    /// <summary>Numbers no further apart than this are equal.</summary>
    [Field(1)] public float Threshold = 0.0001f;

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        if (slot != Result)
            return;

        A.GetValue(context, ref value);
        var a = value.AsFloat;
        B.GetValue(context, ref value);
        var b = value.AsFloat;
        value.AsBool = Compare switch
        {
            CompareType.Equals => MathF.Abs(a - b) <= MathF.Abs(Threshold),
            CompareType.Less => a < b,
            CompareType.Greeter => a > b,
            CompareType.LessEquals => a <= b,
            CompareType.GreeterEquals => a >= b,
            CompareType.NotEquals => MathF.Abs(a - b) > MathF.Abs(Threshold),
            _ => false,
        };
    }
}

[SerializedName("Kalvo.Engine.Game.Nodes.FloatToIntNode"), Category(Categories.Utils)]
public sealed class FloatToIntNode : Node
{
    [Slot(0)] public readonly InputSlot<float> Float = new();
    [Slot(1)] public readonly OutputSlot<int> Int = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        Float.GetValue(context, ref value);
        value.AsInt = (int)value.AsFloat;
    }
}

[SerializedName("Kalvo.Engine.Game.Nodes.IntToFloatNode"), Category(Categories.Utils)]
public sealed class IntToFloatNode : Node
{
    [Slot(0)] public readonly InputSlot<int> Int = new();
    [Slot(1)] public readonly OutputSlot<float> Float = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        Int.GetValue(context, ref value);
        value.AsFloat = value.AsInt;
    }
}
