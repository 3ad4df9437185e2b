using Game.Sessions;
using Game.UI.Base.Other;

namespace Game.UI.Views;

/// <summary>Asks about a battle that the last run left behind, after the server has answered its open requests. A battle that can't go on is paid.</summary>
public sealed class ShowGameSessionRestore : LobbyStep
{
    [Inject] readonly SessionStartController starts = null!;
    [Inject] readonly SessionReviveController revives = null!;
    [Inject] readonly GameSessionRestoreController restore = null!;
    [Inject] readonly TimerController timers = null!;

    UIHistoryItem? question;

    public void Ask() => Run(() => { });

    public override void Run(Action onReady) =>
        starts.FinishStarting(Queue.WhileInMenu(() => revives.FinishAsking(Queue.WhileInMenu(() => base.Run(onReady)))));

    protected override void OnInitialize() => starts.OnLeftBehind.Subscribe(Lifetime, () => Queue.RunOnceInMenu(Ask));

    protected override void Show()
    {
        if (starts.IsSessionStarted || question is { Lifetime.IsTerminated: false } || !restore.CanRestoreProgress())
            return;

        var isAccepted = false;
        question = Queue.Insert(Views.InfoPopup, new InfoPopupData
        {
            Title = ScriptLocalization.SessionRestorePopup_Title,
            Content = ScriptLocalization.SessionRestorePopup_Text,
            AcceptEvent = () =>
            {
                isAccepted = true;
                restore.RestoreSession();
            },
            CancelEvent = restore.KillSession,
            DisableBackButtonClick = true,
        });

        // The way to the bank closes all popups, so an unanswered question comes again. Else the session would keep the energy from coming back,
        // and its loot would be lost.
        question?.Lifetime.AddAction(Queue.WhileInMenu(() => timers.NextUpdate(Queue.Stay, () =>
        {
            if (!isAccepted)
                Show();
        })));
    }
}
