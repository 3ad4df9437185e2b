using Kalvo.Engine;

namespace Game.Worlds;

/// <summary>What the session and the screens may do with a running battle. The queries give none while there is no battle.</summary>
public interface IWorldControl
{
    bool IsPlaying { get; }

    /// <summary>Whether the finger that is down steers the hero; after a pause, only a new touch does. True while there is no battle.</summary>
    bool IsMoveStarted { get; }

    void Play();
    void Pause();

    /// <summary>Goes on after an exit; a dead hero is revived.</summary>
    void Continue();

    /// <summary>For developers: the engine runs on a thread of its own.</summary>
    bool IsMultiThread { get; set; }

    WorldState? GetState();
    WorldPlayerInput? GetInput();
    EngineSnapshot? Snapshot();
    void StartOver();
    void SwitchCamera();
    bool CameraIsDefault { get; }
}
