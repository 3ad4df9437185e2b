using Platform;

namespace Game;

/// <summary>Covers everything for some seconds of game time.</summary>
public sealed class BlackScreenComponent : Component, IUpdate
{
    static BlackScreenComponent? shown;

    float remaining;

    /// <summary>Does nothing while one is there already.</summary>
    public static void Show(float time)
    {
        if (shown.Live() != null || Resources.BuiltIn.Load<BlackScreenComponent>("BlackScreen") is not { } template) return;

        shown = Scene.Create(template);
        shown.Object.Survive();
        shown.remaining = time;
    }

    public void Update()
    {
        remaining -= Clock.FrameTime;
        if (remaining < 0) Scene.Destroy(Object);
    }
}
