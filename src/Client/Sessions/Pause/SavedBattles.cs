using System.Globalization;
using Kalvo.Engine;
using Platform;

namespace Game.Sessions;

/// <summary>The battles that developers have saved to see them again: files in the game's folder.</summary>
public static class SavedBattles
{
    static string? Latest => Directory.EnumerateFiles(Folders.Data, "*" + EngineSnapshot.FileExtension).MaxBy(File.GetLastWriteTimeUtc);

    public static void Save(EngineSnapshot battle)
    {
        var path = Path.Combine(
            Folders.Data, Clock.Utc.ToLocalTime().ToString("dd-MM-yy_HH-mm-ss", CultureInfo.InvariantCulture) + EngineSnapshot.FileExtension);
        File.WriteAllBytes(path, battle.ToBytes());
        Log.Write(LogType.Log, $"Save snapshot to {path}");
    }

    /// <summary>The one that was saved last; none when there is no file, or when it is damaged, which the log tells.</summary>
    public static EngineSnapshot? LoadLatest()
    {
        if (Latest is not { } path)
            return null;

        try
        {
            return new EngineSnapshot(File.ReadAllBytes(path));
        }
        catch (Exception problem) when (problem is IOException or System.Runtime.Serialization.SerializationException)
        {
            Log.Write(LogType.Warning, $"{path} can't be played: {problem.Message}");
            return null;
        }
    }
}
