using System.Numerics;
using Platform;

namespace Game;

/// <summary>A finger on the screen, or the mouse.</summary>
public readonly record struct Touch(int Id, Vector2 Position, FingerPhase Phase);
