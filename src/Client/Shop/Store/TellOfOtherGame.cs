using Game.Shop;

namespace Game.UI.Views;

/// <summary>A payment may wait for another game to be played here again.</summary>
public sealed class TellOfOtherGame : LobbyStep
{
    [Inject] readonly PurchaseController purchases = null!;

    protected override void Show() => purchases.TellOfOtherGame();
}
