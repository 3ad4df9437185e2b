using Game.Net;
using Platform;

namespace Game;

/// <summary>A document of the server that is kept in a file between starts.</summary>
sealed class CachedDownload(string path)
{
    /// <summary>A server that stalls must not keep the loading screen up for ever.</summary>
    const int TimeoutSeconds = 60;

    const int DeleteAttempts = 3;

    WebCall? call;

    public string Path => path;
    public bool Exists => File.Exists(path);
    public float Progress => call?.Progress ?? 0;

    /// <summary>Replaces the file, whole or not at all, and holds the first screen back meanwhile. Never ends once the run has.</summary>
    public async Task<bool> Download(Game game, string address, string token)
    {
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Error, $"There is no place for {path}: {e.Message}");
            return false;
        }

        var downloading = game.Lifetime.DefineNested("download");
        game.CaptureReady(downloading.Lifetime);
        call = new WebCall("GET", address) { ToFile = path, Timeout = TimeoutSeconds };
        call.Header("Authorization", HttpHelper.GetHeaderAuthorization(token));
        downloading.Lifetime.AddAction(call.Stop);
        call.Send();
        await call;
        downloading.Terminate();
        return call.Status == (int)ResponseStatusCode.Ok;
    }

    /// <summary>Another program, such as a virus scanner, may hold the file for a moment.</summary>
    public void Delete()
    {
        for (var attempt = 0; attempt < DeleteAttempts && Exists; attempt++)
        {
            try
            {
                File.Delete(path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Exception(e);
                Thread.Sleep(5);
            }
        }
    }
}
