using AsyncBundles;
using Platform;

namespace Game;

/// <summary>
/// Plays music and sounds by their ids, as far as the player has them switched on. A volume of 1 means that of the clip's library; an id that no
/// library has plays nothing. The songs come in a bundle: one that is asked for before they are there begins when they arrive.
/// </summary>
public sealed class AudioController : Controller
{
    static readonly string[] builtInLibraries = ["HitEndEffect", "Shot", "UI_Sounds", "World"];

    [Inject] readonly PersistenceController persistenceController = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly AssetsBundleCachingController bundleController = null!;

    readonly Dictionary<string, Wrapper> cacheByName = new(128);
    readonly Dictionary<(int Key, string Library), Wrapper> cacheByKey = new(128);
    AudioComponent audioComponent = null!;
    (AudioId Id, float Volume) backgroundMusic;

    public PersistenceValueSubscriber<bool> Music { get; private set; } = null!;
    public PersistenceValueSubscriber<bool> Sound { get; private set; } = null!;

    public AudioComponent GetAudioComponent() => audioComponent;

    /// <summary>Fades to a song, which always repeats: <paramref name="loop"/> is ignored. If the song plays already, it goes on.</summary>
    public void PlayBackgroundMusic(AudioId id, bool loop = true, float volume = 1)
    {
        backgroundMusic = (id, volume);
        if (Music.Current && Find(id) is { } song)
            audioComponent.PlayAudioLoop(song.Info.Clip, song.Group, song.Volume(volume));
    }

    public void StopPlayBackgrounMusic()
    {
        if (Music.Current)
            audioComponent.PauseBackgroundMusic(true);
    }

    public void ContinuePlayBackgrounMusic()
    {
        if (Music.Current)
            audioComponent.PauseBackgroundMusic(false);
    }

    public void ChangeMusicVolume(float volume) => audioComponent.ChangeMusicVolume(volume);

    /// <summary>Plays a sound beside all others; with <paramref name="fadeMusic"/> the music steps back for it.</summary>
    /// <param name="pan">From -1, all from the left, to 1.</param>
    public void PlayOneShot(AudioId id, float volume = 1, bool fadeMusic = false, float pan = 0) => PlayOneShot(Find(id), volume, fadeMusic, pan);

    /// <inheritdoc cref="PlayOneShot(AudioId, float, bool, float)"/>
    public void PlayOneShot(int key, string library, float volume = 1, bool fadeMusic = false) =>
        PlayOneShot(cacheByKey.GetValueOrDefault((key, library)), volume, fadeMusic);

    /// <summary>Plays a sound that can be stopped by itself, in place of the last such one.</summary>
    public void PlayAudioVFXLoop(AudioId id, bool loop = true, float volume = 1)
    {
        if (Sound.Current && Find(id) is { } sound)
            audioComponent.PlayAudioVFXLoop(sound.Info.Clip, sound.Group, loop, sound.Volume(volume));
    }

    public void StopPlayVFXLoop() => audioComponent.StopPlayVFXLoop();
    public void StopPlayOneShot() => audioComponent.StopPlayOneShot();

    protected override void OnPreinitialize()
    {
        audioComponent = game.Object.Get<AudioComponent>(Platform.Find.Children)!;
        var node = persistenceController[nameof(AudioController)];
        Music = new(Lifetime, node["music"], defaultValue: true);
        Sound = new(Lifetime, node["sound"], defaultValue: true);
    }

    protected override void OnInitialize()
    {
        Music.SubscribeOnChange(Lifetime, music =>
        {
            audioComponent.PauseBackgroundMusic(!music.Current);
            ResumeBackgroundMusic();
        });
        foreach (var name in builtInLibraries)
            Add(name, AudioLibrary.BuiltIn(name));
        bundleController.ExecuteOnReady(Lifetime, LoadSongs);
    }

    /// <summary>The song would play on into the next run, from a library that is released with this one.</summary>
    protected override void OnDispose()
    {
        if (audioComponent.Live() == null)
            return;

        audioComponent.PauseBackgroundMusic(true);
        audioComponent.StopPlayVFXLoop();
    }

    void LoadSongs() => new AssetReference<AudioLibrary>(AudioLibrary.PathOf("Ambient")).Load(Lifetime, songs =>
    {
        if (songs == null)
            return;

        Add("Ambient", songs);
        ResumeBackgroundMusic();
    });

    void ResumeBackgroundMusic() => PlayBackgroundMusic(backgroundMusic.Id, volume: backgroundMusic.Volume);

    void Add(string name, AudioLibrary library)
    {
        foreach (var clip in library.Clips)
            cacheByName[clip.Name] = cacheByKey[(clip.Key, name)] = new Wrapper(clip, SoundGroup.Of(library.Output));
    }

    Wrapper? Find(AudioId id) => cacheByName.GetValueOrDefault($"{id}");

    void PlayOneShot(Wrapper? sound, float volume, bool fadeMusic, float pan = 0)
    {
        if (Sound.Current && sound != null)
            audioComponent.PlayAudioOneShot(sound.Info.Clip, sound.Group, sound.Info.CanReplay, sound.Volume(volume), fadeMusic, pan);
    }

    sealed record Wrapper(AudioClipInfo Info, SoundGroup Group)
    {
        public float Volume(float asked) => asked == 1 ? Info.DefaultVolume : asked;
    }
}
