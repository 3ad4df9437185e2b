namespace Platform;

/// <summary>Things that came later than the program: a zip file of data, never code. An unloaded bundle reads as missing.</summary>
public sealed class ContentBundle : Assets
{
    ContentBundle(FileStore files) : base(files) { }

    public static Operation<ContentBundle> Open(string file)
    {
        var opening = new Promise<ContentBundle>();
        Open(() => File.OpenRead(file), opening);
        return opening;
    }

    public static Operation<ContentBundle> Open(byte[] data)
    {
        var opening = new Promise<ContentBundle>();
        Open(() => new MemoryStream(data, writable: false), opening);
        return opening;
    }

    /// <summary>Opens a bundle from the cache, which is filled first when it lacks this version.</summary>
    /// <param name="seconds">How long the download may take; 0 waits for ever.</param>
    public static Operation<ContentBundle> Download(string address, UInt128 version, int seconds)
    {
        if (BundleCache.Find(address, version) is { } cached) return Open(cached);

        var place = BundleCache.PlaceFor(address, version);
        var call = new WebCall("GET", address) { Timeout = seconds, ToFile = place };
        var download = new BundleDownload(call);
        call.Finished += () =>
        {
            if (download.IsDone) return;
            if (call.Error != null)
            {
                download.Fail(call.Error);
                return;
            }

            var opening = Open(place);
            opening.Finished += () =>
            {
                // What can't be opened must not be found in the cache the next time.
                if (opening.Result == null) File.Delete(place);
                download.End(opening);
            };
        };
        call.Send();
        return download;
    }

    /// <summary>Closes the bundle. What was loaded from it stays, unless it is to be destroyed as well.</summary>
    public void Unload(bool loadedObjects)
    {
        if (Gone) return;

        Forget(loadedObjects);
        Scene.Destroy(this);
    }

    static void Open(Func<Stream> open, Promise<ContentBundle> opening)
    {
        var post = FrameLoop.Poster;
        _ = Task.Run(() =>
        {
            try
            {
                var files = new FileStore(open());
                post(() =>
                {
                    if (opening.IsDone) files.Dispose();
                    else opening.Keep(new ContentBundle(files));
                });
            }
            catch (Exception e)
            {
                post(() => opening.Break(e.Message));
            }
        });
    }
}

/// <summary>The download of a bundle together with its opening.</summary>
public sealed class BundleDownload : Operation<ContentBundle>
{
    readonly WebCall call;

    internal BundleDownload(WebCall call) => this.call = call;

    /// <summary>0 when no answer came.</summary>
    public int Status => call.Status;
    public bool NetworkError => call.NetworkError;
    public bool HttpError => call.HttpError;
    public override float Progress => call.Progress;

    public override void Stop()
    {
        call.Stop();
        base.Stop();
    }

    internal void Fail(string error) => Finish(error: error);

    internal void End(Operation<ContentBundle> opening)
    {
        if (opening.Result is { } bundle && !IsDone) Finish(bundle);
        else if (opening.Result == null) Finish(error: opening.Error);
        else opening.Result.Unload(true);
    }
}
