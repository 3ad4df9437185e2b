using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes
{
    /// <summary>Does nothing for some ticks, at least for one.</summary>
    [Category(Categories.Behaviours)]
    public abstract class WaitNode<TInfo> : ActorNode<TInfo> where TInfo : class, IActorInfo
    {
        [Slot(0)] public readonly InputFlow Prev = new();
        [Slot(1)] public readonly OutputFlow Next = new();
        [Slot(2)] public readonly InputSlot<int> Delay = new();

        protected sealed override void OnEnter(InputSlot? slot, TInfo info, ExecuteContext context) => info.RemainingTicks = Delay.Read(context);

        protected sealed override void Execute(TInfo info, ExecuteContext context)
        {
            if (--info.RemainingTicks < 1)
                context.Next(Next);
        }
    }
}

namespace Kalvo.Engine.Game.Nodes.Enemies.Behaviours
{
    [Graph("Enemy")]
    public sealed class WaitNode : WaitNode<EnemyInfo>;
}

namespace Kalvo.Engine.Game.Nodes.Pets.Behaviours
{
    [Graph("Pet")]
    public sealed class WaitNode : WaitNode<PetInfo>;
}

namespace Kalvo.Engine.Game.Nodes.Buddies.Behaviours
{
    [Graph("Buddy")]
    public sealed class WaitNode : WaitNode<BuddyInfo>;
}
