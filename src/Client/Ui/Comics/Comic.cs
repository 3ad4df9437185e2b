using Platform;

namespace Game.UI.Comics;

/// <summary>
/// A story without words: panels that slide in one after the other, to music. Its template is a whole screen with a <see cref="Timeline"/> that
/// begins by itself and stops at the end. The frame and the song lie in the bundle "comics", which the bundle of each comic needs.
/// </summary>
public sealed class Comic
{
    /// <summary>Three bars of the song.</summary>
    public const float PanelSeconds = 6;

    const float SlideSeconds = 0.7f, SlideDistance = 1300, EndSeconds = 1.5f;

    readonly List<(ComicPanel Panel, Image Dot)> panels = [];
    readonly Image curtain;
    readonly SoundSource music;
    readonly float musicVolume;
    float shownTime;

    Comic(UiRect screen, string? layer, AudioClipInfo song, Action<ComicPanel>[] drawings)
    {
        screen.Object.Add<Blank>();
        screen.AddNight(above: 40);
        var page = screen.AddStage("Page");
        foreach (var (index, draw) in drawings.Index())
        {
            var panel = new ComicPanel(page);
            draw(panel);
            panels.Add((panel, page.AddPicture("comic/dot").CentreAt(540 + (index - (drawings.Length - 1) / 2f) * 56, 1662, 30)));
        }

        curtain = screen.AddShade();
        curtain.IsHitTarget = false;

        // What lies over the comic fades with it.
        if (layer != null)
            curtain.Rect.AsScreen(layer, order: 3);
        music = screen.Object.Add(new SoundSource { Group = SoundGroup.Of(nameof(Comic)) });
        musicVolume = song.DefaultVolume;
    }

    float Duration => panels.Count * PanelSeconds + EndSeconds;

    /// <summary>Builds the template of a comic.</summary>
    /// <param name="assets">What the template's function is given: the comic's bundle.</param>
    /// <param name="layer">One of <see cref="CanvasLayers"/>; none for a comic that is put into a window.</param>
    /// <param name="drawings">One for each panel.</param>
    public static SceneObject Build(Platform.Assets assets, string? layer, params Action<ComicPanel>[] drawings)
    {
        var screen = layer == null ? UiRect.New(nameof(Comic)).Fill() : UiTemplate.Screen(nameof(Comic), layer, order: 1);
        var song = assets.Need<AudioLibrary>(AudioLibrary.PathOf("Comics")).Clips[0];
        var comic = new Comic(screen, layer, song, drawings);
        comic.Pose(0);
        screen.Object.Add(new Timeline
        {
            Duration = comic.Duration,
            PlayOnWake = true,
            RealTime = true,
            Clip = Clip.Make(nameof(Comic), comic.Duration, (_, time) => comic.Play(time)),
            Sounds = [new(comic.music, new TimelineSound(0, comic.Duration, song.Clip!))],
        });
        return screen.Object;
    }

    void Play(float time)
    {
        foreach (var (index, (panel, _)) in panels.Index())
            foreach (var sound in panel.SoundsBetween(shownTime - index * PanelSeconds, time - index * PanelSeconds))
                Game.Audio.PlayOneShot(sound);

        shownTime = time;
        music.Group!.Volume = Game.Audio.Music.Current ? musicVolume * (1 - ComicProp.Share(time, Duration - EndSeconds, EndSeconds)) : 0;
        Pose(time);
    }

    void Pose(float time)
    {
        // Which panel is in the middle; a fraction while they slide.
        var position = Enumerable.Range(1, panels.Count - 1)
            .Sum(next => Ease.InOutCubic.At(ComicProp.Share(time, next * PanelSeconds - SlideSeconds / 2, SlideSeconds)));
        foreach (var (index, (panel, dot)) in panels.Index())
        {
            var distance = MathF.Abs(index - position);
            dot.Colour = Colour.White.Fade(distance < 0.5f ? 1 : 0.3f);
            panel.Rect.Object.Active = distance < 1;
            if (distance >= 1)
                continue;

            panel.Rect.Anchored = panel.Rect.Anchored with { X = (index - position) * SlideDistance };
            panel.Pose(time - index * PanelSeconds);
        }

        curtain.Colour = Theme.Ink.Fade(MathF.Max(1 - ComicProp.Share(time, 0, SlideSeconds), ComicProp.Share(time, Duration - SlideSeconds, SlideSeconds)));
    }
}
