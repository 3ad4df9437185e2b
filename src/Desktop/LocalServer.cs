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
    Task starting;
    GameServer? server;
    ServerReport? fault;

    LocalServer(int port)
    {
        options = new ServerOptions
        {
            Port = port,
            DataFolder = Path.Combine(Folders.Persistent, "server"),
            Log = text => Log.Write(LogType.Log, text),
            Warn = report => mainThread.Post(_ => ServicePopupComponent.Inform(Describe(report)), null),
        };
        starting = Task.Run(Open);
    }

    public override string Address => server?.Address ?? $"http://127.0.0.1:{options.Port}";

    public override string? Trouble => (fault ?? server?.Trouble) is { } report ? Describe(report) : null;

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
        starting.Wait();
        Task.Run(Close).Wait();
    }

    static string Describe(ServerReport report) => string.Format(CultureInfo.GetCultureInfo(Terms.Code), Terms.Get(report.Term), report.Values);

    async Task Open()
    {
        try
        {
            var port = server is null ? options.Port : new Uri(server.Address).Port;
            await Close();
            server = await GameServer.Start(options with { Port = port });
            fault = null;
        }
        catch (ServerException exception)
        {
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
