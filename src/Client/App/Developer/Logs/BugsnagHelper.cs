using Game.Analytics;
using Platform;

namespace Game;

public static class BugsnagHelper
{
    /// <summary>Notes what the game is doing for the crash reporter, which runs on phones only.</summary>
    public static void LeaveBreadcrumb(string text)
    {
        if (Device.Kind != DeviceKind.Desktop)
            BugsnagAnalytics.LeaveBreadcrumb(text);
    }
}
