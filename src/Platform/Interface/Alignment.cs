namespace Platform;

/// <summary>Where something lies in the room that it has.</summary>
public enum Alignment { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight }

public static class Alignments
{
    /// <summary>The part of the spare width on the left: 0, one half or 1.</summary>
    public static float Across(this Alignment alignment) => (int)alignment % 3 / 2f;

    /// <summary>The part of the spare height above: 0, one half or 1.</summary>
    public static float Down(this Alignment alignment) => (int)alignment / 3 / 2f;
}
