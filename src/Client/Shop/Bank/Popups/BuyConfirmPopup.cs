using Game.Net;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class BuyConfirmPopupData : UIData
{
    public string? Title, Description;
    public int CrystalCount;
    public Action? Buy;

    /// <summary>Brings the texts and the price up to date when the player's gold has changed.</summary>
    public Action? Update;

    /// <summary>False while the price may still change; the click is then not taken.</summary>
    public Func<bool>? CanBuy;

    /// <summary>What is bought, where there is a picture of it.</summary>
    public Sprite? Icon;

    public string? Amount;
}

/// <summary>Asks before crystals are spent.</summary>
public sealed class BuyConfirmPopup : UIView<BuyConfirmPopupData>
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UserModel user = null!;

    public bool ButtonIsEnable => rpc.Connected;

    /// <summary>Without a price the button leads to the bank.</summary>
    public Price Price =>
        Data is { CrystalCount: > 0 } ? Price.Crystals(Data.CrystalCount, user.Crystal.Current) : new(null, ScriptLocalization.GoToShopButton);

    public void OnBuyClick()
    {
        if (!rpc.Connected || !HasContent || Data?.CanBuy?.Invoke() == false)
            return;

        Data?.Buy?.Invoke();
        CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => Data?.Title).Body;
        var goods = body.AddPart("Goods").PreferredSize(height: 350).ShowIf(() => Data?.Icon != null);
        goods.AddShowpiece(() => Data?.Icon, 290).Anchor(Alignment.Top, 0, 0, 290, 290);
        goods.AddText(() => Data?.Amount, Theme.Giant).AlongBottom(0, 100);
        body.AddPaper(() => Data?.Description);
        body.AddButtonRow().AddPriceButton(() => Price, OnBuyClick).PreferredSize(Buttons.Width).EnableIf(() => ButtonIsEnable);
    }

    protected override void OnOpen()
    {
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, _ => RaisePropertyChanged(nameof(ButtonIsEnable)));
        user.Crystal.SubscribeOnChange(Lifetime, _ => RaisePropertyChanged(nameof(Price)));
        user.Gold.SubscribeOnChange(Lifetime, _ =>
        {
            Data?.Update?.Invoke();
            RebindAll();
        });
    }
}
