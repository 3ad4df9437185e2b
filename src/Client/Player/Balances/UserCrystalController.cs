using Game.UI;
using Game.UI.Views;

namespace Game;

public sealed class UserCrystalController : Controller
{
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig ui = null!;

    Signal<int> onNotEnoughCrystals = null!;

    public PersistenceValueSubscriber<int> Crystal => user.Crystal;

    /// <summary>Fires with the amount that was asked for.</summary>
    public ISignalSubsribe<int> OnNotEnoughCrystals => onNotEnoughCrystals;

    /// <summary>Signed, and without bounds.</summary>
    public void AddCrystal(int amount) => Crystal.Current += amount;

    /// <summary>Whether the crystals cover the amount; if not, the player is offered the way to the bank.</summary>
    public bool CheckEnoughCount(int amount)
    {
        if (Crystal.Current >= amount)
            return true;

        onNotEnoughCrystals.Fire(amount);
        ui.InfoPopup.Open(new InfoPopupData
        {
            Title = ScriptLocalization.InsufCrystalTitle,
            Content = ScriptLocalization.InsufCrystalText,
            OkText = ScriptLocalization.GoToShopButton,
            AcceptEvent = () => ui.GoToBank(TypeBankTab.Crystal),
        });
        return false;
    }

    /// <summary>Only the signal, for places from which no way leads to the bank.</summary>
    public void GenerateNotEnoughEvent(int amount)
    {
        if (Crystal.Current < amount)
            onNotEnoughCrystals.Fire(amount);
    }

    protected override void OnPreinitialize() => onNotEnoughCrystals = new(Lifetime);
}
