namespace Journeys;

/// <summary>The base of tests that play the game. Each has a player, a server and a data folder of its own.</summary>
public abstract class Journey : IDisposable
{
    protected ScriptedPlayer Player { get; } = new(Setup.Current);

    protected TestServer Server => Player.Server;

    public virtual void Dispose()
    {
        Player.Dispose();
        GC.SuppressFinalize(this);
    }
}
