using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Server.Http;
using Server.OrvellId;
using Server.Players;
using Shared.Protocol;

namespace Server;

/// <summary>
/// The game's backend in one small server, on this machine only. A second start on the same port finds the server that runs already and uses it.
/// When the program that owns it ends, the next one that shares it takes over.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    const int MaxBodySize = 1 << 20;

    static readonly TimeSpan WatchPeriod = TimeSpan.FromSeconds(0.5), PortTimeout = TimeSpan.FromSeconds(10);

    readonly ServerOptions options;
    readonly Task<GameFiles> files;
    readonly CancellationTokenSource disposed = new();
    Task watching = Task.CompletedTask;
    WebApplication? web;
    ServerContext? context;
    RequestGate? gate;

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

    /// <summary>Throws a <see cref="ServerException"/> when the server can't run.</summary>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = new GameServer(options);
        var waiting = Stopwatch.StartNew();
        while (!await server.TryListen())
        {
            var isOurs = await server.IsAnswerOurs();
            if (isOurs == true)
            {
                server.watching = server.TakeOverWhenItEnds();
                break;
            }

            if (isOurs == false || waiting.Elapsed >= PortTimeout)
                throw new ServerException($"Port {options.Port} is taken by another program. Choose another one in the settings.");

            // A silent listener may be a server that is shutting down: it keeps the port until its data is closed.
            await Task.Delay(WatchPeriod);
        }

        return server;
    }

    public async ValueTask DisposeAsync()
    {
        if (disposed.IsCancellationRequested) return;

        await disposed.CancelAsync();
        await watching;

        // The port is given back last: whoever takes over finds the data closed.
        gate?.Close();
        context?.Dispose();
        if (web is not null) await web.DisposeAsync();
    }

    /// <summary>
    /// For tests: changes a device's player in one transaction, registering the device first if it is new. Level-ups and power follow by themselves;
    /// a running client learns of the change only with its next profile. Returns the character's id.
    /// </summary>
    internal ObjectId EditPlayer(string deviceId, Action<Player> edit) => EditPlayer(work => work.Register(deviceId), edit);

    /// <summary>The same for a character that exists.</summary>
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

    /// <summary>False when the port is taken. The data is opened only behind the port, so that two starts at once never both open it.</summary>
    async Task<bool> TryListen()
    {
        var app = BuildWeb();
        var ready = new TaskCompletionSource<RequestGate>(TaskCreationOptions.RunContinuationsAsynchronously);
        app.Run(async http => await (await ready.Task).Handle(http));
        try
        {
            await app.StartAsync();
            Address = app.Urls.Single();
            context = new ServerContext(options, await files, Address);
            gate = new RequestGate(context);
            ready.SetResult(gate);
            web = app;
            return true;
        }
        catch (Exception exception)
        {
            ready.SetCanceled();
            await app.DisposeAsync();
            if (exception.InnerException is AddressInUseException) return false;

            throw exception as ServerException ?? new ServerException($"The game server can't start: {exception.Message}", exception);
        }
    }

    /// <summary>It reads no configuration, so no file or variable of the environment can open it to the network.</summary>
    WebApplication BuildWeb()
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddSingleton<IHostLifetime, ManualLifetime>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MaxBodySize;
            kestrel.Listen(IPAddress.Loopback, options.Port);
        });
        return builder.Build();
    }

    /// <summary>A server of ours tells its time with every answer, even with the one to an address that it doesn't know. Null without an answer.</summary>
    async Task<bool?> IsAnswerOurs()
    {
        using var client = new System.Net.Http.HttpClient(new System.Net.Http.SocketsHttpHandler { UseProxy = false }) { Timeout = PortTimeout };
        try
        {
            using var answer = await client.GetAsync(Address);
            return answer.Headers.Contains(ServerHeaders.Time);
        }
        catch (Exception exception) when (exception is System.Net.Http.HttpRequestException or OperationCanceledException)
        {
            return null;
        }
    }

    async Task TakeOverWhenItEnds()
    {
        try
        {
            do await Task.Delay(WatchPeriod, disposed.Token);
            while (await IsPortTaken() || !await TryListen());

            options.Log("The other game has ended; its server goes on here.");
        }
        catch (OperationCanceledException)
        {
            // This program has ended first.
        }
        catch (ServerException exception)
        {
            options.Warn(exception.Message);
        }
    }

    /// <summary>Far cheaper than building a web server only to learn that it can't listen.</summary>
    async Task<bool> IsPortTaken()
    {
        using var probe = new TcpClient();
        try
        {
            await probe.ConnectAsync(IPAddress.Loopback, options.Port, disposed.Token);
            return true;
        }
        catch (SocketException)
        {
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
