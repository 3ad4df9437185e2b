using System.Globalization;
using Platform;

namespace AsyncBundles;

/// <summary>The folder that keeps downloaded bundles, each by its address and version. Only a damaged one is ever removed from it.</summary>
public sealed class AsyncAssetsCaching
{
    public const string DirName = "AsyncAssetsBundleCache";

    readonly Lifetime lifetime;
    readonly ICoroutineProvider routines;
    readonly ReadySignal ready;
    bool isPrepared;

    public AsyncAssetsCaching(Lifetime lifetime, ICoroutineProvider routines)
    {
        this.lifetime = lifetime;
        this.routines = routines;
        ready = new(lifetime);
        Prepare();
    }

    public static string CacheDir => Path.Combine(Folders.Persistent, DirName);

    public static UInt128 VersionOf(string hash) => UInt128.TryParse(hash, NumberStyles.HexNumber, null, out var version) ? version : 0;

    public static bool IsCached(Bundle bundle) => BundleCache.Has(bundle.Uri, VersionOf(bundle.Hash));

    /// <summary>Runs the action when the cache can be used, a frame after its folder was made at the earliest.</summary>
    public void ExecuteOnReady(Lifetime listening, Action action) => ready.ExecuteOnReady(listening, action);

    /// <summary>Makes the folder unless that is done. False when it can't be made; it may be tried again.</summary>
    public bool Prepare()
    {
        if (isPrepared)
            return true;

        try
        {
            BundleCache.Add(CacheDir);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(LogType.Error, $"AsyncAssets: the folder {CacheDir} can't be made: {e.Message}");
            return false;
        }

        routines.StartCoroutine(WaitForCache(), lifetime);
        return isPrepared = true;
    }

    IEnumerator<Wait> WaitForCache()
    {
        while (!BundleCache.IsReady(CacheDir))
            yield return Wait.Frame;
        BundleCache.PutFirst(CacheDir);
        ready.SetReady();
    }
}
