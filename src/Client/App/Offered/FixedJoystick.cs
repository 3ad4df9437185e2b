namespace Game;

/// <summary>Offered to templates: a joystick whose base stays where the finger left it.</summary>
public sealed class FixedJoystick : Joystick;
