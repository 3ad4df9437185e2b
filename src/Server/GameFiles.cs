using System.Security.Cryptography;
using System.Text;
using Kalvo.Engine.Utils;
using Settings.Game;
using Shared.Json;
using Shared.Protocol;

namespace Server;

/// <summary>The settings document and the game-data bundle: the server takes its rules from them and serves them to clients.</summary>
sealed class GameFiles
{
    readonly Lazy<byte[]> settingsDocument;

    public GameFiles(ServerOptions options)
    {
        Settings = Read("settings document", options.SettingsPath, path => GameSettingsJson.Read(File.ReadAllText(path)));
        if (Settings.Constants is null)
            throw new ServerException(ServerNews.MissingFiles, $"The settings document {options.SettingsPath} has no constants.");

        Bundle = Read("game data", options.BundlePath, File.ReadAllBytes);
        BundleHash = Convert.ToHexString(MD5.HashData(Bundle));

        // The client takes a mission for done when its record equals the level count of the battle data, so that count holds here too.
        foreach (var mission in Read("game data", options.BundlePath, _ => Parser.ToBundleDescription(Bundle)).ChaptersDescriptions.Missions)
            Settings.GetCampaignDescriptorOrNull((int)mission.ChapterId, (int)mission.MissionId)?.NumberOfLevels = mission.GetLevelCount();

        AssetBundles = Directory.Exists(options.AssetBundlesFolder) ? Directory.GetFiles(options.AssetBundlesFolder, "*.zip") : [];
        settingsDocument = new(() => Encoding.UTF8.GetBytes(GameSettingsJson.Write(Settings)));
    }

    public GameSettings Settings { get; }

    /// <summary>The settings as the server has understood them: every list is there, and the version is spelt as it is announced.</summary>
    public byte[] SettingsDocument => settingsDocument.Value;

    public byte[] Bundle { get; }

    /// <summary>In capitals, as the client computes it; any other spelling makes it download the bundle at each start.</summary>
    public string BundleHash { get; }

    /// <summary>The files of the bundles that clients download at their first start.</summary>
    public string[] AssetBundles { get; }

    static T Read<T>(string what, string path, Func<string, T> read)
    {
        try
        {
            return read(path);
        }
        catch (Exception exception)
        {
            throw new ServerException(ServerNews.MissingFiles, $"The {what} {path} can't be read: {exception.Message}", exception);
        }
    }
}
