namespace Server.Players;

/// <summary>
/// The states of the players who called last, just as they are stored: to read a state from its text costs more than most calls themselves. A unit of
/// work takes a state out and gives it back only after its transaction has succeeded, so what a refused call has changed is never seen again.
/// </summary>
sealed class RecentStates
{
    const int Most = 64;

    readonly Dictionary<ObjectId, (string Text, PlayerState State)> kept = [];

    /// <summary>Null unless the account's state was last stored as just this text.</summary>
    public PlayerState? Take(ObjectId account, string text) => kept.Remove(account, out var found) && found.Text == text ? found.State : null;

    public void Keep(PlayerState state, string text)
    {
        if (kept.Count >= Most)
            Clear();
        kept[state.AccountId] = (text, state);
    }

    public void Clear() => kept.Clear();
}
