using Platform;

namespace Game;

/// <summary>
/// The game's server, where the program that shows the game runs it too. No run of the game begins before it: nothing is
/// played that can't be saved, and nothing is sent to another program that may have its port.
/// </summary>
public abstract class OwnServer
{
    /// <summary>None where the settings name a server on another machine.</summary>
    public static OwnServer? Current { get; internal set; }

    /// <summary>The base address of all calls.</summary>
    public abstract string Address { get; }

    /// <summary>Why it can't run, or can't save, in the player's language; none while all is well.</summary>
    public abstract string? Trouble { get; }

    /// <summary>What its start is waiting for, in the player's language; none while nothing holds it up.</summary>
    public abstract string? Delay { get; }

    /// <summary>Why there is no connection: a server inside this program knows better than the guess that the network is gone.</summary>
    public static string Explain(string guess) => Current is { } server ? server.Trouble ?? ScriptLocalization.Failed : guess;

    /// <summary>Starts the server, or starts it again when it is in trouble. Ends when the server listens, or when its start has failed.</summary>
    public abstract Task Start();

    /// <summary>The steps that come before each run of the game.</summary>
    public static IEnumerator<Wait> Starting()
    {
        while (Current is { } server)
        {
            var starting = server.Start();
            yield return Wait.While(() => !starting.IsCompleted && server.Delay == null);
            if (!starting.IsCompleted)
            {
                var notice = ServicePopupComponent.Open(new(ScriptLocalization.warning, server.Delay!, ScriptLocalization.exit, FrameLoop.Quit));
                yield return Wait.While(() => !starting.IsCompleted);
                Scene.Destroy(notice.Live()?.Object);
            }
            if (server.Trouble is not { } trouble)
                yield break;

            var popup = ServicePopupComponent.Open(new(ScriptLocalization.warning, trouble, ScriptLocalization.offline_re));
            yield return Wait.While(() => popup.Live() != null);
        }
    }
}
