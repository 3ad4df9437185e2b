using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Offered to templates: gives a rectangle of a cell a stored placement when the cell wakes.</summary>
public sealed class InfiniteScrollItem : Component
{
    Vector2 anchorMin, anchorMax, lower, upper;

    public UiRect? Rect { get; init; }

    /// <summary>Stores the placement that the rectangle has now.</summary>
    public void CopyPreset()
    {
        if (Rect == null)
            return;

        (anchorMin, anchorMax) = (Rect.AnchorMin, Rect.AnchorMax);
        (lower, upper) = (Rect.Lower, Rect.Upper);
    }

    protected override void OnWake()
    {
        if (Rect == null)
            return;

        (Rect.AnchorMin, Rect.AnchorMax) = (anchorMin, anchorMax);
        (Rect.Lower, Rect.Upper) = (lower, upper);
    }
}
