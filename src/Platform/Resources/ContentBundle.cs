using System.Text;
using Platform.Models;

namespace Platform;

/// <summary>Things that came later than the program: a zip file of data, never code. An unloaded bundle reads as missing.</summary>
public sealed class ContentBundle : Assets
{
    static readonly List<ContentBundle> opened = [];

    readonly FileStore files;

    ContentBundle(FileStore files) : base(files)
    {
        this.files = files;
        opened.Add(this);
    }

    public static Operation<ContentBundle> Open(string file)
    {
        var opening = new Promise<ContentBundle>();
        // A file inside may prove to be damaged, and then the cache must be able to delete the bundle, on Windows too.
        Open(() => FileRetry.Run(() => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete)), opening);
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
    public static BundleDownload Download(string address, UInt128 version, int seconds) => new(address, version, seconds);

    /// <summary>
    /// Makes it ready for use, after the bundles that it needs: what it lacks is loaded from those, and the sprites, figures, effects and rooms that
    /// it holds as text are found by their names from now on.
    /// </summary>
    public void Link(IEnumerable<ContentBundle> dependencies)
    {
        Fallbacks = [.. dependencies];
        ContentTexts.ReadBundle(files.Entries, file => Encoding.UTF8.GetString(files.Read(file)));
    }

    /// <summary>Closes the bundle. What was loaded from it stays, unless it is to be destroyed as well.</summary>
    public void Unload(bool loadedObjects)
    {
        if (Gone)
            return;

        Forget(loadedObjects);
        Scene.Destroy(this);
    }

    /// <summary>Another loop may begin in this program, and Windows changes no file that is still open.</summary>
    internal static void CloseAll() => opened.ToList().ForEach(bundle => bundle.Release());

    internal override void Release()
    {
        base.Release();
        opened.Remove(this);
    }

    static void Open(Func<Stream> open, Promise<ContentBundle> opening)
    {
        var post = FrameLoop.Poster;
        var work = BackgroundWork.Begin();
        _ = Task.Run(() =>
        {
            using var _ = work;
            try
            {
                var files = new FileStore(open());
                post(() =>
                {
                    if (opening.IsDone)
                        files.Dispose();
                    else
                        opening.Keep(new ContentBundle(files));
                });
            }
            catch (Exception e)
            {
                post(() => opening.Break(e.Message));
            }
        });
    }
}
