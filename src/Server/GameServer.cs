using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Server.Http;
using Server.OrvellId;
using Server.Players;
using Shared.Protocol;

namespace Server;

/// <summary>
/// The game's backend in one small server, on this machine only. A data folder has one server: a second start on it finds the one that runs and uses
/// that. When the program that owns it ends, the next one that shares it takes over.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    const int MaxBodySize = 1 << 20;

    static readonly TimeSpan WatchPeriod = TimeSpan.FromSeconds(0.5), RetryPeriod = TimeSpan.FromSeconds(2), StartTimeout = TimeSpan.FromSeconds(10);
    static readonly TimeSpan ConnectPeriod = TimeSpan.FromSeconds(0.1), TakeOverTimeout = TimeSpan.FromSeconds(5);

    readonly ServerOptions options;
    readonly Task<GameFiles> files;
    readonly CancellationTokenSource disposed = new();
    Task watching = Task.CompletedTask;
    FolderLock? folder;
    WebApplication? web;
    ServerContext? context;
    RequestGate? gate;
    ServerReport? failure;

    GameServer(ServerOptions options)
    {
        this.options = options;
        Address = $"http://{IPAddress.Loopback}:{options.Port}";

        // In parallel with the start of the web server, which takes as long.
        files = Task.Run(() => new GameFiles(options));
    }

    /// <summary>The base address of all calls, without a slash at its end.</summary>
    public string Address { get; private set; }

    /// <summary>The base address of the account service; it ends with a slash.</summary>
    public string AccountServiceAddress => Address + AccountService.Path;

    /// <summary>False while another program's server answers at this address.</summary>
    public bool IsOwn => web is not null;

    /// <summary>Why this server could not take over, or what keeps it from saving; null while all is well.</summary>
    public ServerReport? Trouble => failure ?? (context?.Trouble is { } trouble ? new(trouble) : null);

    /// <summary>
    /// Opens a connection to the server of this folder, wherever it listens by now, and sends nothing before it has proved itself. When another program
    /// that had it has just ended, this one takes over meanwhile.
    /// </summary>
    public async Task<Stream> Connect(CancellationToken cancellation)
    {
        for (var waiting = Stopwatch.StartNew(); ; await Task.Delay(ConnectPeriod, cancellation))
            try
            {
                // The other program may have ended, and a third one have begun elsewhere.
                return await FolderProof.Connect(options.DataFolder, IsOwn ? new Uri(Address) : FolderProof.Announced(options.DataFolder), cancellation);
            }
            catch (Exception exception) when (
                exception is IOException or UnauthorizedAccessException or SocketException && Trouble is null && waiting.Elapsed < TakeOverTimeout)
            {
                // The folder is between two servers.
            }
    }

    /// <summary>Throws a <see cref="ServerException"/> when the server can't run.</summary>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = new GameServer(options);
        var waiting = Stopwatch.StartNew();
        while (!await server.TryOpen())
        {
            if (await FolderProof.FindServer(options.DataFolder) is { } address)
            {
                server.Address = address;
                server.watching = server.TakeOverWhenItEnds();
                break;
            }

            // It may be starting, or closing its data.
            if (waiting.Elapsed >= StartTimeout || options.Ending.IsCancellationRequested)
                throw new ServerException(ServerNews.InUse, $"{options.DataFolder} belongs to a server that does not answer.");

            await Task.Delay(WatchPeriod);
        }

        return server;
    }

    public async ValueTask DisposeAsync()
    {
        if (disposed.IsCancellationRequested)
            return;

        await disposed.CancelAsync();
        await watching;
        await Close();
    }

    /// <summary>
    /// For tests: changes a device's player in one transaction, registering the device first if it is new. Level-ups and power follow by themselves;
    /// a running client learns of the change only with its next profile. Returns the character's id.
    /// </summary>
    internal ObjectId EditPlayer(string deviceId, Action<Player> edit) => EditPlayer(work => work.Register(deviceId), edit);

    /// <summary>For tests: changes a character that exists, in one transaction.</summary>
    internal void EditPlayer(ObjectId characterId, Action<Player> edit) =>
        EditPlayer(work => work.FindPlayer(characterId) ?? throw new ArgumentException($"There is no character {characterId}."), edit);

    ObjectId EditPlayer(Func<UnitOfWork, Player> find, Action<Player> edit)
    {
        var own = context ?? throw new InvalidOperationException("The accounts belong to another program's server.");
        own.Switches.Refresh();
        lock (own.Database.Lock)
        {
            var id = own.Run(work =>
            {
                var player = find(work);
                player.CatchUp();
                edit(player);
                player.Inventory.CloseDelta();
                player.GainLevels();
                return player.Id;
            });

            // The test may keep what it was shown, and that must not change with later calls.
            own.RecentStates.Clear();
            return id;
        }
    }

    /// <summary>False when another server has the folder.</summary>
    async Task<bool> TryOpen()
    {
        var ready = new TaskCompletionSource<RequestGate>(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            folder = FolderLock.TryTake(Path.Combine(options.PrepareDataFolder(), "lock"));
            if (folder is null)
                return false;

            web = await Listen(new Uri(Address).Port, ready.Task) ?? await Listen(port: 0, ready.Task);
            Address = web!.Urls.Single();
            context = new ServerContext(options, await files, Address);
            gate = new RequestGate(context);
            FolderProof.Announce(options.DataFolder, Address);
            ready.SetResult(gate);
            return true;
        }
        catch (Exception exception)
        {
            ready.SetCanceled();
            await Close();
            if (exception is ServerException)
                throw;

            var news = ServerException.FindStorageFault(exception, options.DataFolder) ?? ServerNews.Failed;
            throw new ServerException(news, $"The game server can't start: {exception.Message}", exception);
        }
    }

    /// <summary>The folder is given back last, so that the next server finds the data closed and the port free.</summary>
    async Task Close()
    {
        gate?.Close();
        context?.Dispose();
        if (web is not null)
            await web.DisposeAsync();
        folder?.Dispose();
        gate = null;
        context = null;
        web = null;
        folder = null;
    }

    /// <summary>Null when the port can't be had: the game of another user has it, or the system keeps it for others.</summary>
    async Task<WebApplication?> Listen(int port, Task<RequestGate> ready)
    {
        var app = BuildWeb(port);
        app.Run(http => Serve(http, ready));
        try
        {
            await app.StartAsync();
            return app;
        }
        catch (Exception exception) when (port != 0 && exception is SocketException or IOException { InnerException: AddressInUseException })
        {
            await app.DisposeAsync();
            options.Log($"Port {port} can't be used, so the server takes a free one: {exception.Message}");
            return null;
        }
    }

    /// <summary>If the server fails to start after all, it sends no answer: after an error, a client would give its call up.</summary>
    static async Task Serve(HttpContext http, Task<RequestGate> ready)
    {
        try
        {
            await (await ready).Handle(http);
        }
        catch (OperationCanceledException)
        {
            http.Abort();
        }
    }

    /// <summary>It reads no configuration, so no file or variable of the environment can open it to the network.</summary>
    WebApplication BuildWeb(int port)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddSingleton<IHostLifetime, ManualLifetime>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MaxBodySize;
            kestrel.Listen(IPAddress.Loopback, port);
        });
        return builder.Build();
    }

    /// <summary>After a failure it tries again, since the game may hold calls that wait to be saved until the disk has room.</summary>
    async Task TakeOverWhenItEnds()
    {
        try
        {
            do
                await Task.Delay(failure is null ? WatchPeriod : RetryPeriod, disposed.Token);
            while (!await TryTakeOver());

            options.Log($"The other server has ended; the game goes on at {Address}.");
        }
        catch (OperationCanceledException)
        {
            // This program has ended first.
        }
    }

    async Task<bool> TryTakeOver()
    {
        try
        {
            var isOpen = await TryOpen();
            failure = null;
            return isOpen;
        }
        catch (ServerException exception)
        {
            if (failure?.News != exception.Report.News)
                options.Log(exception.Message);
            failure = exception.Report;
            return false;
        }
    }

    /// <summary>The program that starts the server decides when it ends, not the console.</summary>
    sealed class ManualLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellation) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellation) => Task.CompletedTask;
    }
}
