using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Components;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;

namespace Kalvo.Engine.Game.Components.Pets
{
    public struct PetComponent : IComponent
    {
        public int Id;
        public int Level;
        public EntityId Owner;
        public PlayerIndex PlayerIndex;
    }

    /// <summary>What the pet's behaviour remembers from tick to tick.</summary>
    public struct PetStateBehaviourComponent : IComponent
    {
        public int RemainingTicks;
        public EntityId TargetId;
        public int NodeIndex;
    }

    /// <summary>Where the pet walks.</summary>
    public struct PetMoveTargetComponent : IMoveTarget
    {
        public Point2F TargetPoint;
        public List<Point2F> Path;
        public int CurrentIndex;

        readonly List<Point2F>? IMoveTarget.Path => Path;
        int IMoveTarget.CurrentIndex { readonly get => CurrentIndex; set => CurrentIndex = value; }
    }
}

namespace Kalvo.Engine.Game.Components.Buddies
{
    public struct BuddyComponent : IComponent
    {
        public int Id;
        public PlayerIndex PlayerIndex;
        public EntityId Owner;

        /// <summary>Its place among the buddies of its owner's set-up.</summary>
        public int Index;
    }

    /// <summary>What the buddy's behaviour remembers from tick to tick.</summary>
    public struct BuddyStateBehaviourComponent : IComponent
    {
        public int RemainingTicks;
        public EntityId TargetId;
        public bool IsFirstAttack;
        public int NodeIndex;
    }

    /// <summary>Where the buddy walks.</summary>
    public struct BuddyMoveTargetComponent : IMoveTarget
    {
        public Point2F TargetPoint;
        public List<Point2F> Path;
        public int CurrentIndex;

        readonly List<Point2F>? IMoveTarget.Path => Path;
        int IMoveTarget.CurrentIndex { readonly get => CurrentIndex; set => CurrentIndex = value; }
    }

    public struct BuddyAttackInfoComponent : IComponent
    {
        public AttackInfo AttackInfo;
    }
}
