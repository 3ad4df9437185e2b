using Platform;

namespace Game.Core;

public static class TweenTimers
{
    /// <summary>Calls back after some seconds of game time; killing the motion cancels it.</summary>
    public static Motion StartTimer(float delay, Action? callBack) => Motions.Value(0f, 1f, delay, _ => { }).Completed(() =>
    {
        if (callBack != null)
            callBack();
        else
            Log.Write(LogType.Error, "NullReferenceException: TweenTimers.StartTimer: try to invoke null callBack");
    });
}
