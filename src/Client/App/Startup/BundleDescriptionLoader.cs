using Game.Descriptions;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Providers;
using Kalvo.Engine.Utils;
using Platform;

namespace Game;

/// <summary>Binds the battle data that the server names by its hash, from the cache or by a download. It replaces the built-in data.</summary>
public sealed class BundleDescriptionLoader : Controller
{
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly ResourcesPath paths = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly KalvoDescriptionsLoaderController builtIn = null!;

    CachedDownload cache = null!;

    /// <summary>A download is applied even if its hash is wrong; the next start then downloads again.</summary>
    public async Task<bool> LoadBundleDescription(string address, string hash)
    {
        var file = await ReadCache();
        if (file?.Hash != hash)
        {
            TimeTracker.Start(TimeTracker.TrackId.LoadBundleDescriptionRequest);
            file = await cache.Download(game, $"{address}/{hash}", authorization.AccessToken) ? await ReadCache() : null;
            TimeTracker.Stop(TimeTracker.TrackId.LoadBundleDescriptionRequest);
        }

        return file != null && ApplyDescriptions(file);
    }

    public void ClearCachedBundleDescription() => cache.Delete();

    /// <summary>Binds battle data in all the forms in which it is asked for.</summary>
    internal static GDDescriptions Register(IInjector injector, BundleDescription bundle, DescriptionsProvider provider, string hash)
    {
        var descriptions = new GDDescriptions(provider, bundle.ChaptersDescriptions);
        object[] forms = [descriptions, provider, bundle, bundle.KalvoDescriptions, bundle.ChaptersDescriptions, new BundleHash { Hash = hash }];
        foreach (var form in forms)
            injector.ToValue(form);
        return descriptions;
    }

    protected override void OnPreinitialize() => cache = new CachedDownload(paths.GameDataPath);

    /// <summary>Mostly the server has the very data that is built in, which need not be parsed twice.</summary>
    async Task<CacheFile?> ReadCache()
    {
        if (!cache.Exists)
            return null;

        TimeTracker.Start(TimeTracker.TrackId.ReadBundleDescription);
        try
        {
            var bytes = File.ReadAllBytes(cache.Path);
            var hash = Parser.ToBundleHash(Parser.GetBundleDescriptionHash(bytes));
            return new(await builtIn.Find(hash) ?? Parser.ToBundleDescription(bytes), hash);
        }
        catch (Exception)
        {
            cache.Delete();
            Log.Write(LogType.Error, "BundleDescriptionLoader: Exception: Can't read cached BundleDescription");
            return null;
        }
        finally
        {
            TimeTracker.Stop(TimeTracker.TrackId.ReadBundleDescription);
        }
    }

    /// <summary>False for a file that can be read, but lacks what this version of the game needs.</summary>
    bool ApplyDescriptions(CacheFile file)
    {
        TimeTracker.Start(TimeTracker.TrackId.ApplyDescriptions);
        try
        {
            _ = Register(injector, file.Bundle, new DescriptionsProvider(file.Bundle.KalvoDescriptions), file.Hash).BuildGraphs();
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
        finally
        {
            TimeTracker.Stop(TimeTracker.TrackId.ApplyDescriptions);
        }
    }

    sealed record CacheFile(BundleDescription Bundle, string Hash);
}
