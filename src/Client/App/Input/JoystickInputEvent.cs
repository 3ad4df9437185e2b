using System.Numerics;

namespace Game;

public enum InputPhase { Stay = 0, Start = 1, End = 2 }

/// <summary>What a joystick was last told.</summary>
public sealed class JoystickInputEvent
{
    public InputPhase Phase { get; set; }

    /// <summary>At most 1 long, and nothing near the middle.</summary>
    public Vector2 Input { get; set; }

    /// <summary>The input as it was before these limits.</summary>
    public Vector2 Direction { get; set; }
}
