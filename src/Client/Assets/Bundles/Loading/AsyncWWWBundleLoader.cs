using Platform;

namespace AsyncBundles;

/// <summary>How often a failed download is tried again, the seconds after each failure, and the seconds that one attempt may take.</summary>
public sealed record DownloadSettings(int RetryCount, float RetryDelay, int Timeout);

/// <summary>A bundle from the cache, or from the web into the cache. A file that arrives whole but is no bundle is not asked for again.</summary>
public sealed class AsyncWWWBundleLoader(string address, string hash, DownloadSettings settings) : BundleSource(address)
{
    public override IEnumerable<Wait> Load()
    {
        BundleDownload request;
        for (var remaining = Math.Max(settings.RetryCount, 0); ; remaining--)
        {
            request = ContentBundle.Download(Path, AsyncAssetsCaching.VersionOf(hash), settings.Timeout);
            yield return Open(request);
            if (!request.NetworkError && !request.HttpError)
                break;

            AsyncBundleLoaderManager.LogError($"error on load bundle, {Describe(request)}");
            yield return Wait.Seconds(Math.Max(settings.RetryDelay, 0));
            if (remaining == 0)
                break;

            AsyncBundleLoaderManager.LogError($"retry to load bundle: {Path}");
        }

        if (Bundle == null)
            AsyncBundleLoaderManager.LogError($"bundle not loaded, {Describe(request)}");
    }

    string Describe(BundleDownload request) =>
        $"isNetworkError:{request.NetworkError}, isHttpError:{request.HttpError}, error:{request.Error}, responseCode:{request.Status}, url:{Path}";
}
