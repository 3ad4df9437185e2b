using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Lets a part of a picture swing gently about its place, in real time.</summary>
public sealed class Floating : Component, IUpdate
{
    Vector2 rest;

    /// <summary>How far it goes to either side.</summary>
    public Vector2 Reach { get; init; }

    /// <summary>The duration of one swing, there and back.</summary>
    public float Seconds { get; init; } = 4;

    public void Update() => ((UiRect)Transform).Anchored = rest + Reach * MathF.Sin(Clock.RealNow * MathF.Tau / Seconds);

    protected override void OnWake() => rest = ((UiRect)Transform).Anchored;
}
