using Game.Tutorials;
using Game.UI;
using Game.UI.Base.Other;
using Game.UI.Views.Overlay;

namespace Game;

/// <summary>Shows short messages one after another, with a pause between them. The same text does not wait twice.</summary>
public sealed class ToastController : Controller
{
    const float Pause = 1;

    [Inject] readonly Game game = null!;
    [Inject] readonly TimerController timerController = null!;

    readonly Queue<string> messages = new();
    UIConfig? uiConfig;
    UIHistoryItem? toast;

    /// <summary>Whether messages can be shown; until then they wait.</summary>
    public bool IsReady => uiConfig != null;

    public void Show(string message)
    {
        if (!messages.Contains(message))
            messages.Enqueue(message);
        Display();
    }

    protected override void OnPreinitialize() => game.OnReadyToDisplay.Subscribe(Lifetime, () =>
    {
        var user = game.UserContext!;

        // Only after the first state has been entered, which closes every view.
        user.ExecuteOnReady(Lifetime, () =>
            user.Resolve<TutorialSequenceController>()!.ExecuteOnReady(Lifetime, () => timerController.NextUpdate(Lifetime, () =>
        {
            uiConfig = user.Resolve<UIConfig>();
            Display();
        })));
    });

    void Display()
    {
        if (uiConfig == null || toast != null || !messages.TryDequeue(out var message))
            return;

        toast = uiConfig.ToastNotification.Open(new NotificationData(message));
        if (toast == null || toast.Lifetime.IsTerminated)
        {
            toast = null;
            return;
        }

        toast.Lifetime.AddAction(() =>
        {
            if (!Lifetime.IsTerminated)
                timerController.Delay(Lifetime, Pause, DisplayNext);
        });
    }

    void DisplayNext()
    {
        toast = null;
        Display();
    }
}
