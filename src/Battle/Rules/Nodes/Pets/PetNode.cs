using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Pets;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Graphs;

namespace Kalvo.Engine.Game.Nodes.Pets;

/// <summary>What a pet can do. Most of it needs an owner who is still there.</summary>
[Graph("Pet")]
public abstract class PetNode : ActorNode<PetInfo>, ICompanionKind<PetInfo>
{
    public static float SizeOf(PetInfo pet, GameState state) => state.DescriptionsProvider.GetPet(pet.Id)!.Size;

    public static MoveAbility MoveAbilityOf(PetInfo pet, GameState state) => state.DescriptionsProvider.GetPet(pet.Id)!.MoveAbility;

    public static EntityId OwnerOf(PetInfo pet) => pet.Owner;

    public static EntityId TargetOf(PetInfo pet) => pet.StateComponent.TargetId;

    public static Point2F? TargetPositionOf(PetInfo pet, GameState state) => PositionHelper.Find(state, TargetOf(pet));

    public static bool TryFindTarget(PetInfo pet, GameState state, EntityList enemies, bool ignoreObstacle, float distance)
    {
        var isFound = FindTargetHelper.FindPetTarget(state, enemies, pet.EntityId, ignoreObstacle, distance);
        if (isFound)
            pet.StateComponent.TargetId = state.Pets.Targets[pet.EntityId].Target;
        return isFound;
    }

    public static bool TryPickPlace(GameState state, float radius, ref Point2F place, MoveAbility ability) =>
        PetHelper.GetRandomPosition(state, radius, ref place, ability);

    public static void StoreWay(PetInfo pet, GameState state, List<Point2F> path, Point2F goal) =>
        state.Pets.MoveTargets[pet.EntityId] = new PetMoveTargetComponent { TargetPoint = goal, Path = path };

    /// <summary>Whether both its owner and its target are still there.</summary>
    internal static bool IsReadyToAttack(PetInfo pet, GameState state) => state.Players.Contains(pet.Owner) && state.Enemies.Contains(TargetOf(pet));

    /// <summary>How often the owner holds a perk.</summary>
    internal static int CountPerk(PetInfo pet, GameState state, PlayerPassiveAbility perk) => state.Players.Abilities[pet.Owner].Count(perk);

    /// <summary>The damage of the pet's level and an offset, with what the owner's perk adds to both.</summary>
    internal static int Damage(PetInfo pet, GameState state, int offset)
    {
        var provider = state.DescriptionsProvider;
        var description = provider.GetPet(pet.Id)!;
        var damage = offset + (int)(description.Levels[pet.Level].PetMod * provider.GetPetDPS(description.Rarity)!.Levels[pet.Level].BaseDps);
        return damage + (int)(provider.Constants.SpiritAttackBoostPercent * CountPerk(pet, state, PlayerPassiveAbility.SpiritAttackBoost) * damage);
    }

    internal static DamageAbility Elements(bool isLightning, bool isFreeze, bool isPoison, bool isFire) =>
        (isLightning ? DamageAbility.Lightning : 0) | (isFreeze ? DamageAbility.Freeze : 0)
        | (isPoison ? DamageAbility.Poison : 0) | (isFire ? DamageAbility.Fire : 0);
}
