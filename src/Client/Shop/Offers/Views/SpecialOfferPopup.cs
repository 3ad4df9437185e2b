using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Shared.Protocol.Lobby;

namespace Game.UI.Views;

public sealed class SpecialOfferPopupData : UIData
{
    /// <summary>The lobby has opened it, not the player.</summary>
    public bool AutoOpen;
}

/// <summary>The offers tab by itself.</summary>
public sealed class SpecialOfferPopup : UIView<SpecialOfferPopupData>
{
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;

    SpecialOfferBankTab tab = null!;

    /// <summary>One of <see cref="SpecialOfferOpenings"/>.</summary>
    public int Opening => Data is { AutoOpen: true } ? SpecialOfferOpenings.PopupByItself : SpecialOfferOpenings.PopupByPlayer;

    /// <summary>For developers, and without a button: asks for gold, crystals and energy.</summary>
    public void OnClick()
    {
        if (!Device.DebugBuild)
            return;

        rpc.Rpc.Request(new CheatGoldRequest());
        rpc.Rpc.Request(new CheatCrystalRequest());
        rpc.Rpc.Request(new CheatEnergyRequest());
    }

    protected override void Build(UiRect root) =>
        tab = root.AddPopup(() => ScriptLocalization.SpecialOffer_Title, banner: EButtonColor.Red).Body
            .AddShortList(1320).AddPart(new SpecialOfferBankTab { HasTitle = false });

    protected override void OnOpen()
    {
        tab.SetLifetime(Lifetime, updateOnEnable: true);
        reports.PL_SendSpecialOfferOpen(Opening, bank);
    }
}
