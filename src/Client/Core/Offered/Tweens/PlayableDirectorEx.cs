using Platform;

namespace Game.Utils.ExtensionMethods;

/// <summary>Offered to authors: plays the sounds of a timeline from its present time.</summary>
public static class PlayableDirectorEx
{
    /// <summary>Starts the sounds that lie under the timeline's present time, in the middle where needed, at a volume.</summary>
    public static void SetVolumeAndPlayTimelineAudio(this Timeline director, float volume)
    {
        foreach (var track in director.Sounds)
        {
            if (track.Source.Live() is not { } source)
                continue;

            foreach (var clip in track.Clips.Where(clip => clip.Start <= director.Time && director.Time <= clip.End))
            {
                source.PlayOnWake = false;
                source.Stop();
                source.Volume = volume;
                source.Clip = clip.Sound;
                source.Time = director.Time - clip.Start;
                source.Play();
            }
        }
    }
}
