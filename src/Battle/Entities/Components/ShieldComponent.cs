using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Managers;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Players;

/// <summary>Balls that circle the hero and stop bullets.</summary>
public struct ShieldComponent : IBallsComponent
{
    public float Angle { get; set; }
    public float Radius { get; set; }
    public float Distance { get; set; }
    public int Additional { get; set; }
    public PhysicBody Body { get; set; }

    public sealed class Hook(GameState state) : OrbitHook<ShieldComponent>(state)
    {
        protected override PhysicBody CreateBody(EntityId player, Point2F position, ShieldComponent shield) =>
            State.Physics.CreateShieldBody(player, position, shield.Distance, shield.Radius, shield.Additional);
    }
}
