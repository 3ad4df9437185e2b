/*
 * Turns the deposit of a session's loot into popups. The result of the latest session clears the
 * queue and goes first, while an older one is slipped in among what is open; after either,
 * ReturnSteps run once the menu shows. Delayed and refused results become messages in the menu.
 * ShowNewLevels runs as a step of both chains and uses lastResult to place its window behind an
 * open result.
 */
using Game.Sessions;
using Game.UI.Base.Other;

namespace Game.UI.Views;

// What becomes of a battle's result, and the account's new levels that it has brought.
public sealed partial class UIViewQueueController
{
    [Inject] readonly SessionLootDepositController deposits = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly NewLevelsController newLevels = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly UIErrorMessageController errors = null!;

    /// <summary>
    /// The pending wait for ReturnSteps. Each deposit ends the former one, so two deposits before
    /// the menu shows run the steps once and not twice.
    /// </summary>
    Lifetime.Definition? afterSession;
    /// <summary>
    /// May point to a window that has closed already, so its Lifetime is checked before anything is
    /// placed after it.
    /// </summary>
    UIHistoryItem? lastResult;

    void WatchResults()
    {
        deposits.OnDeposit.Subscribe(Lifetime, OnDeposit);
        deposits.OnDelayed.Subscribe(Lifetime, () => RunOnceInMenu(Lifetime.DefineNested(), () => errors.ShowError(ScriptLocalization.SessionResult_Delayed)));
        deposits.OnRefused.Subscribe(Lifetime, () => RunOnceInMenu(Lifetime.DefineNested(), ShowRefusedResult));
    }

    void OnDeposit(SessionResult result, bool isCompleted)
    {
        // Taken on arrival, since a late result may wait for the menu while experience and level
        // move on.
        var data = new SessionResultWindowData(result, experience.ExperienceAccount, experience.DifferenceExperience, user.AccountLevel.Current, isCompleted);
        // Compares the object itself: a result with equal contents from another session still
        // counts as late.
        if (ReferenceEquals(result, session.LastResult))
        {
            ClearQueue();
            steps.Enqueue(Now(() => lastResult = Insert(uiConfig.SessionResultWindow, data)));
            // Otherwise the result stays in the queue, and ReturnSteps line up behind it when the
            // menu shows.
            if (isCompleted) RunNext();
        }
        else
        {
            RunOnceInMenu(Lifetime.DefineNested(), () => ShowLateResult(data));
        }

        afterSession?.Terminate();
        RunOnceInMenu(afterSession = Lifetime.DefineNested(), () => Run(ReturnSteps()));
    }

    /// <summary>The result of an earlier battle closes nothing that the lobby shows already, and waits for one that shows.</summary>
    void ShowLateResult(SessionResultWindowData data)
    {
        lastResult = lastResult is { Lifetime.IsTerminated: false }
            ? uiConfig.SessionResultWindow.InsertInHistoryAfter(lastResult, data)
            : uiConfig.SessionResultWindow.Open(data);
        if (historyItem is not { Lifetime.IsTerminated: false }) historyItem = lastResult;
    }

    void ShowRefusedResult()
    {
        // Runs from the event and as the first step of the start. Whichever comes first forgets
        // the refusal, and the other stops here.
        if (!deposits.HasRefused) return;

        uiConfig.InfoPopup.Open(new InfoPopupData { Title = ScriptLocalization.warning, Content = ScriptLocalization.SessionResult_Refused, DisabelCloseBtn = true });
        deposits.ForgetRefused();
    }

    /// <summary>Those that the result hasn't told of when it closes.</summary>
    void ShowNewLevels()
    {
        if (lastResult is { Lifetime.IsTerminated: false } result)
        {
            // Whether levels are waiting is asked when the result closes, not now, because the
            // result may tell of them itself. If the player has left the menu by then, nothing
            // opens and the levels stay untold.
            result.Lifetime.AddAction(WhileInMenu(() =>
            {
                if (newLevels.AreWaiting) uiConfig.PlayerLevelUpWindow.InsertInHistoryAfter(result, newLevels.Tell());
            }));
        }
        else if (newLevels.AreWaiting)
        {
            Insert(uiConfig.PlayerLevelUpWindow, newLevels.Tell());
        }
    }
}
