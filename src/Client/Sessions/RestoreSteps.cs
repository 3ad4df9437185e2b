using Game.Sessions;
using Game.UI.Base.Other;

namespace Game.UI.Views;

// What the last run left behind of a battle. The answers to its calls come first, as they decide whether the battle can go on.

public sealed class FinishStarting : LobbyStep
{
    [Inject] readonly SessionStartController starts = null!;

    public override void Run(Action onReady) => starts.FinishStarting(onReady);
}

public sealed class FinishAsking : LobbyStep
{
    [Inject] readonly SessionReviveController revives = null!;

    public override void Run(Action onReady) => revives.FinishAsking(onReady);
}

/// <summary>Asks once about a battle that the last run left behind; one that can't go on is paid.</summary>
public sealed class ShowGameSessionRestore : LobbyStep
{
    [Inject] readonly GameSessionRestoreController restore = null!;
    [Inject] readonly TimerController timers = null!;

    UIHistoryItem? question;

    public void Ask()
    {
        if (question is { Lifetime.IsTerminated: false } || !restore.CanRestoreProgress()) return;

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

        // The way to the bank closes all popups. Unanswered, the session would keep the energy from coming back, and its loot would be lost.
        question?.Lifetime.AddAction(Queue.WhileInMenu(() => timers.NextUpdate(Queue.Stay, () =>
        {
            if (!isAccepted) Ask();
        })));
    }

    protected override void Show() => Ask();
}
