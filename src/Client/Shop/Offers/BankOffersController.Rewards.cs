using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Views;
using Platform;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Types.Dtos;
using Shared.Types.Enums;

namespace Game.Shop;

// The windows that show what a purchase has brought.
public sealed partial class BankOffersController
{
    [Inject] readonly UIRoots roots = null!;
    [Inject] readonly EquipmentRewardController receivedEquipment = null!;
    [Inject] readonly TriggeredOfferController triggerOffers = null!;

    /// <summary>Buys a chest for a key or for crystals and shows it. Until then nothing can be tapped, so that no second one is bought.</summary>
    /// <param name="shown">Differs from the bought one in the tutorial.</param>
    public void OpenChest(ChestOfferDescriptor bought, ChestOfferDescriptor shown, bool isOpeningWithKey)
    {
        roots.EventSystem.enabled = false;
        BuyChestOffer(bought, delta => ShowChestPrizes(delta, shown, isOpeningWithKey), OpenChestFail);
    }

    /// <summary>The same for a video.</summary>
    public void OpenChestForAdd(ChestOfferDescriptor offer) =>
        OpenChestForAdd(offer, delta => ShowChestPrizes(delta, offer, isOpeningWithKey: false), OpenChestFail, ShowNoAdsPopup);

    public void ShowChestPrizes(InventoryDeltaDto delta, ChestOfferDescriptor offer, bool isOpeningWithKey, bool isQuestChest = false)
    {
        var prizes = GetRewardForOpenChest(delta);
        var window = prizes.Count == 0 ? null : ui.EquipmentPrevWindow.Open(new(prizes, offer, isOpeningWithKey, isQuestChest), _ => AllowTouches());
        if (window == null) AllowTouches();
    }

    void OpenChestFail(ErrorCode error)
    {
        Log.Write(LogType.Log, $"Open Chest Fail with errorCode: {error}");
        AllowTouches();
    }

    void AllowTouches() => roots.EventSystem.enabled = true;

    /// <summary>The items of a special lot, then the level that its experience has brought, then that level's offer.</summary>
    void ShowLotRewards(int levelBefore)
    {
        if (receivedEquipment.EquipmentData.Count > 0)
        {
            ui.SpecialOfferPopup.View?.CloseSelf();
            ui.EquipmentRewardWindow.Open(new EquipmentRewardData([.. receivedEquipment.EquipmentData]))
                ?.Lifetime.AddAction(receivedEquipment.ClearEquipmentData);
        }

        var level = user.AccountLevel.Current;
        if (level <= levelBefore) return;

        var levelUp = ui.PlayerLevelUpWindow.InsertInHistory(new PlayerLevelUpWindowData(level, showOpenNextStageAfterClose: false, null, null));
        if (!triggerOffers.IsOfferedAtLevel(level)) return;

        var data = new TriggeredOfferWindowData { AutoOpen = true, LocationTriggerOffer = LocationTriggerOffer.Window };
        levelUp?.ThenOpen(ui.TriggeredOfferView(triggerOffers.TriggerOffersCount), data);
    }
}
