namespace Kalvo.Engine.Graphs.Nodes.Randoms;

// Each reading draws a new random number from the world.

[SerializedName("Kalvo.Engine.Game.Nodes.Randoms.RandomBooleanNode"), Category(Categories.Randoms)]
public sealed class RandomBooleanNode : Node
{
    [Slot(0)] public readonly OutputSlot<bool> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) => value.AsBool = context.GameState.Random.Next(10) > 4;
}

[Category(Categories.Randoms)]
public sealed class RandomChanceNode : Node
{
    [Slot(0)] public readonly OutputSlot<bool> Result = new();

    /// <summary>From 0 to 1; with 1 the result is always true.</summary>
    [Field(0)] public float Chance;

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) =>
        value.AsBool = context.GameState.Random.NextFloat() <= Chance;
}

[SerializedName("Kalvo.Engine.Game.Nodes.Randoms.RandomFloatNode"), Category(Categories.Randoms)]
public sealed class RandomFloatNode : Node
{
    [Field(0)] public float Min;
    [Field(1)] public float Max;
    [Slot(0)] public readonly OutputSlot<float> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) =>
        value.AsFloat = Min + context.GameState.Random.NextFloat() * (Max - Min);
}

/// <summary>From <see cref="Min"/> up to, but not including, <see cref="Max"/>.</summary>
[SerializedName("Kalvo.Engine.Game.Nodes.Randoms.RandomIntNode"), Category(Categories.Randoms)]
public sealed class RandomIntNode : Node
{
    [Field(0)] public int Min;
    [Field(1)] public int Max;
    [Slot(0)] public readonly OutputSlot<int> Result = new();

    public override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) => value.AsInt = context.GameState.Random.Next(Min, Max);
}
