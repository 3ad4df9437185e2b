using System.Numerics;

namespace Game;

/// <summary>Nine places of the screen. <see cref="None"/> is anywhere.</summary>
public enum UnlockZoneType { None, TopLeft, TopCenter, TopRight, CenterLeft, CenterCenter, CenterRight, BottomLeft, BottomCenter, BottomRight }

public static class UnlockZone
{
    /// <summary>The middle of each zone, in shares of the screen from its lower left corner.</summary>
    public static IReadOnlyDictionary<UnlockZoneType, Vector2> Zones { get; } = new Dictionary<UnlockZoneType, Vector2>
    {
        [UnlockZoneType.None] = new(0.5f, 0.5f),
        [UnlockZoneType.TopLeft] = new(0.1f, 0.85f),
        [UnlockZoneType.TopCenter] = new(0.5f, 0.85f),
        [UnlockZoneType.TopRight] = new(0.9f, 0.85f),
        [UnlockZoneType.CenterLeft] = new(0.1f, 0.4f),
        [UnlockZoneType.CenterCenter] = new(0.5f, 0.4f),
        [UnlockZoneType.CenterRight] = new(0.9f, 0.4f),
        [UnlockZoneType.BottomLeft] = new(0.1f, 0.1f),
        [UnlockZoneType.BottomCenter] = new(0.5f, 0.1f),
        [UnlockZoneType.BottomRight] = new(0.9f, 0.1f),
    };
}
