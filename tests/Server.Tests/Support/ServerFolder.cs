using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Newtonsoft.Json;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Json;
using Shared.Types.Enums;

namespace Server.Tests;

/// <summary>A folder in which servers can be started again and again, with the settings and the game data that the game ships.</summary>
sealed class ServerFolder : IDisposable
{
    const int FirstPort = 10_000, PortsPerProcess = 200;

    /// <summary>Listens at the first port of a block and so keeps the rest of it from other processes, which run tests at the same time.</summary>
    static readonly TcpListener ownBlock = TakeBlock();

    static int sparePorts;

    readonly string path = Directory.CreateTempSubdirectory("tolvane-server-").FullName;
    readonly List<Process> processes = [];
    DateTime switched = DateTime.UtcNow;

    /// <summary>What is changed in them holds for the servers that start afterwards.</summary>
    public GameSettings Settings { get; } = GameSettingsJson.Read(File.ReadAllText(ServerOptions.ShippedSettings));

    /// <summary>The cheapest offer for crystals: it sells gold, and sets the rate for missing gold.</summary>
    public MarketOfferDescriptor GoldPack =>
        Settings.Offers.OfType<MarketOfferDescriptor>().Where(row => row.PaymentType == PaymentType.Crystals).MinBy(row => row.Cost)!;

    public TimeProvider Time { get; init; } = TimeProvider.System;
    public string Data => Path.Combine(path, "server");
    public string StoreKeyFile => Path.Combine(path, "store.key");
    public string DatabaseFile => Path.Combine(Data, "accounts.db");
    public ConcurrentQueue<string> Logged { get; } = [];

    /// <summary>The texts that the player gets to read, by their names.</summary>
    public ConcurrentQueue<string> Warnings { get; } = [];

    /// <summary>For a server that gives its port up and wants it back: the system hands out none so low, so no other test gets it in between.</summary>
    public static int SparePort()
    {
        while (true)
        {
            var place = Interlocked.Increment(ref sparePorts) % (PortsPerProcess - 1);
            var port = ((IPEndPoint)ownBlock.LocalEndpoint).Port + 1 + place;
            using var listener = Listen(port);
            if (listener != null)
                return port;
        }
    }

    /// <summary>All data files. The one that locks the folder is empty, and can't be read.</summary>
    public string[] Files => [.. Directory.GetFiles(Data).Where(file => Path.GetFileName(file) != "lock")];

    /// <summary>A file's bytes as text, also while the server has it open.</summary>
    public static string ReadRaw(string file)
    {
        using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
        return reader.ReadToEnd();
    }

    public ServerOptions Options(int port = 0) =>
        new()
        {
            Port = port, DataFolder = Data, SettingsPath = WriteSettings(), Time = Time, Log = Logged.Enqueue,
            Warn = report => Warnings.Enqueue(report.Term),
        };

    public Task<GameServer> Start(int port = 0) => GameServer.Start(Options(port));

    /// <summary>A server in a process of its own, which can be killed.</summary>
    public async Task<(Process Process, string Address)> StartAlone(int port = 0)
    {
        const string greeting = "Listening at ";
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "Server.dll"), "--port", $"{port}", "--data", Data, "--settings", WriteSettings()];
        var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        processes.Add(process);
        while (await process.StandardOutput.ReadLineAsync() is { } line)
            if (line.StartsWith(greeting, StringComparison.Ordinal))
                return (process, line[greeting.Length..line.IndexOf(". ", StringComparison.Ordinal)]);
        throw new InvalidOperationException("The server did not start.");
    }

    /// <summary>Sets all switches from an object or a JSON text; the next request finds them, however coarse the file system's clock is.</summary>
    public void Switch(object switches)
    {
        var file = Path.Combine(Directory.CreateDirectory(Data).FullName, "switches.json");
        File.WriteAllText($"{file}.new", switches as string ?? JsonConvert.SerializeObject(switches));
        File.SetLastWriteTimeUtc($"{file}.new", switched += TimeSpan.FromSeconds(2));
        MoveOver($"{file}.new", file);
    }

    /// <summary>Windows replaces no file that a server is just reading.</summary>
    static void MoveOver(string from, string to)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(from, to, overwrite: true);
                return;
            }
            catch (UnauthorizedAccessException) when (tries < 100)
            {
                Thread.Sleep(10);
            }
        }
    }

    public void Dispose()
    {
        foreach (var process in processes)
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }

        Directory.Delete(path, recursive: true);
    }

    static TcpListener TakeBlock()
    {
        for (var port = FirstPort; ; port += PortsPerProcess)
            if (Listen(port) is { } listener)
                return listener;
    }

    /// <summary>Null when the port is taken.</summary>
    static TcpListener? Listen(int port)
    {
        var listener = new TcpListener(IPAddress.Loopback, port);
        try
        {
            listener.Start();
            return listener;
        }
        catch (SocketException exception) when (exception.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            listener.Dispose();
            return null;
        }
    }

    /// <summary>Each time anew, since a server that has just started may still be reading the last one.</summary>
    string WriteSettings()
    {
        var file = Path.Combine(path, $"settings-{Guid.NewGuid():N}.json");
        File.WriteAllText(file, GameSettingsJson.Write(Settings));
        return file;
    }
}
