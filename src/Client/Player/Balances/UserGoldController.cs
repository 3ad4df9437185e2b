using Game.UI;
using Game.UI.Views;

namespace Game;

public sealed class UserGoldController : Controller
{
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig ui = null!;

    Signal<int> onNotEnoughGold = null!;

    public PersistenceValueSubscriber<int> Gold => user.Gold;

    /// <summary>Fires with the amount that was asked for.</summary>
    public ISignalSubsribe<int> OnNotEnoughGold => onNotEnoughGold;

    /// <summary>Signed, and without bounds.</summary>
    public void AddGold(int amount) => Gold.Current += amount;

    /// <summary>Whether the gold covers the amount; if not, the player is offered the way to the bank.</summary>
    public bool CheckEnoughCount(int amount)
    {
        if (Gold.Current >= amount)
            return true;

        onNotEnoughGold.Fire(amount);
        ui.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.InsufCoinsTitle,
            Content = ScriptLocalization.InsufCoinsText,
            OkText = ScriptLocalization.GoToShopButton,
            AcceptEvent = () => ui.GoToBank(TypeBankTab.Gold),
        });
        return false;
    }

    protected override void OnPreinitialize() => onNotEnoughGold = new(Lifetime);
}
