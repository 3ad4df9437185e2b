using Platform;

namespace Game;

/// <summary>Offered to templates: its object is there only with the tools for developers.</summary>
public sealed class DebugCheatDestroyer : Component
{
    protected override void OnWake()
    {
        if (!Game.Context.IsDebug)
            Scene.Destroy(Object);
    }
}
