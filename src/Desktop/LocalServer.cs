using Game;
using Platform;
using Server;

namespace Desktop;

/// <summary>The game's server inside this program, unless the settings name one that is not on this machine. It starts beside the window.</summary>
sealed class LocalServer : IDisposable
{
    readonly Task<GameServer>? starting;

    public LocalServer()
    {
        var address = new Uri(SettingsHelper.Host);
        if (!address.IsLoopback) return;

        var options = new ServerOptions
        {
            Port = address.Port,
            DataFolder = Path.Combine(Folders.Persistent, "server"),
            Log = text => Log.Write(LogType.Log, text),
        };
        starting = Task.Run(() => GameServer.Start(options));
    }

    /// <summary>Returns when the server listens. What the player must know of it is said in a dialog.</summary>
    public void Wait()
    {
        try
        {
            if (starting?.GetAwaiter().GetResult().Notice is { } notice) Dialogs.Show("Tolvane", notice);
        }
        catch (ServerException exception)
        {
            Log.Write(LogType.Error, exception.Message);
            Dialogs.Show("Tolvane", exception.Message);
        }
    }

    public void Dispose()
    {
        if (starting is { IsCompletedSuccessfully: true }) Task.Run(async () => await starting.Result.DisposeAsync()).GetAwaiter().GetResult();
    }
}
