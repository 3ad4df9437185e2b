using Platform;
using Raylib_cs;
using RaylibSound = Raylib_cs.Sound;

namespace Desktop.Sound;

/// <summary>A sound that plays once from its beginning. Each has a player of its own, so that the same sound can overlap itself.</summary>
sealed class ShortOutput : IOutput
{
    readonly RaylibSound player;

    public ShortOutput(RaylibSound sound, Voice voice)
    {
        player = Raylib.LoadSoundAlias(sound);
        // The library counts from 1 on the left to 0 on the right.
        Raylib.SetSoundPan(player, 0.5f - voice.Pan / 2);
        Follow(voice);
        Raylib.PlaySound(player);
    }

    public bool IsPaused
    {
        set
        {
            if (value)
                Raylib.PauseSound(player);
            else
                Raylib.ResumeSound(player);
        }
    }

    public void Follow(Voice voice) => Raylib.SetSoundVolume(player, voice.Volume * IOutput.Gain);

    public void Dispose()
    {
        Raylib.StopSound(player);
        Raylib.UnloadSoundAlias(player);
    }
}
