using System.Text;
using Newtonsoft.Json;
using Platform.Models;

namespace Platform;

/// <summary>A data record that has something to do once it was read.</summary>
public interface IRecord { void OnRead(); }

/// <summary>
/// A place that things are loaded from by name: the built-in resources or a content bundle. A name is a path without extension; letter case
/// counts. What is asked for decides how the file is read: a template (also by one of its components), a texture, sprite, atlas, sound,
/// clip, material, text, bytes, or any other class as a record in JSON.
/// </summary>
public class Assets : PlatformObject
{
    /// <summary>Each later load begins when the one before has been read, wherever it is loaded from.</summary>
    static Task lastRead = Task.CompletedTask;

    readonly Dictionary<(string Name, Type Kind), object> loaded = [];
    readonly FileStore files;

    /// <summary>Things that were made in code, and so can't be loaded again.</summary>
    readonly List<object> given = [];

    internal Assets(FileStore files) => this.files = files;

    /// <summary>Where to look for a thing that has no file here.</summary>
    private protected Assets[] Fallbacks { get; set; } = [];

    /// <summary>The thing of that name, the same one until it is unloaded; null when there is none or it is of another kind.</summary>
    public T? Load<T>(string name) where T : class => Load<T>(name, files.Read);

    /// <summary>The thing of that name, which must be there, as in a template function; the exception names what is missing.</summary>
    public T Need<T>(string name) where T : class => Load<T>(name) ?? throw new FileNotFoundException(Missing<T>(name));

    /// <summary>
    /// A sound that a record lists. A library has many that are never heard, so each file is read when its sound is first heard. Sounds of a bundle
    /// are read at once: the bundle may be closed later, and must prove now that it is whole.
    /// </summary>
    internal SoundClip? Listed(string name)
    {
        if (files.IsFolder && !loaded.ContainsKey((name, typeof(SoundClip))) && FileOf(name, typeof(SoundClip)) is { } file)
            loaded[(name, typeof(SoundClip))] = WithTakes(SoundClip.Later(name, () => files.Read(file)));
        return Load<SoundClip>(name);
    }

    /// <summary>Loads without holding up the frame; loads end in the order in which they were asked for.</summary>
    public Operation<T> LoadLater<T>(string name) where T : class
    {
        var load = new Promise<T>();
        var file = Gone || loaded.ContainsKey((name, KindOf<T>())) ? null : FileOf(name, KindOf<T>());
        ReadLater(file, (data, error) =>
        {
            if (load.IsDone)
                return;

            T? thing = null;
            try
            {
                if (error == null)
                    thing = Load<T>(name, wanted => wanted == file ? data! : files.Read(wanted));
            }
            catch (Exception e)
            {
                error = e.Message;
                Log.Exception(e, this);
            }

            if (thing != null)
                load.Keep(thing);
            else
                load.Break(error ?? Missing<T>(name));
        });
        return load;
    }

    /// <summary>Gives a thing that was made in code a name.</summary>
    public void Put<T>(string name, T thing) where T : class
    {
        loaded[(name, KindOf<T>())] = thing;
        given.Add(thing);
    }

    /// <summary>Reads a file on another thread, after all that were asked for before, and passes its bytes or an error to the main thread.</summary>
    void ReadLater(string? file, Action<byte[]?, string?> use)
    {
        var post = FrameLoop.Poster;

        // A thing that needs no file takes no other thread, so that it always comes in the next frame.
        if (file == null && lastRead.IsCompleted)
        {
            post(() => use(null, null));
            return;
        }

        lastRead = lastRead.ContinueWith((_, state) =>
        {
            using var work = (BackgroundWork)state!;
            var (data, error) = ((byte[]?)null, (string?)null);
            try
            {
                data = file == null ? null : files.Read(file);
            }
            catch (Exception e)
            {
                error = e.Message;
            }

            post(() => use(data, error));
        }, BackgroundWork.Begin(), TaskScheduler.Default);
    }

    T? Load<T>(string name, Func<string, byte[]> read) where T : class
    {
        if (Gone)
            return null;

        var kind = KindOf<T>();
        if (loaded.TryGetValue((name, kind), out var known) && known is not PlatformObject { Gone: true })
            return As<T>(known);

        object? thing;
        try
        {
            thing = Make(name, kind, read);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or JsonException or FormatException)
        {
            Log.Write(LogType.Error, $"The {kind.Name} \"{name}\" can't be read: {e.Message}", this);
            return null;
        }

        if (thing == null)
            return Fallbacks.Select(other => other.Load<T>(name)).FirstOrDefault(found => found != null);

        loaded[(name, kind)] = thing;
        return As<T>(thing);
    }

    /// <summary>A template is one thing, even if the caller asks for one of its components.</summary>
    static Type KindOf<T>() => typeof(Component).IsAssignableFrom(typeof(T)) || typeof(T).IsInterface ? typeof(SceneObject) : typeof(T);

    static string Missing<T>(string name) => $"There is no {typeof(T).Name} \"{name}\".";

    static T? As<T>(object thing) where T : class => thing as T ?? (thing as SceneObject)?.Get<T>();

    object? Make(string name, Type kind, Func<string, byte[]> read)
    {
        if (kind == typeof(SceneObject) && Templates.IsRegistered(name))
            return Templates.Load(name, this);
        if (kind == typeof(Sprite))
            return SpriteOf(name);
        if (kind == typeof(Clip))
            return ClipOf(name);
        if (FileOf(name, kind) is not { } file)
            return null;

        var data = read(file);
        if (kind == typeof(byte[]))
            return data;
        if (kind == typeof(string))
            return new StreamReader(new MemoryStream(data), Encoding.UTF8).ReadToEnd();
        if (kind == typeof(SoundClip))
            return WithTakes(SoundClip.Read(name, data) ?? throw new InvalidDataException("it is no WAV, Ogg Vorbis or QOA file"));
        if (kind == typeof(Texture))
        {
            var texture = Texture.Read(data) ?? throw new InvalidDataException("it is no picture");
            texture.Name = name;
            return texture;
        }

        if (kind == typeof(SceneObject))
            return Templates.Load(name, (TemplateRecord)AssetReader.Read(this, file, data, typeof(TemplateRecord)), this);
        if (kind == typeof(Material))
            return ((MaterialRecord)AssetReader.Read(this, file, data, typeof(MaterialRecord))).Make();

        var record = AssetReader.Read(this, file, data, kind);
        (record as IRecord)?.OnRead();
        return record;
    }

    Sprite? SpriteOf(string name) =>
        SpriteBook.Standard.Find(name) is { } art ? new Sprite(art) : Load<Texture>(name) is { } picture ? new Sprite(picture) : null;

    /// <summary>Clips come with their models: "archer/Idle".</summary>
    static Clip? ClipOf(string name) => name.Split('/') is [var model, var clip]
        ? ModelBook.Standard.Find(model)?.Movements.FirstOrDefault(movement => movement.Name == clip)
        : null;

    SoundClip WithTakes(SoundClip clip)
    {
        for (var take = 2; FileOf($"{clip.Name}.{take}", typeof(SoundClip)) is { } file; take++)
            if ((files.IsFolder ? SoundClip.Later($"{clip.Name}.{take}", () => files.Read(file))
                : SoundClip.Read($"{clip.Name}.{take}", files.Read(file))) is { } other)
                clip.AddTake(other);
        return clip;
    }

    string? FileOf(string name, Type kind) =>
        kind == typeof(SceneObject) ? files.Find(name, ".template.json")
        : kind == typeof(Texture) ? files.Find(name, ".png", ".jpg", ".webp")
        : kind == typeof(SoundClip) ? files.Find(name, ".qoa", ".ogg", ".wav")
        : kind == typeof(Material) ? files.Find(name, ".material.json")
        : kind == typeof(SpriteAtlas) ? files.Find(name, ".atlas.json")
        : kind == typeof(Sprite) || kind == typeof(Clip) ? null
        : kind == typeof(string) ? files.Find(name, ".txt", ".json", ".csv", ".xml")
        : kind == typeof(byte[]) ? files.FindAny(name)
        : files.Find(name, ".json");

    /// <summary>Forgets everything; when asked, also destroys it.</summary>
    private protected void Forget(bool destroy)
    {
        if (destroy)
            // Clips belong to their models, which others show as well.
            foreach (var thing in loaded.Values.Where(thing => thing is not Clip))
                Scene.Destroy(thing as PlatformObject);
        loaded.Clear();
    }

    /// <summary>Forgets the things that nobody else holds. Code that still holds a thing gets the same one when it loads it again.</summary>
    internal void ForgetUnused()
    {
        var weak = loaded.Select(entry => (entry.Key, Thing: new WeakReference(entry.Value))).ToList();
        loaded.Clear();
        GC.Collect();
        foreach (var (key, held) in weak)
            if (held.Target is { } thing)
                loaded[key] = thing;
    }

    internal override void Release()
    {
        files.Dispose();
        loaded.Clear();
    }
}
