using Platform;

namespace Game;

/// <summary>Offered to templates: a clip of a library, by the library's name and the clip's key.</summary>
public sealed record AudioItemProp(string? Library, int Clip, float Volume = 1);

/// <summary>Offered to templates: sounds when its object is clicked, or already when it is pressed.</summary>
public sealed class AudioItem : Component, IPressed, IClicked
{
    public AudioItemProp Clip { get; init; } = new(null, 0);
    public bool PlayOnPress { get; init; }

    void IPressed.OnPressed(PointerInfo pointer)
    {
        if (PlayOnPress)
            Play();
    }

    void IClicked.OnClicked(PointerInfo pointer)
    {
        if (!PlayOnPress)
            Play();
    }

    void Play()
    {
        if (Clip.Library == null)
            Log.Write(LogType.Error, "AudioItemProp - Library NONE", this);
        else
            Game.Audio.PlayOneShot(Clip.Clip, Clip.Library, Clip.Volume);
    }
}
