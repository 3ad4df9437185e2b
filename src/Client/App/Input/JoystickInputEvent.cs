using System.Numerics;

namespace Game;

public enum InputPhase { Stay = 0, Start = 1, End = 2 }

/// <summary>The last input of a joystick.</summary>
public sealed class JoystickInputEvent
{
    public InputPhase Phase { get; set; }

    /// <summary>At most 1 long, and nothing near the middle.</summary>
    public Vector2 Input { get; set; }

    /// <summary>The input without these limits.</summary>
    public Vector2 Direction { get; set; }
}
