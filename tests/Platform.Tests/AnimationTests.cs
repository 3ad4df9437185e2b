using System.Buffers.Binary;

namespace Platform.Tests;

public class AnimationTests : Trial
{
    class Fighter : Component
    {
        public readonly List<string> Heard = [];
        void Strike(int power) => Heard.Add($"strike {power}");
        void Land() => Heard.Add("land");
    }

    static Clip Walk(string name, float length, bool loops = false) =>
        new(name, length, static (target, time) => target.Transform.LocalPosition = new(time, 0, 0))
        {
            Loops = loops,
            SpeedFrom = loops ? null : "PrepareToAttack",
        };

    static (Animator, Fighter) Figure(params Clip[] clips)
    {
        var thing = new SceneObject("fighter");
        var fighter = thing.Add<Fighter>();
        return (thing.Add(new Animator { Plan = AnimatorPlan.Of(clips) }), fighter);
    }

    [Fact]
    public void Triggers_choose_clips_which_report_their_events_and_return_to_idle()
    {
        var attack = Walk("Plum_Attack", 0.5f);
        attack.Events.AddRange([new(0, "Strike", 7), new(0.5f, "Land"), new(0.25f, "", "PrepareToAttack")]);
        var (animator, fighter) = Figure(attack, Walk("Plum_Idle", 1, loops: true), Walk("Plum_Death", 0.25f));
        Assert.False(animator.IsReady);
        animator.Trigger("Attack");
        animator.Trigger("Dance");
        animator.Set("PrepareToAttack", 2f);
        Frames(1);
        Assert.Equal((true, "Attack"), (animator.IsReady, animator.State));
        Assert.Equal(["strike 7"], fighter.Heard);
        Frames(14);
        Assert.Equal(["strike 7", "land"], fighter.Heard);
        Assert.Equal("Idle", animator.State);

        animator.Set("PrepareToAttack", 1f);
        animator.Trigger("Death");
        animator.Advance(0);
        Assert.Equal("Death", animator.State);
        Frames(60);
        Assert.Equal(0.25f, animator.Transform.LocalPosition.X);

        animator.Trigger("Attack");
        animator.Enabled = false;
        animator.Enabled = true;
        Assert.False(animator.IsReady);
        Frames(1);
        Assert.Equal("Idle", animator.State);
        Assert.True(animator.Has(Animator.Hash("Death")));
    }

    class Waver : Component
    {
        protected override void OnEnabled() => Object.Get<Animator>()!.Trigger("Wave");
    }

    [Fact]
    public void A_trigger_set_while_the_object_is_being_enabled_counts()
    {
        var thing = new SceneObject("waver") { Active = false };
        thing.Add<Waver>();
        var animator = thing.Add(new Animator { Plan = AnimatorPlan.Of([Walk("Idle", 1, loops: true), Walk("Wave", 1)]) });
        thing.Active = true;
        Frames(1);
        Assert.Equal("Wave", animator.State);
    }

    [Fact]
    public void A_template_whose_clip_calls_what_nobody_has_is_refused_by_name()
    {
        var clip = Walk("Plum_Attack", 1);
        clip.Events.Add(new(0, "Striek"));
        var error = Assert.Throws<TemplateException>(() => Templates.Local("Enemies/Plum", () => Figure(clip).Item1.Object));
        Assert.Equal(
            "The template \"Enemies/Plum\" can't be built: the clip \"Plum_Attack\" calls \"Striek\", which no component of \"fighter\" has", error.Message);
    }

    [Fact]
    public void A_clip_player_goes_through_its_queue()
    {
        var (begin, loop) = (Walk("begin", 0.25f), Walk("loop", 0.5f));
        loop.Events.Add(new(0.5f, "round"));
        var player = new SceneObject("hand").Add(new ClipPlayer { Clips = [begin, loop] });
        var rounds = 0;
        player.Event += _ => rounds++;
        player.Play("begin");
        player.Queue("loop", loop: true);
        Assert.True(player.IsPlaying("begin"));
        Frames(20);
        Assert.True(player.IsPlaying("loop"));
        Frames(60);
        Assert.Equal(2, rounds);
        player.Stop();
        Assert.False(player.IsPlaying());
    }

    /// <summary>A silent sound of a second.</summary>
    static SoundClip Second() => SoundClip.Read("second", SecondAsFile())!;

    internal static byte[] SecondAsFile()
    {
        var file = new byte[44 + 8000];
        "RIFF    WAVEfmt "u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(28), 8000);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), 8000);
        return file;
    }

    [Fact]
    public void Sounds_keep_time_and_a_timeline_starts_them()
    {
        Clock.Scale = 0;
        var source = new SceneObject("source").Add(new SoundSource { Clip = Second(), Volume = 0.5f });
        source.Play();
        source.PlayOnce(source.Clip, 4);
        source.PlayOnce(source.Clip);
        Frames(30);
        Assert.Equal((0.5f, true, 3), (MathF.Round(source.Time, 3), source.IsPlaying, Sounds.Voices.Count));
        Assert.Equal(1.25f, Sounds.Voices[1].Volume);
        Host.Minimise();
        FrameLoop.Step(100);
        Host.Restore();
        FrameLoop.Step(0);
        Assert.Equal((0.5f, 3), (MathF.Round(source.Time, 3), Sounds.Voices.Count));
        source.Loop = true;
        Frames(31);
        Assert.Single(Sounds.Voices);
        source.Stop();
        Assert.Empty(Sounds.Voices);

        var stopped = 0;
        var track = new SoundTrack(source, new TimelineSound(0.5f, 0.75f, Second()));
        var timeline = new SceneObject("comic").Add(new Timeline { Duration = 1, RealTime = true, Sounds = [track] });
        timeline.Stopped += () => stopped++;
        timeline.Play();
        Frames(30);
        Assert.False(source.IsPlaying);
        Host.Minimise();
        FrameLoop.Step(100);
        Host.Restore();
        FrameLoop.Step(0);
        Assert.Equal(0.5f, timeline.Time, 3);
        Frames(2);
        Assert.True(source.IsPlaying);
        Frames(20);
        Assert.False(source.IsPlaying);
        Frames(20);
        Assert.Equal((1, false), (stopped, timeline.IsPlaying));

        source.Object.Active = false;
        source.Loop = false;
        source.Time = 0.5f;
        source.Play();
        Assert.False(source.IsPlaying);
        source.Object.Active = true;
        Assert.Equal(0.5f, source.Time);
    }
}
