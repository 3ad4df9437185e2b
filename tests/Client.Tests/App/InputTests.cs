/*
 * Checks touch and key input from the host's reports up to what the game hears. The constructor
 * brings the client into play, takes the joystick from its view and notes each touch that the
 * global controller announces. The tests then report fingers, focus or keys, let frames pass and
 * look at the stick or at the notes.
 */
using System.Numerics;
using Game;
using Game.Controllers.States;
using Platform;

namespace Client.Tests.App;

public class InputTests : ClientTest
{
    static readonly Vector2 place = new(200, 300);

    readonly List<string> said = [];
    readonly Joystick stick;

    public InputTests()
    {
        Start();
        Service<IStateManager>().SetState(GameState.Play);
        // The play screen needs a few frames before its view and the stick can be fetched.
        Frames(3);
        stick = Views.InputJoystickView.View!.GetJoystick;
        Service<GlobalTouchController>().OnDown.Subscribe(Program.Lifetime, touch => said.Add($"down {touch.Id}"));
        Service<GlobalTouchController>().OnUp.Subscribe(Program.Lifetime, touch => said.Add($"up {touch.Id} {touch.Phase}"));
    }

    /// <summary>
    /// A report takes effect in a frame, so one is run before the caller looks at the result.
    /// </summary>
    void Finger(int id, Vector2 at, bool isDown = true)
    {
        Host.ReportPointer(id, at, isDown);
        Frames(1);
    }

    [Fact]
    public void The_stick_comes_under_the_finger_and_follows_it_to_its_rim()
    {
        Finger(0, place);
        Assert.Equal((InputPhase.Start, Vector2.Zero), (stick.InputEvent.Phase, stick.InputEvent.Input));
        Assert.Equal(0, Vector2.Distance(place, Host.MiddleOf(stick.Background.Object)), 2);

        // The stick's reach is a quarter of the background's width, brought to screen pixels by
        // the canvas scale, because fingers are reported in pixels.
        var radius = stick.Background.Size.X / 4 * stick.Object.Get<Canvas>(Find.Parents)!.ScaleFactor;
        // Two radii to the left: Input stops at the rim with length 1, while Direction keeps the
        // full -2. The arrow turns by 90 degrees for left.
        Finger(0, place - Vector2.UnitX * 2 * radius);
        Assert.Equal(0, Vector2.Distance(new(-1, 0), stick.InputEvent.Input), 3);
        Assert.Equal(0, Vector2.Distance(new(-2, 0), stick.InputEvent.Direction), 3);
        Assert.Equal(90, Scene.Find("direction")!.Transform.Euler.Z, 1);

        // Lifting puts the handle back in the middle and takes the arrow away.
        Finger(0, place, isDown: false);
        Assert.Equal((InputPhase.End, Vector2.Zero), (stick.InputEvent.Phase, stick.Handle.Anchored));
        Assert.Null(Scene.Find("direction"));
    }

    [Fact]
    public void Only_the_first_finger_counts_and_any_change_of_the_focus_lifts_it_once()
    {
        Fingers.MultiTouch = true;
        Finger(0, place);
        Finger(1, place * 2);
        Host.Focus(false);
        Host.Focus(true);
        Finger(0, place, isDown: false);
        Finger(1, place);
        Finger(1, place, isDown: false);
        // Finger 1 comes while finger 0 is down and is ignored. Losing the focus cancels finger 0,
        // so neither regaining it nor the later lift says anything more. Finger 1 has been down
        // all along, so its next report is no new touch.
        Assert.Equal(["down 0", "up 0 Canceled"], said);
    }

    [Fact]
    public void The_stick_hides_until_the_last_window_has_closed()
    {
        var (first, second) = (Views.InfoPopup.Open(new())!, Views.InfoPopup.Open(new())!);
        Frames(2);
        // Closed in the reverse order of opening; one window is still open, so the stick must stay
        // hidden.
        second.Close();
        Assert.False(stick.Object.Active);
        first.Close();
        Assert.True(stick.Object.Active);
    }

    [Fact]
    public void A_key_tells_each_change_once()
    {
        var key = new KeyboardKey(Program.Lifetime, Key.Space, Service<Events>().OnUpdate);
        key.SubscribeOnChange(Program.Lifetime, changed => said.Add($"{changed.State}"));
        // This subscription hears only the change to Up, and comes after the general one, so
        // "released" follows "Up".
        key.SubscribeOnChange(Program.Lifetime, InputKeyState.Up, _ => said.Add("released"));
        Host.ReportKey(Key.Space, isDown: true);
        // Over five frames the key goes from Down to Pressed and stays there, which must be told
        // once and not in each frame.
        Frames(5);
        Host.ReportKey(Key.Space, isDown: false);
        Frames(5);
        Assert.Equal(["Down", "Pressed", "Up", "released", "None"], said);
    }
}
