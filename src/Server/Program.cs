using System.Runtime.InteropServices;
using Server;

var data = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Tolvane", "server");
string Option(string name, string otherwise) => Array.IndexOf(args, "--" + name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : otherwise;

if (args.Contains("--help") || !int.TryParse(Option("port", $"{ServerOptions.DefaultPort}"), out var port))
{
    Console.WriteLine("""
        Starts the game server on this machine.
          --port N         where it listens, on 127.0.0.1 only
          --data FOLDER    where accounts are kept
          --settings FILE  the settings document
          --bundle FILE    the game-data bundle
        """);
    return 1;
}

var options = new ServerOptions
{
    Port = port,
    DataFolder = Option("data", data),
    SettingsPath = Option("settings", ServerOptions.ShippedSettings),
    BundlePath = Option("bundle", ServerOptions.ShippedBundle),
    Log = Console.WriteLine,
};

try
{
    await using var server = await GameServer.Start(options);
    if (server.Notice is not null) Console.WriteLine(server.Notice);
    if (!server.IsOwn)
    {
        Console.WriteLine($"A server answers at {server.Address} already.");
        return 0;
    }

    Console.WriteLine($"Listening at {server.Address}. Ctrl+C ends it.");
    var end = new TaskCompletionSource();
    void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true;
        end.TrySetResult();
    }

    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    await end.Task;
    return 0;
}
catch (ServerException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
