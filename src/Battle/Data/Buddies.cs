using Kalvo.Engine.Descriptions.Graphs;

namespace Kalvo.Engine.Descriptions.Buddies;

/// <summary>A companion who fights beside the hero. What it wears comes with the player's set-up.</summary>
[Serializable]
public sealed class BuddyDescription
{
    public int Id;
    public GraphDescription? Graph;
    public float Size;
    public MoveAbility MoveAbility;
}
