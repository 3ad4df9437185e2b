using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Game.Systems;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>A companion takes the nearest enemy for its target, one in sight first. Without a distance there is no limit.</summary>
    [Category(Categories.Behaviours)]
    public abstract class FindEnemyNode<TInfo, TKind> : ActorNode<TInfo> where TInfo : class, IActorInfo where TKind : ICompanionKind<TInfo>
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Success = new();
        [Slot(2)] public readonly OutputFlow Fail = new();
        [Slot(3)] public readonly InputSlot<float> DistanceToFindTarget = new();
        [Slot(4)] public readonly InputSlot<bool> IgnoreObstacle = new();

        Matcher<TargetableEnemies>? enemyMatcher;

        public sealed override void OnInitialize(GameState world) => enemyMatcher = world.Enemies.CreateMatcher<TargetableEnemies>();

        public sealed override void OnDispose(GameState world) => enemyMatcher = null;

        protected sealed override void Execute(TInfo companion, ExecuteContext context) => context.Next(TryFind(companion, context) ? Success : Fail);

        bool TryFind(TInfo companion, ExecuteContext context)
        {
            using var enemies = enemyMatcher!.Select(context.GameState);
            return TKind.TryFindTarget(companion, context.GameState, enemies.Entities, IgnoreObstacle.Read(context), DistanceToFindTarget.Read(context));
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    [Graph("Pet"), ExecuteImmediately]
    public sealed class FindTargetNode : FindEnemyNode<PetInfo, PetNode>;
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    [Graph("Buddy")]
    public sealed class FindTargetNode : FindEnemyNode<BuddyInfo, BuddyNode>;
}
