/*
 * Checks motions, the timed changes of a transform or a value, alone and in sequences. Frames
 * moves time on by 60 frames to the second, so frame counts in the tests can be read as times, 30
 * being half a second. Watched hangs callbacks on a motion that write to the list said, and the
 * order in that list shows how the motion began and ended.
 */
using System.Numerics;

namespace Platform.Tests;

public class MotionTests : Trial
{
    readonly Transform thing;
    readonly List<string> said = [];

    public MotionTests() => thing = new SceneObject("thing").Transform;

    Motion Watched(Motion motion) => motion.Started(() => said.Add("started")).Completed(() => said.Add("completed")).Killed(() => said.Add("killed"));

    [Fact]
    public void A_motion_reads_its_start_after_the_delay_and_ends_exactly()
    {
        // Half a second of delay, then half a second of movement.
        var motion = Watched(Motions.Move(thing, new(10, 0, 0), 0.5f).Delay(0.5f).Ease(Ease.Linear));
        Frames(15);
        // Moved during the delay, so the motion must start from y = 4; halfway it then stands at x
        // = 5 and y = 2.
        thing.Position = new(0, 4, 0);
        Assert.Empty(said);
        Frames(30);
        Assert.Equal(5, thing.Position.X, 3);
        Assert.Equal(2, thing.Position.Y, 3);
        Frames(15);

        Assert.Equal(new(10, 0, 0), thing.Position);
        Assert.False(motion.IsActive);
        Assert.Equal(["started", "completed", "killed"], said);
    }

    /// <summary>
    /// After 30 frames the motion is halfway, at 5. Only a motion with a last loop can be
    /// completed; an endless one stays where it is even when asked. The second Kill must add no
    /// events.
    /// </summary>
    [Theory]
    [InlineData(true, 1, "started completed killed", 10f)]
    [InlineData(false, 1, "started killed", 5f)]
    [InlineData(true, -1, "started killed", 5f)]
    public void A_killed_motion_goes_to_its_end_when_asked_and_when_it_has_one(bool complete, int loops, string expected, float place)
    {
        var motion = Watched(Motions.Move(thing, new(10, 0, 0), 1).Ease(Ease.Linear).Loops(loops));
        Frames(30);
        motion.Kill(complete);
        motion.Kill(complete);
        Assert.Equal(expected, string.Join(" ", said));
        Assert.Equal(place, thing.Position.X, 3);
    }

    [Fact]
    public void A_motion_of_a_destroyed_target_ends_without_a_step()
    {
        var steps = 0;
        // The value has no target of its own, so thing is passed along to tie the motion's life to
        // it.
        Watched(Motions.Value(0f, 1f, 1, _ => steps++, thing));
        Frames(2);
        Scene.Destroy(thing.Object);
        Frames(2);
        Assert.Equal(2, steps);
        Assert.Equal(["started", "killed"], said);
    }

    [Fact]
    public void Clocks_loops_and_turns()
    {
        Clock.Scale = 0;
        Motion? none = null;
        // The chained calls accept null and pass it on.
        Assert.Null(none.Delay(1).Ease(Ease.InBack).On(MotionClock.Real));
        var (game, real) = (0f, 0f);
        Motions.Value(0f, 1f, 1, value => game = value);
        Motions.Value(0f, 1f, 0.5f, value => real = value).Ease(Ease.Linear).On(MotionClock.Real).Loops(2, backAndForth: true);
        Frames(45);
        // With the game clock stopped, only the other runs: 0.75 seconds are one way of 0.5 and
        // half of the way back.
        Assert.Equal((0, 0.5f), (game, MathF.Round(real, 3)));

        List<int> whole = [];
        Motions.Value(0, 5, 10 / 60f, whole.Add).Ease(Ease.Linear).On(MotionClock.Real);
        thing.Euler = new(0, 350, 0);
        Motions.Rotate(thing, new(0, 10, 0), 1 / 3f).Ease(Ease.Linear).On(MotionClock.Real);
        Frames(10);
        // The values grow by 0.5 a frame and halves round to the even number, so 1.5 and 2.5 both
        // give 2.
        Assert.Equal([0, 1, 2, 2, 2, 3, 4, 4, 4, 5], whole);
        Assert.Equal(0, MathF.Sin(thing.Euler.Y * MathF.PI / 180), 3);
    }

    [Fact]
    public void A_sequence_runs_its_parts_in_order_side_by_side_and_again()
    {
        var second = new SceneObject("second").Transform;
        // One round lasts a second: 0.5 of moving with the scaling beside it, the call, 0.25 of
        // pause and 0.25 of moving.
        var sequence = Motions.Sequence()
            .Then(Motions.LocalMove(thing, new(1, 0, 0), 0.5f))
            .With(Motions.Scale(second, 3, 0.25f))
            .Call(() => said.Add($"moved {thing.LocalPosition.X}"))
            .Pause(0.25f)
            .Then(Motions.LocalMove(thing, new(2, 0, 0), 0.25f))
            .Loops(2)
            .Completed(() => said.Add("over"));
        Frames(20);
        Assert.Equal(new(3), second.LocalScale);
        Assert.Empty(said);
        Frames(20);
        Assert.Equal(["moved 1"], said);
        Frames(25);
        // Frame 65 is five frames into the second round. The first move starts from 0 again, not
        // from the 2 where the round ended.
        Assert.InRange(thing.LocalPosition.X, 0, 0.9f);
        Frames(60);
        Assert.Equal(["moved 1", "moved 1", "over"], said);
        Assert.Equal(2, thing.LocalPosition.X);
        Assert.False(sequence.IsActive);
    }

    [Fact]
    public void Shakes_and_punches_leave_things_as_they_were_and_paths_pass_their_points()
    {
        Motions.Shake(thing, 0.5f, new(0, 0, 20), 10);
        Motions.Punch(thing, new(0.5f), 0.5f);
        var (turned, grown) = (0f, 0f);
        for (var i = 0; i < 31; i++)
        {
            // Z of the quaternion is the sine of half the angle, so 0.05 is a turn of nearly 6
            // degrees.
            Frames(1);
            (turned, grown) = (MathF.Max(turned, MathF.Abs(thing.LocalRotation.Z)), MathF.Max(grown, thing.LocalScale.X));
        }

        Assert.True(turned > 0.05f && grown > 1.4f);
        // Compared exactly: the end must restore the start and not just come close.
        Assert.Equal((Quaternion.Identity, Vector3.One), (thing.LocalRotation, thing.LocalScale));

        var nearest = float.PositiveInfinity;
        Motions.Path(thing, [new(1, 1, 0), new(2, 0, 0)], 1).Ease(Ease.Linear)
            .Stepped(() => nearest = MathF.Min(nearest, Vector3.Distance(thing.Position, new(1, 1, 0))));
        Frames(61);
        Assert.True(nearest < 0.02f);
        Assert.Equal(2, thing.Position.X, 3);
    }

    [Fact]
    public void A_sequence_ends_when_it_comes_to_a_destroyed_target()
    {
        var second = new SceneObject("second").Transform;
        Watched(Motions.Sequence()
            .Then(Motions.Scale(thing, 2, 0.1f)).Call(() => Scene.Destroy(thing.Object)).Pause(0.1f).Call(() => said.Add("went on"))
            .Then(Motions.Scale(second, 2, 0.1f)).Call(() => said.Add("too far")).Loops(-1));
        // The second target is gone before the first frame, yet the sequence runs until it reaches
        // that part. Destroying thing after its own part is over does not stop it either.
        Scene.Destroy(second.Object);
        Frames(60);
        Assert.Equal(["started", "went on", "killed"], said);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_sequence_that_swings_for_ever_calls_on_each_way_out_and_ends_with_its_target(bool isNested)
    {
        var grow = Motions.Scale(thing, 2, 0.5f);
        // The call stands at the far end of the swing and speaks on the way out only.
        var pulse = Motions.Sequence().Then(isNested ? Motions.Sequence().Then(grow) : grow).Call(() => said.Add("large")).Loops(-1, backAndForth: true);
        Frames(105);
        // After 1.75 seconds the second way back is half done. The default ease is not linear, so
        // the scale is near 1.75 and not 1.5.
        Assert.InRange(thing.LocalScale.X, 1.7f, 1.8f);

        Scene.Destroy(thing.Object);
        Frames(60);
        Assert.False(pulse.IsActive);
        Assert.Equal(["large", "large"], said);
    }

    [Fact]
    public void Completing_all_motions_of_a_target_leaves_the_end_of_the_youngest()
    {
        Motions.Scale(thing, 2, 1);
        Motions.Scale(thing, 3, 1);
        Motions.KillAll(thing.Object, complete: true);
        // Both motions are brought to their ends, and the one made last has the last word.
        Assert.Equal(new(3), thing.LocalScale);
    }
}
