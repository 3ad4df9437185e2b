using Shared.Protocol.Lobby;

namespace Game.Sessions;

/// <summary>Delivers the results of sessions to the server.</summary>
public sealed class SessionLootDepositController : Controller
{
    Signal<BattleCompleteResponse, SessionResult> onSendBattleComplete = null!;

    /// <summary>The server has confirmed a result.</summary>
    public ISignalSubsribe<BattleCompleteResponse, SessionResult> OnSendBattleComplete => onSendBattleComplete;

    /// <summary>No result waits for delivery.</summary>
    public bool DepositStorageIsEmpty => true;

    /// <summary>Sends the first result that waits and calls back when that is done; at once when none waits.</summary>
    public void SendBattleCompleteInfo(Action? onComplete) => onComplete?.Invoke();

    protected override void OnPreinitialize() => onSendBattleComplete = new(Lifetime);
}
