namespace Game.Worlds;

/// <summary>False from the first stage of a session to its end. If it is false when the game starts, a session was interrupted.</summary>
public sealed class SessionIsNewGameModel : WorldStatModel<bool>
{
    public bool IsNewGame => Subscriber.Current;

    public void MarkNotNew() => Subscriber.Current = false;

    public void Reset() => Subscriber.Current = true;

    protected override PersistenceValueSubscriber<bool> GetSubscriber() => OwnValue(true);
}
