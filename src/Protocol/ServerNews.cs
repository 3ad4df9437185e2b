namespace Shared.Protocol;

/// <summary>What the player must hear of a server on this machine. Each has a text in the category "Server".</summary>
public enum ServerNews
{
    // It can't run, or can't keep what is won.
    Failed = 0, DiskFull = 1, CannotWrite = 2, InUse = 3, NewerVersion = 4, MissingFiles = 5,

    // It runs, but a saved game was damaged.
    GameRestored = 6, GameLost = 7, PlayerRestored = 8, PlayerLost = 9,

    // Another program uses the saved game, and the server waits.
    Busy = 10,
}
