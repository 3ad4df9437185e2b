using System.Numerics;

namespace Platform;

/// <summary>What a pointer does. Positions are window pixels from the bottom left. The mouse is pointer 0, and so is the first finger.</summary>
public sealed class PointerInfo
{
    public int Id { get; init; }
    public Vector2 Position { get; set; }

    /// <summary>The way since the event before.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressedAt { get; set; }

    /// <summary>1 for a press by itself, 2 for the second of a double click, and so on.</summary>
    public int Clicks { get; set; } = 1;

    /// <summary>Like <see cref="Clicks"/>, but with the presses that came while the interface took none.</summary>
    public int Presses { get; set; } = 1;

    /// <summary>When the first of them came, in real time.</summary>
    public float FirstPress { get; set; }

    /// <summary>The object that the first of them was for.</summary>
    public SceneObject? FirstTarget { get; set; }

    /// <summary>The player was already pressing here when the button under the pointer came, and has hardly seen it.</summary>
    public bool IsSurprised { get; set; }

    /// <summary>Notches of the wheel, up and to the right.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>The camera of the canvas under the pointer, if it has one.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The top object under the pointer.</summary>
    public SceneObject? Entered { get; set; }

    public PointerInfo Copy() => (PointerInfo)MemberwiseClone();
}
