using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Buddies;

/// <summary>What a buddy can do. Most of it needs an owner who is still there.</summary>
[Graph("Buddy")]
public abstract class BuddyNode : ActorNode<BuddyInfo>
{
    protected static bool IsOwnerPresent(BuddyInfo buddy, GameState state) => state.Players.Contains(buddy.Owner);

    protected static BuddyDescription Description(BuddyInfo buddy, GameState state) => state.DescriptionsProvider.GetBuddy(buddy.Id)!;
}
