using System.Collections.Concurrent;
using System.Globalization;
using Game;
using Platform;
using Server;

namespace Desktop;

/// <summary>The game's server inside this program. It starts beside the window.</summary>
sealed class LocalServer : OwnServer, IDisposable
{
    readonly SynchronizationContext mainThread = SynchronizationContext.Current!;
    readonly ServerOptions options;

    /// <summary>All ports that the game has been told. A call to any of them reaches the server, even if that has another port by now.</summary>
    readonly ConcurrentDictionary<int, bool> ports = new();

    readonly CancellationTokenSource ending = new();
    Task starting;
    GameServer? server;
    ServerReport? fault, delay;

    LocalServer(int port)
    {
        options = new ServerOptions
        {
            Port = port,
            DataFolder = Path.Combine(Folders.Persistent, "server"),
            Log = text => Log.Write(LogType.Log, text),
            Delayed = report => delay = report,
            Ending = ending.Token,
            Warn = report => mainThread.Post(_ => ServicePopupComponent.Inform(Describe(report)), null),
        };
        starting = Task.Run(Open);
        WebCall.Connector = Connect;
    }

    public override string Address
    {
        get
        {
            var address = server?.Address ?? $"http://127.0.0.1:{options.Port}";
            ports[new Uri(address).Port] = true;
            return address;
        }
    }

    public override string? Trouble => (fault ?? server?.Trouble) is { } report ? Describe(report) : null;

    public override string? Delay => delay is { } report ? Describe(report) : null;

    /// <summary>None when the settings name a server that is not on this machine.</summary>
    public static LocalServer? OfSettings()
    {
        var isAddress = Uri.TryCreate(SettingsHelper.HostSetting, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";
        if (!isAddress)
            Log.Write(LogType.Error, $"\"{SettingsHelper.HostSetting}\" in the settings is no address of a server; the game uses its own.");
        return isAddress && !address!.IsLoopback ? null : new LocalServer(isAddress ? address!.Port : 0);
    }

    public override Task Start()
    {
        if (starting.IsCompleted && Trouble != null)
            starting = Task.Run(Open);
        return starting;
    }

    public void Dispose()
    {
        ending.Cancel();
        starting.Wait();
        Task.Run(Close).Wait();
        WebCall.Connector = null;
    }

    Task<Stream>? Connect(int port, CancellationToken cancellation) =>
        !ports.ContainsKey(port) ? null : server?.Connect(cancellation) ?? Task.FromException<Stream>(new IOException("The game's server doesn't run."));

    static string Describe(ServerReport report) => string.Format(CultureInfo.GetCultureInfo(Terms.Code), Terms.Get(report.Term), report.Values);

    async Task Open()
    {
        try
        {
            var port = server is null ? options.Port : new Uri(server.Address).Port;
            delay = null;
            await Close();
            server = await GameServer.Start(options with { Port = port });
            fault = null;
        }
        catch (ServerException exception)
        {
            // A player who has closed the window needs no server any more, so this is no error.
            if (!ending.IsCancellationRequested)
                Log.Write(LogType.Error, exception.Message);
            fault = exception.Report;
        }
    }

    async Task Close()
    {
        if (server != null)
            await server.DisposeAsync();
        server = null;
    }
}
