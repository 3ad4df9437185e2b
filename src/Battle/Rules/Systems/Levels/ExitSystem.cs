using Kalvo.Engine.ECS.Entities;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Kalvo.Engine.Game.Systems.Levels;

/// <summary>Ends the run: lost when no hero is alive, won when one walks out of the finished level, or after a while if nobody has to walk out.</summary>
public sealed class ExitSystem : ISystem, ISystemInitialize
{
    Matcher<PlayerFilter> playerMatcher = null!;

    public void OnInitialize(EngineContext context, GameState state) => playerMatcher = state.Players.CreateMatcher<PlayerFilter>();

    public void OnTick(EngineContext context, GameState gameState, int tick)
    {
        using var players = playerMatcher.Select(gameState, out var filter);
        if (players.Count == 0)
            context.State.Exit(ExitReason.Fail);
        else if (!context.State.IsExited && IsWayFree(gameState) && (IsTimeToLeave(gameState) || IsAnyoneAtDoor(gameState, players, filter)))
            context.State.Exit(ExitReason.Success);

        if (context.State.IsExited && gameState.Output.IsGenerate)
            Report(gameState, context.State.ExitState);
    }

    static bool IsAnyoneAtDoor(GameState state, Selection players, PlayerFilter filter)
    {
        foreach (var player in players)
            if (state.Physics.IsContactedWith(filter.Physics[player.Index].Body, PhysicBodyOwnerType.ExitDoorSensor))
                return true;
        return false;
    }

    static bool IsWayFree(GameState state) =>
        state.StateData.IsFinished && !state.StateData.Flags.IsWaitToPlayerReadyToExit() && state.IsCleared();

    static bool IsTimeToLeave(GameState state)
    {
        var isAllowed = state.StateData.Flags.IsCanExitWithoutEnterDoor() || state.Configuration.Modifiers.IsCanExitWithoutEnterDoor;
        return isAllowed && state.Enemies.Npcs.Count == 0 && --state.StateData.RemainingTickToExitWithoutEnterDoor < 1;
    }

    static void Report(GameState state, ExitReason reason)
    {
        var output = state.Output.Enqueue<ExitOutput>();
        output.Reason = reason;
        if (reason != ExitReason.Success)
            return;

        output.Gold = state.Configuration.Modifiers.Coins;
        output.Experience = state.Configuration.Modifiers.Experience;
        output.ArmorsId = [.. state.StateData.ArmorIds];
        output.WeaponsId = [.. state.StateData.WeaponIds];
        output.TotemsId = [.. state.StateData.TotemsId];
        output.Pets = [.. state.StateData.Pets];
    }

    [Exclude(typeof(DieComponent))]
    public sealed class PlayerFilter
    {
        public PhysicComponent[] Physics = null!;
    }
}
