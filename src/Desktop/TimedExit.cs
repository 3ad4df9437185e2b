using Platform;

namespace Desktop;

/// <summary>Ends the game after some seconds, to check that it starts, and saves what its last frame shows.</summary>
sealed class TimedExit(double seconds, string? picture) : Component
{
    /// <summary>Only if the command line asks for it.</summary>
    public static void Schedule(Launch launch)
    {
        if (launch.Seconds is { } seconds)
            new SceneObject("End of the check").Add(new TimedExit(seconds, launch.Picture)).Object.Survive();
    }

    protected override void OnWake() => StartRoutine(Waiting());

    IEnumerator<Wait> Waiting()
    {
        yield return Wait.RealSeconds((float)seconds);
        yield return Wait.EndOfFrame;
        if (picture != null)
            Screen.Save(picture);
        FrameLoop.Quit();
    }
}
