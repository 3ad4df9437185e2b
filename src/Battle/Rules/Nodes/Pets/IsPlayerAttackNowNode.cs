using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Pets.States;

/// <summary>Whether the owner attacks or, with <see cref="Value"/> false, whether it does not. False in both cases when it is gone.</summary>
[Category(Categories.States)]
public sealed class IsPlayerAttackNowNode : PetNode
{
    [Slot(0)] public readonly OutputSlot<bool> IsPlayerAttackNow = new();
    [Field(0)] public bool Value;

    protected override void GetValue(OutputSlot slot, PetInfo pet, ExecuteContext context, ref SlotValue value)
    {
        var players = context.GameState.Players;
        var isAttacking = players.Attacks.Contains(pet.Owner) && !players.StopAttacks.Contains(pet.Owner);
        value.AsBool = players.Contains(pet.Owner) && isAttacking == Value;
    }
}
