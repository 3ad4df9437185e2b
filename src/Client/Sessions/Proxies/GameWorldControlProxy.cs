using Game.Worlds;
using Kalvo.Engine;

namespace Game.Sessions;

/// <summary>The control of whichever world runs, for screens that outlast it. It also has the two positions of the camera.</summary>
public sealed class GameWorldControlProxy : Controller, IWorldControl
{
    // Height, depth and pitch; developers move them while a battle runs.
    public float FirstSetYpos = 16, FirstSetZpos = -8, FirstSetXrot = 55;
    public float SecondSetYpos = 15, SecondSetZpos = -8.5f, SecondSetXrot = 48;

    [Inject] readonly WorldController worldController = null!;
    [Inject] readonly UserModel user = null!;

    public bool IsPlaying => Control is { IsPlaying: true };
    public bool IsMoveStarted => Control?.IsMoveStarted ?? true;

    /// <summary>The player's setting, which holds between two worlds as well.</summary>
    public bool CameraIsDefault => user.CameraIsPerspective.Current;

    public bool IsMultiThread
    {
        get => Control is { IsMultiThread: true };
        set => Control?.IsMultiThread = value;
    }

    IWorldControl? Control => worldController.GetPlayer();

    public void Play() => Control?.Play();
    public void Pause() => Control?.Pause();
    public void Continue() => Control?.Continue();
    public WorldState? GetState() => Control?.GetState();
    public WorldPlayerInput? GetInput() => Control?.GetInput();
    public EngineSnapshot? Snapshot() => Control?.Snapshot();
    public void StartOver() => Control?.StartOver();
    public void SwitchCamera() => Control?.SwitchCamera();
}
