/*
 * Checks the sound of the client by the voices that the loudspeaker is playing: their clip,
 * volume, position and number. Time moves only as the tests step frames or let seconds pass, so
 * fades can be measured partway. The tests cover the clip libraries and their keys, the splash
 * jingle, the loading sound, overlapping effects and the change of background songs.
 */
using AsyncBundles;
using Game;
using Game.Controllers.States;
using Game.Worlds;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using MissionType = Kalvo.Engine.Descriptions.Chapters.MissionType;

namespace Client.Tests.App;

public class AudioTests : ClientTest
{
    /// <summary>All but the menu's music.</summary>
    static List<Voice> Effects => [.. Sounds.Voices.Where(voice => !voice.Loops)];

    [Fact]
    public void Every_sound_id_has_its_clip_in_the_libraries()
    {
        Start();
        // This library loads asynchronously, so its Result is read only after a second has passed;
        // the other four are built in.
        var songs = AsyncAssets.Retain<AudioLibrary>(AudioLibrary.PathOf("Ambient"));
        Pass(1);
        // ToDictionary throws on a repeated name, so this also shows that no two libraries have a
        // clip of the same name.
        var clips = new[] { "HitEndEffect", "Shot", "UI_Sounds", "World" }.Select(AudioLibrary.BuiltIn).Append(songs.Result!)
            .SelectMany(library => library.Clips).ToDictionary(clip => clip.Name);

        // The song must not be among the built-in resources as well.
        Assert.Null(Resources.BuiltIn.Load<SoundClip>(clips["MetaGame"].Clip!.Name));
        foreach (var id in Enum.GetValues<AudioId>().Where(id => id != AudioId.None))
        {
            Assert.True(clips.TryGetValue($"{id}", out var clip), $"no library has {id}");
            // Sounds are looked up by number, so a clip's key has to be the value of its id.
            Assert.Equal((int)id, clip.Key);
            Assert.InRange(clip.Clip!.Length, 0.05f, 200);
        }
    }

    [Theory]
    [InlineData(1 / 60.0, 1)]
    [InlineData(0.8, 1)]
    [InlineData(1 / 60.0, 0)]
    public void The_arrow_of_the_splash_hits_on_the_bell_of_its_jingle(double firstDrawing, int music)
    {
        // Must be stored before the splash loads, so that it starts with the setting.
        Preferences.Plain.Set("/AudioController/music", music);
        Scene.Load("Splash");
        FrameLoop.Step(0);
        FrameLoop.Step(firstDrawing);

        // The loudspeaker gets a sound after the drawing of the frame that began it.
        Assert.Empty(Sounds.Voices);
        // The ring has no width until the arrow hits, so its first visible frame marks the moment.
        var ring = Scene.Find("ring")!.Transform;
        while (ring.LocalScale.X == 0)
            Frames(1);

        var voice = Assert.Single(Sounds.Voices);
        Assert.EndsWith("Splash_audio", voice.Clip.Name);
        // The position in the jingle is what counts, so the window is the same after a first frame
        // of 0.8 seconds.
        Assert.InRange(voice.Time, 0.64f, 0.72f);
        // With music off the jingle still runs, silently, and the animation keeps its timing.
        Assert.Equal(music > 0, voice.Volume > 0);
    }

    [Fact]
    public void The_loading_screen_comes_with_its_sound_unless_sounds_are_off()
    {
        Start();
        Assert.Empty(Effects);
        Service<IStateManager>().SetState(GameState.Play, usePreloader: true);
        var voice = Assert.Single(Effects);
        Assert.Contains("Level_transition", voice.Clip.Name);
        Assert.Equal(AudioLibrary.BuiltIn("World").Find((int)AudioId.Level_transition)!.DefaultVolume, voice.Volume);

        Service<AudioController>().Sound.Current = false;
        // Lets the first transition and its sound end, so that a voice found below could only be a
        // new one.
        Pass(5);
        Service<IStateManager>().SetState(GameState.Menu, usePreloader: true);
        Assert.Empty(Effects);
        // The fallback is 1, so a 0 shows that the setting was really written.
        Assert.Equal(0, Preferences.Plain.GetInt("/AudioController/sound", 1));
    }

    [Theory]
    [InlineData(AudioId.Click, 2)]
    [InlineData(AudioId.JngWin, 1)]
    [InlineData(AudioId.None, 0)]
    public void A_sound_overlaps_itself_only_when_it_may(AudioId id, int voices)
    {
        Start();
        // The second round shows that a sound which may not overlap itself can be played again
        // once it has ended.
        for (var round = 0; round < 2; round++)
        {
            Service<AudioController>().PlayOneShot(id);
            Service<AudioController>().PlayOneShot(id);
            Assert.Equal(voices, Effects.Count);
            Pass(5);
        }
    }

    [Fact]
    public void Songs_fade_into_each_other_and_one_that_was_asked_for_while_music_was_off_begins_with_it()
    {
        Start();
        var audio = Service<AudioController>();
        audio.PlayBackgroundMusic(AudioId.MetaGame);
        Pass(2);
        audio.PlayBackgroundMusic(AudioId.BossMusic, volume: 0.8f);
        Pass(0.5);
        // Halfway through a fade of one second, BossMusic has half of its 0.8 and MetaGame is
        // still heard.
        Assert.Equal([("BossMusic", 0.4), ("MetaGame", 0.3)], Songs());

        Pass(0.6);
        audio.PlayOneShot(AudioId.JngWin, fadeMusic: true);
        // Near the middle of the jingle the song is held at half volume; afterwards it returns to
        // 0.8.
        Pass(0.45 * Sounds.Voices[^1].Clip.Length);
        Assert.Equal([("BossMusic", 0.4)], Songs());
        Pass(2);
        Assert.Equal([("BossMusic", 0.8)], Songs());

        // Asking for the song that is already playing must not restart it: after half a second its
        // position is half a second further.
        var passed = Sounds.Voices.Single(voice => voice.Loops).Time;
        audio.PlayBackgroundMusic(AudioId.BossMusic, volume: 0.8f);
        Pass(0.5);
        Assert.Equal(passed + 0.5, Sounds.Voices.Single(voice => voice.Loops).Time, 0.1);

        audio.Music.Current = false;
        // Nothing is heard yet, but the request is remembered, and switching music on starts this
        // song and not BossMusic.
        audio.PlayBackgroundMusic(AudioId.AmbientWorld1);
        Assert.Empty(Songs());
        audio.Music.Current = true;
        Pass(1.1);
        Assert.Equal([("AmbientWorld1", 0.5)], Songs());

        // Paused voices don't count as heard. Rounding to one decimal absorbs the frame steps, and
        // sorting makes the order independent of which song began first.
        static IEnumerable<(string, double)> Songs() => Sounds.Voices.Where(voice => voice is { Loops: true, IsPaused: false })
            .Select(voice => (Path.GetFileName(voice.Clip.Name), Math.Round(voice.Volume, 1))).Order();
    }

    [Fact]
    public void No_two_chapters_share_a_song()
    {
        var missions = from chapter in (ChapterId[])[ChapterId.Chapter1, ChapterId.Chapter2, ChapterId.Chapter3]
                       from type in Enum.GetValues<MissionType>()
                       select new MissionDescription { ChapterId = chapter, Type = type };
        // Missions of one chapter may share a song, so equal pairs of chapter and song are merged
        // first. A song that is still there twice then belongs to two chapters, and DistinctBy
        // makes the count smaller.
        var songs = missions.Select(mission => (mission.ChapterId, Song: AudioHelper.SongOf(mission))).Distinct().ToList();
        Assert.Equal(songs.Count, songs.DistinctBy(pair => pair.Song).Count());
    }

    [Fact]
    public void A_clip_without_a_usable_key_gets_the_smallest_free_one()
    {
        // 0, 300 and the repeated 2 can't stay as they are, so the smallest free numbers fill in.
        // The 9 is usable, keeps its clip and is still found by it.
        var library = new AudioLibrary { Clips = [.. new[] { 0, 300, 2, 2, 9 }.Select(key => new AudioClipInfo { Key = key })] };
        library.OnRead();
        Assert.Equal([1, 2, 3, 4, 9], library.Clips.Select(clip => clip.Key));
        Assert.Same(library.Clips[4], library.Find(9));
    }
}
