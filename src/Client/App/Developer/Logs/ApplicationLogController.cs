using Platform;

namespace Game;

/// <summary>Without <see cref="SettingsHelper.DebugTools"/>, only errors are logged with their stack trace.</summary>
public sealed class ApplicationLogController : Controller
{
    [Inject] readonly Game game = null!;

    protected override void OnPreinitialize()
    {
        if (game.IsDebug)
            return;

        foreach (var type in Enum.GetValues<LogType>())
            Log.Traces(type, on: type is not (LogType.Log or LogType.Warning));
    }
}
