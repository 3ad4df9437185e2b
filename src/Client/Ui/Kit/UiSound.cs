using Platform;

namespace Game.UI;

public static class UiSound
{
    /// <summary>Plays a sound of the interface. Pieces that are shown without the game around them are silent.</summary>
    public static void Play(AudioId sound) => Game.Context.Live()?.Resolve<AudioController>()?.PlayOneShot(sound);
}
