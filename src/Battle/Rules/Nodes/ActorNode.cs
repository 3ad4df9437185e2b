using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes;

/// <summary>A node for one kind of actor. Each of its methods also gets the information about the actor whose turn it is.</summary>
public abstract class ActorNode<TInfo> : Node where TInfo : class
{
    public sealed override void OnEnter(InputSlot? slot, ExecuteContext context) => OnEnter(slot, Info(context), context);

    public sealed override void Execute(ExecuteContext context) => Execute(Info(context), context);

    public sealed override void OnExit(OutputSlot slot, ExecuteContext context) => OnExit(slot, Info(context), context);

    public sealed override void GetValue(OutputSlot slot, ExecuteContext context, ref SlotValue value) => GetValue(slot, Info(context), context, ref value);

    protected virtual void OnEnter(InputSlot? slot, TInfo info, ExecuteContext context) { }

    protected virtual void Execute(TInfo info, ExecuteContext context) { }

    protected virtual void OnExit(OutputSlot slot, TInfo info, ExecuteContext context) { }

    protected virtual void GetValue(OutputSlot slot, TInfo info, ExecuteContext context, ref SlotValue value) { }

    static TInfo Info(ExecuteContext context) => (TInfo)context.DataContext!;
}
