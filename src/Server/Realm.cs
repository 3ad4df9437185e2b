using System.Security.Cryptography;
using Newtonsoft.Json;
using Server.Players;
using Server.Storage;
using Settings.Game;
using Shared.Json;

namespace Server;

/// <summary>What lives as long as the server: the rules, the accounts, the clock and the switches.</summary>
sealed class Realm : IDisposable
{
    public Realm(ServerOptions options, string address)
    {
        Address = address;
        Log = options.Log;
        SettingsDocument = ReadFile(options.SettingsPath, "settings document");
        Bundle = ReadFile(options.BundlePath, "game data");
        BundleHash = Convert.ToHexString(MD5.HashData(Bundle));
        try
        {
            Settings = GameSettingsJson.Read(System.Text.Encoding.UTF8.GetString(SettingsDocument));
        }
        catch (JsonException exception)
        {
            throw new ServerException($"{options.SettingsPath} is no settings document: {exception.Message}", exception);
        }

        if (Settings.Constants is null) throw new ServerException($"{options.SettingsPath} has no constants.");

        Directory.CreateDirectory(options.DataFolder);
        Switches = new Switches(Path.Combine(options.DataFolder, "switches.json"), Log);
        Secrets = new Secrets(Path.Combine(options.DataFolder, "secrets.key"));
        Database = new Database(Path.Combine(options.DataFolder, "accounts.db"), Log);
    }

    public string Address { get; }
    public Action<string> Log { get; }
    public GameSettings Settings { get; }
    public byte[] SettingsDocument { get; }
    public byte[] Bundle { get; }
    public string BundleHash { get; }
    public Switches Switches { get; }
    public Secrets Secrets { get; }
    public Database Database { get; }

    /// <summary>The one clock for everything.</summary>
    public DateTime Now => DateTime.UtcNow + Switches.Current.ClockOffset;

    /// <summary>The player as of now. Inside <see cref="Database.Change{T}"/> only.</summary>
    public Player Load(ObjectId account) => Load(Database.Load(account).State);

    public Player Load(string state)
    {
        var player = new Player(this, ProtocolJson.Read<PlayerState>(state)!);
        player.CatchUp();
        return player;
    }

    public void Save(Player player) => Database.Save(player.State.AccountId, ProtocolJson.Write(player.State));

    public void Dispose() => Database.Dispose();

    static byte[] ReadFile(string path, string what)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new ServerException($"The {what} can't be read: {exception.Message}", exception);
        }
    }
}
