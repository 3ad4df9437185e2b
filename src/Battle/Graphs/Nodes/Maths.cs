namespace Kalvo.Engine.Graphs.Nodes.Maths;

/// <summary>Computes from two numbers. Both are read into one record: without a second input the first counts twice.</summary>
[Category(Categories.Math)]
public abstract class TwoNumbersNode : Node
{
    [Slot(0)] public readonly InputSlot<float> A = new();
    [Slot(1)] public readonly InputSlot<float> B = new();
    [Slot(2)] public readonly OutputSlot<float> Result = new();

    public sealed override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        A.GetValue(context, ref value);
        var a = value.AsFloat;
        B.GetValue(context, ref value);
        value.AsFloat = Compute(a, value.AsFloat);
    }

    protected abstract float Compute(float a, float b);
}

[SerializedName("Kalvo.Engine.Game.Nodes.Maths.AddNode")]
public sealed class AddNode : TwoNumbersNode
{
    protected override float Compute(float a, float b) => a + b;
}

[SerializedName("Kalvo.Engine.Game.Nodes.Maths.MinusNode")]
public sealed class MinusNode : TwoNumbersNode
{
    protected override float Compute(float a, float b) => a - b;
}

[SerializedName("Kalvo.Engine.Game.Nodes.Maths.MultiplyNode")]
public sealed class MultiplyNode : TwoNumbersNode
{
    protected override float Compute(float a, float b) => a * b;
}

[Category(Categories.Math)]
public abstract class OneNumberNode : Node
{
    [Slot(0)] public readonly InputSlot<float> Source = new();
    [Slot(1)] public readonly OutputSlot<float> Result = new();

    public sealed override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value)
    {
        Source.GetValue(context, ref value);
        value.AsFloat = Compute(value.AsFloat);
    }

    protected abstract float Compute(float source);
}

/// <summary>Cuts off the fraction: -1.5 gives -1.</summary>
[SerializedName("Kalvo.Engine.Game.Nodes.Maths.FloorNode")]
public sealed class FloorNode : OneNumberNode
{
    protected override float Compute(float source) => (int)source;
}

/// <summary>Halves go to the even neighbour: 2.5 gives 2.</summary>
[SerializedName("Kalvo.Engine.Game.Nodes.Maths.RoundNode")]
public sealed class RoundNode : OneNumberNode
{
    protected override float Compute(float source) => (float)Math.Round((double)source);
}
