using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class TriggeredOfferWindowData : UIData
{
    /// <summary>It opens because an offer has just been triggered.</summary>
    public bool TriggerOpening;

    /// <summary>The lobby has opened it, not the player.</summary>
    public bool AutoOpen;

    public LocationTriggerOffer LocationTriggerOffer;
}

/// <summary>All trigger offers. It closes with the last of them.</summary>
public class TriggeredOfferWindow : UIView<TriggeredOfferWindowData>
{
    [Inject] readonly TriggeredOfferController offers = null!;

    public List<InitDataLot> TriggerOffers { get; private set => Change(ref field, value); } = [];

    protected override void Build(UiRect root) =>
        BindLots(root.AddWindowFrame(() => ScriptLocalization.Bank_Offers, EButtonColor.Red, "menu/gift").Body.AddScrollColumn(28));

    protected void BindLots(UiRect column) => column.BindList(() => TriggerOffers, (TriggeredOfferLot panel, InitDataLot lot) => panel.Init(Lifetime, lot));

    protected override void OnOpen()
    {
        offers.OnTriggerOffersChanged.Subscribe(ContentLifetime, TakeOffers);
        TakeOffers();
        if (TriggerOffers.FindLast(lot => lot.TriggerOpening && lot.OfferData.Descriptor.Type == TriggerType.ChapterComplete) is { } reported)
            offers.Report(reported, isBought: false);
    }

    /// <summary>Offers that end first stand first. If there are new ones, these stand first, and both groups begin with the offer that ends last.</summary>
    void TakeOffers()
    {
        var all = offers.AllTriggerOffers;
        if (all.Count == 0)
        {
            // It may also open empty: the last offer ran out while the window waited behind others, or the new one is not known yet.
            CloseSelf();
            return;
        }

        var sorted = all.Exists(offer => offer.IsNew)
            ? all.OrderByDescending(offer => offer.IsNew).ThenByDescending(offer => offer.Dto.OfferEndTimeUtc)
            : all.OrderBy(offer => offer.Dto.OfferEndTimeUtc);
        var location = Data?.LocationTriggerOffer ?? LocationTriggerOffer.Window;
        TriggerOffers = [.. sorted.Select(offer => new InitDataLot(offer, Data?.TriggerOpening ?? false, location))];
        offers.MarkOffersWasShown(all);
    }
}

/// <summary>Shows a single offer, in a popup.</summary>
public sealed class TriggeredOfferPopup : TriggeredOfferWindow
{
    protected override void Build(UiRect root) =>
        BindLots(root.AddPopup(() => ScriptLocalization.TriggerOffer_Title, "menu/gift", EButtonColor.Red).Body.AddShortList(1200));
}
