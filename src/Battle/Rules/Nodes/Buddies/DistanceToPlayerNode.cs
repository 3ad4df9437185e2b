using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies.States;

/// <summary>No number while the owner is gone.</summary>
[Category(Categories.States)]
public sealed class DistanceToPlayerNode : BuddyNode
{
    [Slot(0)] public readonly OutputSlot<float> DistanceToPlayer = new();

    protected override void GetValue(OutputSlot slot, BuddyInfo buddy, ExecuteContext context, ref SlotValue value) =>
        value.AsFloat = PositionHelper.Find(context.GameState, buddy.Owner) is { } owner
            ? MathHelpers.Distance(owner, buddy.PositionComponent.Position)
            : float.NaN;
}
