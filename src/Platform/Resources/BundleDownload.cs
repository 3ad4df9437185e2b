namespace Platform;

/// <summary>Opens a bundle from the cache, and downloads it first when it is not there or damaged.</summary>
public sealed class BundleDownload : Operation<ContentBundle>
{
    readonly WebCall call;

    internal BundleDownload(string address, UInt128 version, int seconds)
    {
        var place = BundleCache.PlaceFor(address, version);
        call = new WebCall("GET", address) { Timeout = seconds, ToFile = place };
        call.Finished += () =>
        {
            if (call.Error != null)
                Finish(error: call.Error);
            else if (!File.Exists(place))
                Finish(error: $"HTTP {call.Status}");
            else
                Open(place, failed: error => Finish(error: error));
        };

        if (BundleCache.Find(address, version) is { } cached)
            Open(cached, failed: _ => call.Send());
        else
            call.Send();
    }

    /// <summary>0 when no answer came, or none was needed.</summary>
    public int Status => call.Status;
    public bool NetworkError => call.NetworkError;
    public bool HttpError => call.HttpError;
    public override float Progress => IsDone ? 1 : call.Progress;

    public override void Stop()
    {
        call.Stop();
        base.Stop();
    }

    void Open(string file, Action<string?> failed)
    {
        var opening = ContentBundle.Open(file);
        opening.Finished += () =>
        {
            if (opening.Result is not { } bundle)
            {
                // A file that can't be opened must not be found in the cache the next time.
                Guard.Run(() => FileRetry.Run(() => File.Delete(file)));
                failed(opening.Error);
            }
            else if (IsDone)
                bundle.Unload(loadedObjects: true);
            else
                Finish(bundle);
        };
    }
}
