namespace Kalvo.Engine.Game.Helpers;

/// <summary>Whether a room still has fighters. Traps and characters don't count; dying enemies count until they are removed.</summary>
public static class RoomHelper
{
    public static bool HasFighters(this GameState state) => state.Enemies.Count > state.Enemies.IgnoreToExit.Count;

    /// <summary>No fighter is there, and nobody is on the way.</summary>
    public static bool IsCleared(this GameState state) => !state.HasFighters() && state.Spawns.Count == 0;
}
