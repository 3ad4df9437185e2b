using Platform;

namespace Desktop;

/// <summary>Ends the game after some seconds; the action runs before the last frame is drawn.</summary>
sealed class Ending(double seconds, Action last) : Component, IUpdate
{
    public void Update()
    {
        if (Clock.RealNow < seconds)
            return;
        last();
        FrameLoop.Quit();
    }
}
