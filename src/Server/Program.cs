using System.Runtime.InteropServices;
using Server;

const string help = """
    Starts the game server on this machine.
      --port N         where it listens, on 127.0.0.1 only
      --data FOLDER    where accounts are kept
      --settings FILE  the settings document
      --bundle FILE    the game-data bundle
      --store-key FILE the key of the stand-in store
    """;

if (args is ["--help"])
{
    Console.WriteLine(help);
    return 0;
}

// The same folder as that of the server inside the game, so that both know the same accounts.
var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
using var end = new CancellationTokenSource();
var options = new ServerOptions
{
    DataFolder = Path.Combine(home, "Tolvane", "server"),
    Log = Console.WriteLine,
    Warn = Console.Error.WriteLine,
    Delayed = _ => Console.WriteLine("Another program is using the saved game. The server waits until that is done. Ctrl+C ends it."),
    Ending = end.Token,
};
foreach (var option in args.Chunk(2))
{
    options = option switch
    {
        ["--port", var text] when ushort.TryParse(text, out var port) => options with { Port = port },
        ["--data", var folder] => options with { DataFolder = folder },
        ["--settings", var file] => options with { SettingsPath = file },
        ["--bundle", var file] => options with { BundlePath = file },
        ["--store-key", var file] => options with { StoreKeyPath = file },
        _ => null,
    };
    if (options is null)
    {
        Console.Error.WriteLine($"\"{string.Join(' ', option)}\" is not understood.\n{help}");
        return 1;
    }
}

using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
try
{
    await using var server = await GameServer.Start(options);
    if (!server.IsOwn)
    {
        Console.WriteLine($"A server answers at {server.Address} already.");
        return 0;
    }

    Console.WriteLine($"Listening at {server.Address}. Ctrl+C ends it.");
    end.Token.WaitHandle.WaitOne();
    return 0;
}
catch (ServerException) when (end.IsCancellationRequested)
{
    return 0;
}
catch (ServerException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}

void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.Cancel();
}
