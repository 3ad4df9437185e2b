using Platform;

namespace Game;

/// <summary>Starts the game anew when the player comes back after a long time, since too much may have changed meanwhile.</summary>
public sealed class GameReloaderController : Controller
{
    [Inject] readonly Events events = null!;
    [Inject] readonly Game game = null!;

    DateTime pauseTime;

    /// <summary>A player who signs in may leave for the code in a mail, and must find the overlay as it was.</summary>
    public bool IsOrvvellOverlayActive { get; set; }

    protected override void OnInitialize()
    {
        pauseTime = Clock.Utc;
        events.OnPause.Subscribe(Lifetime, isPaused =>
        {
            if (isPaused)
                pauseTime = Clock.Utc;
            else if (!IsOrvvellOverlayActive && Math.Round((Clock.Utc - pauseTime).TotalSeconds, 3) > SettingsHelper.MaxPauseInBackground)
                game.Restart();
        });
    }
}
