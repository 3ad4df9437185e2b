using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Inputs;

namespace Game.Worlds;

/// <summary>All that the local player does to a battle besides steering. Each takes effect in the next tick.</summary>
public sealed class WorldPlayerInput(World world, WorldEngineController engine)
{
    const int TutorialWeaponDelay = 10;

    public void AddDebugAction(DebugActionInput.DebugAction action) => engine.AddInputInNextTick(new DebugActionInput { Action = action });

    public void SetHealth(int health, int totalHealth) =>
        engine.AddInputInNextTick(new PlayerHealthInput { Health = health, TotalHealth = totalHealth, PlayerIndex = world.PlayerIndex });

    public void AddAbility(PlayerPassiveAbility ability) =>
        engine.AddInputInNextTick(new AddPassiveAbilityInput { Ability = ability, PlayerIndex = world.PlayerIndex });

    public void RemoveAbility(PlayerPassiveAbility ability) =>
        engine.AddInputInNextTick(new RemovePassiveAbilityInput { Ability = ability, PlayerIndex = world.PlayerIndex });

    /// <summary>Drops a weapon in front of the door, a third of a second later.</summary>
    public void AddTutorialWeapon(int id) => engine.AddInputInNextTick(new AddWeaponInput { Id = id }, TutorialWeaponDelay);

    /// <summary>Keeps the door shut until <see cref="PlayerReadyToExit"/>.</summary>
    public void WaitPlayerToReadyToExit() => engine.AddInputInNextTick(new WaitToPlayerReadyToExitInput());

    public void PlayerReadyToExit() => engine.AddInputInNextTick(new PlayerReadyToExitInput());

    public void PlayerCanExitWithoutEnterDoor() => engine.AddInputInNextTick(new PlayerCanExitWithoutEnterDoorInput());
}
