/*
 * Gives a test one temporary directory that outlives the servers started in it, so that a restart
 * finds the same data. The constructor writes the settings, which the caller may change first, and
 * a three-byte bundle; Start uses both, while StartShipped shares only the data folder and the
 * log. Servers from Start must be disposed before Dispose, which ends only the processes of
 * StartAlone and then deletes the directory.
 */
using System.Diagnostics;
using Settings.Game;
using Shared.Json;

namespace Server.Tests;

/// <summary>A folder with all that a server needs, in which servers can be started again and again.</summary>
sealed class ServerFolder : IDisposable
{
    readonly string path = Directory.CreateTempSubdirectory("tolvane-server-").FullName;
    readonly List<Process> processes = [];

    public ServerFolder(Action<GameSettings>? change = null)
    {
        var settings = SmallSettings.Create();
        change?.Invoke(settings);
        File.WriteAllText(SettingsFile, GameSettingsJson.Write(settings));
        File.WriteAllBytes(Bundle, [1, 2, 3]);
    }

    public string Data => Path.Combine(path, "data");
    string SettingsFile => Path.Combine(path, "settings.json");
    string Bundle => Path.Combine(path, "bundle");

    /// <summary>A server with the settings and the game data that the game ships.</summary>
    public Task<GameServer> StartShipped() => GameServer.Start(new() { Port = 0, DataFolder = Data, Log = Lines.Add });

    public Task<GameServer> Start(int port = 0) => GameServer.Start(new() { Port = port, DataFolder = Data, SettingsPath = SettingsFile, BundlePath = Bundle, Log = Lines.Add });

    public List<string> Lines { get; } = [];

    /// <summary>
    /// The data folder must exist by now, and the constructor doesn't make it. Each call replaces
    /// the whole file, so earlier switches are gone.
    /// </summary>
    public void Switch(string json) => File.WriteAllText(Path.Combine(Data, "switches.json"), json);

    /// <summary>A server in a process of its own, which can be killed.</summary>
    public async Task<(Process Process, string Address)> StartAlone()
    {
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "Server.dll"), "--port", "0", "--data", Data, "--settings", SettingsFile, "--bundle", Bundle];
        var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        processes.Add(process);
        // A null line means that the process closed its output without an announcement, which
        // leads to the throw. The address ends at the first dot followed by a space, so dots
        // inside it don't cut it short.
        while (await process.StandardOutput.ReadLineAsync() is { } line)
            if (line.StartsWith("Listening at ", StringComparison.Ordinal))
                return (process, line["Listening at ".Length..line.IndexOf(". ", StringComparison.Ordinal)]);
        throw new InvalidOperationException("The server did not start.");
    }

    public void Dispose()
    {
        foreach (var process in processes.Where(process => !process.HasExited)) process.Kill();
        Directory.Delete(path, recursive: true);
    }
}
