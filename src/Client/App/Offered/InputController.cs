using Platform;

namespace Game;

/// <summary>Offered to authors: tells the state of the Escape key and holds the last input of the joystick.</summary>
public sealed class InputController : Controller
{
    [Inject] readonly Events events = null!;

    public KeyboardKey Escape { get; set; } = null!;
    public JoystickInputEvent? JoystickInput { get; set; }

    protected override void OnInitialize() => Escape = new KeyboardKey(Lifetime, Key.Escape, events.OnUpdate);
}
