using Game;
using Platform;
using Server;

namespace Desktop;

/// <summary>The game's server inside this program, unless the settings name one that is not on this machine. It starts beside the window.</summary>
sealed class LocalServer : IDisposable
{
    readonly SynchronizationContext mainThread = SynchronizationContext.Current!;
    readonly Task<GameServer?> starting;

    public LocalServer()
    {
        var (host, folder) = (SettingsHelper.Host, Path.Combine(Folders.Persistent, "server"));
        starting = Task.Run(() => Start(host, folder));
    }

    /// <summary>Returns when the server listens, or is known not to.</summary>
    public void Wait() => starting.GetAwaiter().GetResult();

    public void Dispose()
    {
        if (starting.GetAwaiter().GetResult() is { } server) Task.Run(() => server.DisposeAsync().AsTask()).GetAwaiter().GetResult();
    }

    async Task<GameServer?> Start(string host, string folder)
    {
        try
        {
            if (!Uri.TryCreate(host, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
                throw new ServerException($"\"{host}\" in the settings is no address of a server.");
            if (!address.IsLoopback) return null;

            return await GameServer.Start(new ServerOptions
            {
                Port = address.Port,
                DataFolder = folder,
                Log = text => Log.Write(LogType.Log, text),
                Warn = text => Tell(LogType.Warning, text),
            });
        }
        catch (ServerException exception)
        {
            Tell(LogType.Error, exception.Message);
            return null;
        }
    }

    void Tell(LogType type, string text)
    {
        Log.Write(type, text);
        mainThread.Post(_ => Dialogs.Show("Tolvane", text), null);
    }
}
