using Platform;

namespace Game;

/// <summary>Covers everything for some seconds of game time, also while another scene is loaded. There is one of a kind at most.</summary>
public abstract class Curtain<TSelf> : Component, IUpdate where TSelf : Curtain<TSelf>
{
    static TSelf? shown;

    float remaining;

    public void Update()
    {
        // A tutorial's hint may stop the game's clock behind the curtain, and wait for a tap that can't reach it.
        remaining -= Clock.Scale == 0 ? Clock.RealFrameTime : Clock.FrameTime;
        if (remaining >= 0)
            return;

        Scene.Destroy(Object);
        OnTimeIsUp();
    }

    /// <summary>Shows the curtain for some seconds. One that is up already keeps its remaining time.</summary>
    protected static void Show(string template, float time)
    {
        if (shown.Live() != null)
            return;

        shown = Scene.Create(Resources.BuiltIn.Load<TSelf>(template)!);
        shown.Object.Survive();
        shown.remaining = time;
    }

    protected virtual void OnTimeIsUp() { }

    protected override void OnDestroyed()
    {
        if (shown == this)
            shown = null;
    }
}
