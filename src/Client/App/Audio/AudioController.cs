using Platform;

namespace Game;

/// <summary>Plays the sounds of the built-in libraries by their ids, unless the player has switched sounds off.</summary>
public sealed class AudioController : Controller
{
    static readonly string[] builtInLibraries = ["HitEndEffect", "Shot", "UI_Sounds", "World"];

    [Inject] readonly PersistenceController persistenceController = null!;
    [Inject] readonly Game game = null!;

    readonly Dictionary<string, (AudioLibrary Library, AudioClipInfo Clip)> cacheByName = new(128);
    AudioComponent audioComponent = null!;

    public PersistenceValueSubscriber<bool> Sound { get; private set; } = null!;

    /// <summary>Plays a sound beside all others, as loud as its library says. An id that no library has plays nothing.</summary>
    public void PlayOneShot(AudioId id)
    {
        if (!cacheByName.TryGetValue($"{id}", out var found) || !Sound.Current) return;

        audioComponent.PlayAudioOneShot(found.Clip.Clip, SoundGroup.Of(found.Library.Output), found.Clip.CanReplay, found.Clip.DefaultVolume);
    }

    protected override void OnPreinitialize() => audioComponent = game.Object.Get<AudioComponent>(Find.Children)!;

    protected override void OnInitialize()
    {
        Sound = new(Lifetime, persistenceController[nameof(AudioController)]["sound"], true);
        foreach (var library in builtInLibraries.Select(AudioLibrary.BuiltIn))
            foreach (var clip in library.Clips)
                cacheByName[clip.Name] = (library, clip);
    }
}
