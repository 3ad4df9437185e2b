using Shared.Protocol.Lobby.Base;

namespace Server.Players;

/// <summary>Account levels, and the end of every call that may have changed what a player owns.</summary>
static class Levels
{
    /// <summary>The last level of the settings is an end mark that nobody reaches.</summary>
    public static int MaxXp(this Player player) =>
        player.Settings.Levelups.Count == 0 ? int.MaxValue : player.Settings.Levelups.Max(row => row.CumulativeXp) - 1;

    /// <summary>
    /// Writes all changes into the answer, then gains the levels that the experience has reached, each with a delta of its own.
    /// An answer that has its deltas already stays as it is, so a handler that must know the outcome can do it early.
    /// </summary>
    public static void WriteDeltas(this Player player, InventoryUpdatedResponse answer)
    {
        if (answer.Levelups is not null)
            return;

        answer.InventoryDelta = player.Inventory.CloseDelta();
        answer.Levelups = player.GainLevels();
    }

    /// <summary>Gains the levels that the experience has reached. The delta must be closed before, or it would count as the first level's reward.</summary>
    public static List<LevelupDto> GainLevels(this Player player)
    {
        var levelups = new List<LevelupDto>();
        foreach (var level in player.Settings.Levelups.OrderBy(row => row.CumulativeXp).SkipLast(1))
        {
            if (level.Level <= player.Character.Level || level.CumulativeXp > player.Character.Xp)
                continue;

            player.Character.Level = level.Level;
            player.State.LevelStart = level.CumulativeXp;
            player.GiveReward(level.BundleGroup, scaleGold: false);
            player.ReachLevel(level.Level);
            levelups.Add(new LevelupDto { GainedLevel = level.Level, InventoryDelta = player.Inventory.CloseDelta() });
        }

        return levelups;
    }

    /// <summary>An update may have changed how much experience a level takes. The player keeps the level, and what was earned since its start.</summary>
    public static void FollowLevelCurve(this Player player)
    {
        var (character, state) = (player.Character, player.State);
        if (player.Settings.Levelups.Find(row => row.Level == character.Level) is not { CumulativeXp: var start } || start > player.MaxXp())
            return;

        var earned = Math.Max(character.Xp - (state.LevelStart ?? start), 0);
        character.Xp = Math.Min(start + earned, player.MaxXp());
        state.LevelStart = start;
        player.GainLevels();
    }

    /// <summary>Finishes an answer with a null delta, for changes that the client has received before.</summary>
    public static void LeaveDeltaOut(this InventoryUpdatedResponse answer) => answer.Levelups = [];
}
