using Game.Controllers.States;
using Game.Sessions;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>Shows the result of a session. It is not one of the fixed steps: the result of the last session begins the steps of the player's return.</summary>
public sealed class ShowSessionResult : LobbyStep
{
    [Inject] readonly SessionLootDepositController deposits = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionStartController sessionStart = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly Game game = null!;

    SessionResultWindowData data = null!;

    public UIHistoryItem? Last { get; private set; }

    /// <summary>The result was delayed, and the player has gone on without it.</summary>
    bool IsNextBattleUnderWay => !session.IsNewGame;

    /// <summary>Entering the lobby closes every view.</summary>
    bool IsLeavingRoom => preloader.IsOpen && stateManager.State.Is(GameState.PlayBase);

    protected override void OnInitialize()
    {
        deposits.OnDeposit.Subscribe(Lifetime, OnDeposit);
        deposits.OnDelayed.Subscribe(Lifetime, () => Queue.RunOnceInMenu(() => errors.ShowError(ScriptLocalization.SessionResult_Delayed)));
    }

    protected override void Show() => Last = Queue.Insert(Views.SessionResultWindow, data);

    void OnDeposit(SessionResult result, bool isCompleted)
    {
        if (!result.DidDepositReward)
        {
            Tell(result, isCompleted);
            return;
        }

        // The server's answer has added a reward that was credited here before. The profile that corrects this is on its way.
        var awaited = Lifetime.DefineNested();
        profile.OnProfileReceived.Subscribe(awaited.Lifetime, () =>
        {
            awaited.Terminate();
            Tell(result, isCompleted);
        });
    }

    void Tell(SessionResult result, bool isCompleted)
    {
        if (sessionStart.IsSessionStarted)
        {
            game.StartCoroutine(TellAfterStart(result, isCompleted), Lifetime);
            return;
        }

        var deposited = new SessionResultWindowData(
            result, experience.ExperienceAccount, experience.SpanToNextLevel, user.AccountLevel.Current, isCompleted);
        if (ReferenceEquals(result, session.LastResult) && !IsNextBattleUnderWay)
        {
            data = deposited;
            Queue.BeginAnew(this, isUrgent: isCompleted && !IsLeavingRoom);
        }
        else
        {
            Queue.RunOnceInMenu(() => ShowLateResult(deposited));
        }

        Queue.AwaitReturn();
    }

    /// <summary>A battle that is on its way takes the lobby away, with every window in it.</summary>
    IEnumerator<Wait> TellAfterStart(SessionResult result, bool isCompleted)
    {
        yield return Wait.While(() => sessionStart.IsSessionStarted);
        Tell(result, isCompleted);
    }

    /// <summary>The result of an earlier battle closes nothing that the lobby already shows. It waits until another open result has closed.</summary>
    void ShowLateResult(SessionResultWindowData late)
    {
        Last = Last is { Lifetime.IsTerminated: false }
            ? Views.SessionResultWindow.InsertInHistoryAfter(Last, late)
            : Views.SessionResultWindow.Open(late);
        if (Queue.Last is not { Lifetime.IsTerminated: false })
            Queue.Last = Last;
    }
}
