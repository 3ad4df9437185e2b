using Game.UI;
using Game.UI.Base.Components;
using Game.UI.Views;
using Platform;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.Shop;

/// <summary>The windows that show what a purchase has brought.</summary>
public sealed class BankRewardWindows
{
    [Inject] readonly UIConfig ui = null!;
    [Inject] readonly UIRoots roots = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly EquipmentRewardController receivedEquipment = null!;
    [Inject] readonly TriggeredOfferController triggerOffers = null!;

    /// <summary>The tutorial's hand lets taps through even then.</summary>
    bool isChestAwaited;

    /// <summary>Until a chest's prizes show nothing can be tapped, so that no second one is bought.</summary>
    /// <returns>False while another chest's prizes are awaited.</returns>
    public bool StopTouches()
    {
        if (isChestAwaited)
            return false;

        roots.EventSystem.enabled = false;
        return isChestAwaited = true;
    }

    public void AllowTouches()
    {
        roots.EventSystem.enabled = true;
        isChestAwaited = false;
    }

    public void ShowChestPrizes(List<EquipmentData> prizes, ChestOfferDescriptor offer, bool isOpeningWithKey, bool isQuestChest = false)
    {
        var awaited = Lifetime.Define(Lifetime.Eternal);
        awaited.Lifetime.AddAction(AllowTouches);
        var window = prizes.Count == 0
            ? null
            : ui.EquipmentPrevWindow.Open(new(prizes, offer, isOpeningWithKey, isQuestChest), _ => awaited.Terminate());

        // A battle that begins at this moment closes the window before it has shown.
        if (window == null)
            awaited.Terminate();
        else
            window.Lifetime.AddDefinition(awaited);
    }

    public void OpenChestFail(ErrorCode error)
    {
        Log.Write(LogType.Log, $"Open Chest Fail with errorCode: {error}");
        AllowTouches();
    }

    /// <summary>The items of a special lot, then the level that its experience has brought, then that level's offer.</summary>
    public void ShowLotRewards(int levelBefore)
    {
        if (receivedEquipment.EquipmentData.Count > 0)
        {
            ui.SpecialOfferPopup.View?.CloseSelf();
            ui.EquipmentRewardWindow.Open(new EquipmentRewardData([.. receivedEquipment.EquipmentData]))
                ?.Lifetime.AddAction(receivedEquipment.ClearEquipmentData);
        }

        var level = user.AccountLevel.Current;
        if (level <= levelBefore)
            return;

        var levelUp = ui.PlayerLevelUpWindow.InsertInHistory(new PlayerLevelUpWindowData(level, showOpenNextStageAfterClose: false, null, null));
        if (!triggerOffers.IsOfferedAtLevel(level))
            return;

        var data = new TriggeredOfferWindowData { AutoOpen = true, LocationTriggerOffer = LocationTriggerOffer.Window };
        levelUp?.ThenOpen(ui.TriggeredOfferView(triggerOffers.TriggerOffersCount), data);
    }
}
