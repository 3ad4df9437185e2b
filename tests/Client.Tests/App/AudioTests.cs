using Game;
using Platform;

namespace Client.Tests.App;

public class AudioTests : Trial
{
    [Fact]
    public void Every_sound_id_has_its_clip_in_the_libraries()
    {
        var clips = new[] { "HitEndEffect", "Shot", "UI_Sounds", "World", "Ambient" }
            .SelectMany(name => Resources.BuiltIn.Load<AudioLibrary>($"AudioLibraries/{name}")?.Clips ?? []).ToDictionary(clip => clip.Name);

        Assert.Empty(Logged);
        foreach (var id in Enum.GetValues<AudioId>().Where(id => id != AudioId.None))
        {
            Assert.True(clips.TryGetValue($"{id}", out var clip), $"no library has {id}");
            Assert.Equal((int)id, clip.Key);
            Assert.InRange(clip.Clip!.Length, 0.05f, 200);
        }
    }

    [Fact]
    public void A_clip_without_a_usable_key_gets_the_smallest_free_one()
    {
        var library = new AudioLibrary { Clips = [.. new[] { 0, 300, 2, 2, 9 }.Select(key => new AudioClipInfo { Key = key })] };
        library.OnRead();
        Assert.Equal([1, 2, 3, 4, 9], library.Clips.Select(clip => clip.Key));
        Assert.Same(library.Clips[4], library.Find(9));
    }
}
