using Platform;

namespace Game;

/// <summary>
/// Covers everything for some seconds, also while another scene is loaded. There is one of a kind at most. It counts real time, as a run
/// may begin with a hint that stops the game's clock.
/// </summary>
public abstract class Curtain<TSelf> : Component, IUpdate where TSelf : Curtain<TSelf>
{
    static TSelf? shown;

    float remaining;

    public void Update()
    {
        remaining -= Clock.RealFrameTime;
        if (remaining >= 0) return;

        Scene.Destroy(Object);
        OnTimeIsUp();
    }

    /// <summary>One that is there already keeps its remaining time.</summary>
    protected static void Show(string template, float time)
    {
        if (shown.Live() != null) return;

        shown = Scene.Create(Resources.BuiltIn.Load<TSelf>(template)!);
        shown.Object.Survive();
        shown.remaining = time;
    }

    protected virtual void OnTimeIsUp() { }

    protected override void OnDestroyed()
    {
        if (shown == this) shown = null;
    }
}
