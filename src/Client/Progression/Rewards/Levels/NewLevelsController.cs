using Game.Sessions;
using Game.UI.Views;

namespace Game.UI;

/// <summary>
/// Remembers the account's new levels until the player has been told. Usually the result of the battle does that. A player
/// who leaves it too early, or ends the game, is told afterwards: each level has a chest that only its window offers.
/// </summary>
public sealed class NewLevelsController : Controller
{
    [Inject] readonly PersistenceController persistence = null!;
    [Inject] readonly ServerAuthorizationController authorization = null!;
    [Inject] readonly SessionLootDepositController deposits = null!;
    [Inject] readonly UserModel user = null!;

    /// <summary>The last level that the player knows of; 0 while there is no newer one.</summary>
    PersistenceValueSubscriber<int> toldLevel = null!;

    public bool AreWaiting => toldLevel.Current > 0 && toldLevel.Current < user.AccountLevel.Current;

    public PlayerLevelUpWindowData Tell() => Tell(toldLevel.Current, onClose: null);

    /// <param name="levelBefore">The window begins with the level above it.</param>
    /// <param name="onClose">See <see cref="PlayerLevelUpWindowData.OnClose"/>.</param>
    public PlayerLevelUpWindowData Tell(int levelBefore, Action? onClose) =>
        new(levelBefore + 1, showOpenNextStageAfterClose: true, onCompleteAction: null, onClose) { LevelBefore = levelBefore };

    /// <summary>Called when the window of the last new level closes, also after a purchase: that brings levels too.</summary>
    public void MarkTold()
    {
        // The end of the run closes the window too.
        if (!Lifetime.IsTerminated)
            toldLevel.Current = 0;
    }

    protected override void OnPreinitialize() =>
        toldLevel = new(Lifetime, persistence[nameof(NewLevelsController)][$"{authorization.AccountId}"], 0);

    protected override void OnInitialize() => deposits.OnDeposit.Subscribe(Lifetime, (result, _) =>
    {
        if (!AreWaiting)
            toldLevel.Current = result.AccountLevelBeforeDeposit;
    });
}
