using System.Numerics;
using Platform;

namespace Game;

/// <summary>
/// Lifts the log's filter for good when the loading screen is touched round its corners: upper left, upper right, lower right, lower left.
/// Touches elsewhere do no harm.
/// </summary>
public sealed class DebugModeSwitcher : Component, IUpdate
{
    public const string FilterIsOffKey = "DEBUG_FILTER_IS_OFF";

    /// <summary>The screen has six areas, two in a row, counted from the lower left.</summary>
    static readonly int[] sequence = [5, 6, 2, 1];

    int progress;

    public void Update()
    {
        if (progress == sequence.Length || Fingers.Now is not [var finger, ..] || !IsIn(sequence[progress], finger.Position))
            return;
        if (++progress < sequence.Length)
            return;

        Preferences.Plain.Set(FilterIsOffKey, 1);
        Preferences.Plain.Save();
        Log.Allow(Enum.GetValues<LogType>());
        Log.Write(LogType.Log, FilterIsOffKey);
    }

    static bool IsIn(int area, Vector2 point)
    {
        var (width, height) = (Screen.Width / 2, Screen.Height / 3);
        return new Rect((area - 1) % 2 * width, (area - 1) / 2 * height, width, height).Contains(point);
    }
}
