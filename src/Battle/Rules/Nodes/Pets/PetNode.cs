using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Pets;

/// <summary>What a pet can do. Most of it needs an owner who is still there.</summary>
[Graph("Pet")]
public abstract class PetNode : ActorNode<PetInfo>
{
    protected static bool IsOwnerPresent(PetInfo pet, GameState state) => state.Players.Contains(pet.Owner);

    protected static PetDescription Description(PetInfo pet, GameState state) => state.DescriptionsProvider.GetPet(pet.Id)!;

    /// <summary>How often the owner holds a perk.</summary>
    protected static int CountPerk(PetInfo pet, GameState state, PlayerPassiveAbility perk) => state.Players.Abilities[pet.Owner].Count(perk);

    /// <summary>The damage of the pet's level, without perks.</summary>
    protected static int BaseDamage(PetInfo pet, GameState state)
    {
        var description = Description(pet, state);
        return (int)(description.Levels[pet.Level].PetMod * state.DescriptionsProvider.GetPetDPS(description.Rarity)!.Levels[pet.Level].BaseDps);
    }

    /// <summary>The damage with what the owner's perk adds to it.</summary>
    protected static int Boost(PetInfo pet, GameState state, int damage) =>
        damage + (int)(state.DescriptionsProvider.Constants.SpiritAttackBoostPercent * CountPerk(pet, state, PlayerPassiveAbility.SpiritAttackBoost) * damage);

    protected static DamageAbility Elements(bool isLightning, bool isFreeze, bool isPoison, bool isFire) =>
        (isLightning ? DamageAbility.Lightning : 0) | (isFreeze ? DamageAbility.Freeze : 0)
        | (isPoison ? DamageAbility.Poison : 0) | (isFire ? DamageAbility.Fire : 0);
}
