using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Players.CircleAbilities
{
    // Two balls that circle the hero. Angle is in degrees, Radius the size of a ball, Distance that of the orbit;
    // Additional counts the copies beyond the first.

    public struct FireCirclesComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public float Distance;
        public int Additional;
        public PhysicBody Body;
    }

    public struct FreezeCirclesComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public float Distance;
        public int Additional;
        public PhysicBody Body;
    }

    public struct PoisonCirclesComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public float Distance;
        public int Additional;
        public PhysicBody Body;
    }

    public struct LightningCirclesComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public float Distance;
        public int Additional;
        public PhysicBody Body;
    }
}

namespace Kalvo.Engine.Game.Components.Players.SwordAbilities
{
    // A blade that turns about the hero and reaches Radius to both sides.

    public struct FireSwordComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public int Additional;
        public PhysicBody Body;
    }

    public struct FreezeSwordComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public int Additional;
        public PhysicBody Body;
    }

    public struct PoisonSwordComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public int Additional;
        public PhysicBody Body;
    }

    public struct LightningSwordComponent : IComponent
    {
        public float Angle;
        public float Radius;
        public int Additional;
        public PhysicBody Body;
    }
}
