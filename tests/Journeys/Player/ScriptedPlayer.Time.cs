using Game.Net;
using Platform;

namespace Journeys;

/// <summary>For journeys over hours and days, and for what the client says to the server meanwhile.</summary>
public sealed partial class ScriptedPlayer
{
    /// <summary>Lets time pass for the device and the server in frames of <paramref name="frameSeconds"/>; without them, in a single one.</summary>
    public void Skip(TimeSpan time, double? frameSeconds = null)
    {
        var seconds = frameSeconds ?? time.TotalSeconds;
        for (var passed = 0.0; passed < time.TotalSeconds; passed += seconds)
        {
            AwaitOtherThreads();
            clock.Pass(seconds);
            FrameLoop.Step(seconds);
        }
    }

    /// <summary>Waits for the answer to a call that the journey made past the screens.</summary>
    public RequestResult<T> Await<T>(IAsyncResponse<T> call)
    {
        Until(() => call.Resolved, what: $"a {typeof(T).Name}");
        return call.Result!;
    }

    /// <summary>The paths of the calls that the client sends while the action runs, such as "/quests/get".</summary>
    public List<string> CallsDuring(Action action)
    {
        var logs = Service<RpcController>().Logs;
        logs.Limit = int.MaxValue;
        logs.Clear();
        action();
        return [.. logs.Collection.Where(entry => entry.Io == PacketLogIO.Call).Select(entry => entry.Key)];
    }
}
