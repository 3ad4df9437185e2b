using System.Diagnostics;
using System.Runtime.CompilerServices;
using Game;
using Platform;

namespace Journeys;

/// <summary>Frames, and what the player waits for. Frames run as fast as they can, and each counts as 1/60 s unless another rate is set.</summary>
public sealed partial class ScriptedPlayer
{
    /// <summary>Seconds of the game's time after which a wait fails.</summary>
    const double Patience = 30;

    const int FramesBetweenChecks = 30;

    /// <summary>Work on other threads takes real time, and more of it on a busy machine.</summary>
    static readonly TimeSpan RealPatience = TimeSpan.FromSeconds(20), LongestWork = TimeSpan.FromMinutes(3);

    /// <summary>
    /// The game's time stands still while a call is on its way, so an answer comes with the next frame, however busy the machine is. Only a journey
    /// about an answer that is held back lets it run on.
    /// </summary>
    public bool AwaitsAnswers { get; set; } = true;

    /// <summary>With more than 0, an answer comes at some time within this many seconds.</summary>
    public double LongestAnswer { get; set; }

    public int FramesPerSecond { get; set; } = 60;

    double FrameSeconds => 1.0 / FramesPerSecond;

    /// <summary>The service of this type, from the player's scope when there is one: for checking what the client holds.</summary>
    public T Service<T>() where T : class =>
        Root.Context.UserContext?.Resolve<Game.UI.UIContext>()?.Resolve<T>() ?? Root.Context.UserContext?.Resolve<T>()
        ?? Root.Context.Resolve<T>() ?? throw new JourneyException($"There is no {typeof(T).Name}.");

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count && FrameLoop.IsRunning; i++)
        {
            AwaitOtherThreads();
            clock.Pass(FrameSeconds);
            SkipInterruptions();
            FrameLoop.Step(FrameSeconds);
            if (Clock.Frame % FramesBetweenChecks == 0 && FrameLoop.IsRunning)
                screenCheck.Look();
        }
    }

    /// <summary>Lets time pass, for a journey that is about time. To wait for something, use <see cref="Until"/>.</summary>
    public void Pass(double seconds) => Frames((int)Math.Ceiling(seconds / FrameSeconds));

    /// <summary>Runs frames until the condition holds. If it never does, the failure tells what is on the screen.</summary>
    public void Until(Func<bool> condition, double seconds = Patience, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var watch = Stopwatch.StartNew();
        for (var waited = 0.0; !condition(); waited += FrameSeconds)
        {
            if (!FrameLoop.IsRunning)
                throw new JourneyException($"The program has ended while the player waited for {what}.");
            if (waited > seconds && watch.Elapsed > RealPatience)
                throw Failure($"The player waited in vain for {what}.");

            // Something else is at work, then; the game's time must not run away from it.
            if (waited > seconds / 3)
                Thread.Sleep(waited > seconds ? 15 : 1);
            Frames();
        }
    }

    /// <summary>Waits until the game is ready and no loading screen shows.</summary>
    public void WaitUntilLoaded()
    {
        Frames(2);
        Until(() => Root.Context.Live() is { IsReady: true, IsReadyToDisplay: true } && !IsLoading(), what: "the end of the loading screen");
    }

    /// <summary>Waits until a text, or an object of this name, shows; on a window that another one covers it counts too.</summary>
    public void See(string what) => Until(() => Sees(what), what: $"\"{what}\" to show");

    /// <summary>Waits until a view or another component of this type is in the scene and switched on, and gives it.</summary>
    public T See<T>() where T : class
    {
        Until(Sees<T>, what: $"a {typeof(T).Name} to show");
        return Sight.All<T>()[^1];
    }

    public void SeeNo(string what) => Until(() => !Sees(what), what: $"\"{what}\" to go");

    public void SeeNo<T>() where T : class => Until(() => !Sees<T>(), what: $"the {typeof(T).Name} to go");

    public bool Sees(string what) => Sight.Find(what).Count > 0;

    public bool Sees<T>() where T : class => Sight.All<T>().Count > 0;

    /// <summary>Lets what has just opened arrive, checks the screen, and saves it when pictures are asked for.</summary>
    public void Picture(string name, double after = 0.6)
    {
        Pass(after);
        screenCheck.Look();
        if (setup.PicturePrefix != null)
            Screen.Save($"{setup.PicturePrefix}{name}.png");
    }

    bool IsLoading() => Service<IPreloader>().IsOpen || Sees<BlackScreenComponent>() || Sees<PreloaderViewComponent>();

    void AwaitOtherThreads()
    {
        if (!SpinWait.SpinUntil(() => !BackgroundWork.IsRunning && (WebCall.Unanswered == 0 || !AwaitsAnswers), LongestWork))
            throw new JourneyException($"{(BackgroundWork.IsRunning ? "Work on another thread" : "An answer of the server")} has not come in {LongestWork}.");
    }

    JourneyException Failure(string text)
    {
        if (setup.PicturePrefix != null)
            Screen.Save($"{setup.PicturePrefix}failed.png");
        var loading = Root.Context.Live()?.Resolve<IPreloader>() is PreloaderController { IsOpen: true } screen ? $"held by {screen.GetNames()}" : "free";
        return new JourneyException($"{text}\n{Sight.Describe()}\nLoading screen: {loading}\n{string.Join("\n", Problems())}");
    }
}
