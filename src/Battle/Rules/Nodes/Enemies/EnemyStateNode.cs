using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours;

/// <summary>Answers nothing, on purpose: stored graphs hold this node, and a node that reads it keeps the value it had.</summary>
[Category(Categories.States)]
public sealed class EnemyStateNode : EnemyNode
{
    [Slot(1)] public readonly OutputSlot<bool> IsContactedWithPlayer = new();
    [Slot(2)] public readonly OutputSlot<bool> IsContactedWithTarget = new();
}
