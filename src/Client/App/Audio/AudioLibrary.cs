using Platform;

namespace Game;

/// <summary>Clips that are loaded together and sound through the same group. Within a library a clip is known by its key.</summary>
public sealed class AudioLibrary : IRecord
{
    const int HighestKey = 255;

    readonly Dictionary<int, int> keyToIndex = new(20);

    public AudioClipInfo[] Clips { get; init; } = [];

    /// <summary>The name of the sound group.</summary>
    public string Output { get; init; } = "";

    /// <summary>A library that comes with the program.</summary>
    public static AudioLibrary BuiltIn(string name) => Resources.BuiltIn.Need<AudioLibrary>(PathOf(name));

    public static string PathOf(string name) => $"AudioLibraries/{name}";

    public AudioClipInfo? Find(int key) => keyToIndex.TryGetValue(key, out var index) ? Clips[index] : null;

    /// <summary>A clip without a usable key of its own gets the smallest that is free.</summary>
    public void OnRead()
    {
        keyToIndex.Clear();
        for (var i = 0; i < Clips.Length; i++)
        {
            var clip = Clips[i];
            if (clip.Key is <= 0 or > HighestKey || keyToIndex.ContainsKey(clip.Key))
            {
                clip.Key = 1;
                while (keyToIndex.ContainsKey(clip.Key))
                    clip.Key++;
            }
            keyToIndex[clip.Key] = i;
        }
    }
}

public sealed class AudioClipInfo
{
    public string Name { get; init; } = "";
    public int Key { get; internal set; }
    public SoundClip? Clip { get; init; }
    public float DefaultVolume { get; init; } = 1;

    /// <summary>Whether the sound may start again while it still plays.</summary>
    public bool CanReplay { get; init; }
}
