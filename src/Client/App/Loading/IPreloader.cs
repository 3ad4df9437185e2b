using Platform;

namespace Game;

/// <summary>The loading screen. It is up while anybody asks for it.</summary>
public interface IPreloader
{
    /// <summary>Asks for the screen until the lifetime ends; the provider counts in the progress.</summary>
    void Open(Lifetime lifetime, IProgressProvider? provider = null);

    /// <summary>
    /// Asks for the screen until the lifetime ends, and runs the action once it is fully shown. This provider does not count in the
    /// progress.
    /// </summary>
    void Open(Lifetime lifetime, Action onReady, IProgressProvider? provider = null);

    /// <summary>True when the screen begins to show, false when it begins to hide.</summary>
    ISignalSubsribe<bool> OnPreloaderChanged { get; }

    bool IsOpen { get; }
    float Progress { get; }

    /// <summary>The line below the bar.</summary>
    string TextStatus { get; set; }

    /// <summary>Set while content is downloaded.</summary>
    bool BundlesInProcess { get; set; }
}

public static class PreloaderExtensions
{
    /// <summary>Runs the action behind the loading screen. Afterwards this request for the screen ends, even if the action has failed.</summary>
    public static void RunBehind(this IPreloader preloader, Lifetime lifetime, Action action)
    {
        var showing = lifetime.DefineNested();
        preloader.Open(showing.Lifetime, () =>
        {
            Guard.Run(action);
            showing.Terminate();
        });
    }
}
