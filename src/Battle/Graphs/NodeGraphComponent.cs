using Kalvo.Engine.ECS.Components;

namespace Kalvo.Engine.Graphs;

/// <summary>Where an entity stands in its behaviour graph. All zero is the start.</summary>
public struct NodeGraphComponent : IComponent
{
    /// <summary>The node, and its slot, whose flow led nowhere and so to the fail node.</summary>
    public int FailFromIndex;
    public int FailSlotIndex;
    public int NodeIndex;

    /// <summary>The counters of loops.</summary>
    public FixedArray8 Iterators;
}
