using Kalvo.Engine.Descriptions;
using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components.Loots;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Loots;

/// <summary>Takes one kind of loot off the floor. Nobody has to walk to it: all of it is received when the door is ready.</summary>
public abstract class ReceiverSystem : ISystem
{
    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var loots = gameState.Loots.Loots.Owners(gameState);
        foreach (var id in loots)
        {
            var loot = gameState.Loots.Loots[id];
            if (!Takes(loot.Type) || !HasArrived(gameState, id))
                continue;

            Receive(gameState, loot);
            gameState.Remove(id);
        }
    }

    protected abstract bool Takes(LootType type);

    protected abstract void Receive(GameState gameState, LootComponent loot);

    protected virtual bool HasArrived(GameState gameState, EntityId loot) => gameState.StateData.IsReadyToOpenDoor;
}

/// <summary>Loot that flies to the heroes after a while, even in the middle of the fight.</summary>
public abstract class FlyingLootReceiverSystem(LootType taken) : ReceiverSystem
{
    protected override bool Takes(LootType type) => type == taken;

    protected override bool HasArrived(GameState gameState, EntityId loot)
    {
        var flights = gameState.Loots.Lifetimes;
        return flights.Contains(loot) && (--flights.RawComponents[loot.Index].Ticks < 1 || base.HasArrived(gameState, loot));
    }
}

public sealed class HeartsReceiverSystem() : FlyingLootReceiverSystem(LootType.Heart)
{
    protected override void Receive(GameState gameState, LootComponent loot) => HeartHelpers.ApplyHeartsToPlayers(gameState, loot.Count);
}

/// <summary>Every living hero gets the whole of the experience.</summary>
public sealed class ExperienceReceiverSystem() : FlyingLootReceiverSystem(LootType.Experience)
{
    protected override void Receive(GameState gameState, LootComponent loot)
    {
        foreach (var hero in gameState.Players)
            if (!gameState.Players.Dies.Contains(hero))
                AddExperience(gameState, hero, loot.Count);
    }

    static void AddExperience(GameState gameState, EntityId hero, int count)
    {
        var total = gameState.Players.Experiences.RawComponents[hero.Index].Experience += count;
        if (!gameState.Output.IsGenerate)
            return;

        var output = gameState.Output.Enqueue<PlayerExperienceOutput>();
        output.Player = hero;
        output.Experience = total;
    }
}

/// <summary>Keys are only taken off the floor: the output of their drop has reported them already.</summary>
public sealed class KeysReceiverSystem : ReceiverSystem
{
    protected override bool Takes(LootType type) => type is >= LootType.CommonKey and <= LootType.MythicKey;

    protected override void Receive(GameState gameState, LootComponent loot)
    {
    }
}

/// <summary>Notes the equipment that the heroes take along, one entry for each loot.</summary>
public sealed class EquipmentReceiverSystem : ReceiverSystem
{
    protected override bool Takes(LootType type) => type is LootType.Weapon or LootType.Armor or LootType.Totem or LootType.Pet;

    protected override void Receive(GameState gameState, LootComponent loot)
    {
        var collected = loot.Type switch
        {
            LootType.Weapon => gameState.StateData.WeaponIds,
            LootType.Armor => gameState.StateData.ArmorIds,
            LootType.Totem => gameState.StateData.TotemsId,
            _ => gameState.StateData.Pets,
        };
        collected.Add(loot.Id);
    }
}
