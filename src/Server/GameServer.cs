using System.Net;
using System.Net.Sockets;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Server.Http;

namespace Server;

/// <summary>Why a server could not start, in words for the player.</summary>
public sealed class ServerException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>
/// The game's servers in small, on this machine only. A second start on the same port finds the server that runs already and uses it.
/// When the program that owns it ends, the next one that shares it takes over.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly ServerOptions options;
    readonly CancellationTokenSource disposed = new();
    Task watching = Task.CompletedTask;
    WebApplication? web;
    Realm? realm;
    Door? door;

    GameServer(ServerOptions options) => this.options = options;

    /// <summary>The base address of all calls, without a slash at its end.</summary>
    public string Address { get; private set; } = "";

    /// <summary>The base address of the account service; it ends with a slash.</summary>
    public string AccountServiceAddress => $"{Address}{AccountService.Path}";

    /// <summary>False while another program's server answers at this address.</summary>
    public bool IsOwn => web is not null;

    /// <summary>Something that the player must be told, such as a damaged database.</summary>
    public string? Notice => realm?.Database.Notice;

    /// <summary>Throws a <see cref="ServerException"/> when the server can't run.</summary>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = new GameServer(options);
        if (await server.TryListen()) return server;

        server.Address = $"http://127.0.0.1:{options.Port}";
        if (!await AnswersAt(server.Address)) throw new ServerException($"Port {options.Port} is taken by another program. Choose another one in the settings.");

        server.watching = server.TakeOverWhenItEnds();
        return server;
    }

    public async ValueTask DisposeAsync()
    {
        if (disposed.IsCancellationRequested) return;

        await disposed.CancelAsync();
        await watching;

        // The port is given back last: whoever takes over finds the data closed.
        door?.Close();
        realm?.Dispose();
        if (web is not null) await web.DisposeAsync();
    }

    /// <summary>False when the port is taken. The data is opened only behind the port, so that no two servers ever share it.</summary>
    async Task<bool> TryListen()
    {
        var builder = WebApplication.CreateSlimBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Logging.ClearProviders();
        builder.Services.AddSingleton<IHostLifetime, OwnersLifetime>();
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = 1 << 20;
            kestrel.Listen(IPAddress.Loopback, options.Port);
        });

        var app = builder.Build();
        var opening = new TaskCompletionSource<Door>(TaskCreationOptions.RunContinuationsAsynchronously);
        app.Run(async http => await (await opening.Task).Handle(http));
        try
        {
            await app.StartAsync();
        }
        catch (IOException exception) when (exception.InnerException is AddressInUseException or SocketException)
        {
            await app.DisposeAsync();
            return false;
        }

        try
        {
            Address = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
            realm = new Realm(options, Address);
            door = new Door(realm);
            web = app;
            opening.SetResult(door);
            return true;
        }
        catch (Exception exception)
        {
            opening.SetException(exception);
            await app.DisposeAsync();
            throw exception as ServerException ?? new ServerException($"The game server can't start: {exception.Message}", exception);
        }
    }

    async Task TakeOverWhenItEnds()
    {
        while (!disposed.IsCancellationRequested)
            try
            {
                await Task.Delay(500, disposed.Token);
                if (!await TryListen()) continue;

                options.Log("The other game has ended; its server goes on here.");
                return;
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (ServerException exception)
            {
                options.Log(exception.Message);
                return;
            }
    }

    static async Task<bool> AnswersAt(string address)
    {
        using var client = new System.Net.Http.HttpClient { Timeout = TimeSpan.FromSeconds(5) };
        try
        {
            using var body = new System.Net.Http.StringContent("{}", Encoding.UTF8, "application/json");
            using var answer = await client.PostAsync($"{address}/lobby/api/v1/diagnostics/ping", body);
            return answer.Headers.Contains(Door.TimeHeader);
        }
        catch (Exception exception) when (exception is System.Net.Http.HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }

    /// <summary>The program that starts the server decides when it ends, not the console.</summary>
    sealed class OwnersLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellation) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellation) => Task.CompletedTask;
    }
}
