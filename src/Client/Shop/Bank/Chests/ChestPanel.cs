using Game.Analytics;
using Game.Net;
using Game.Shop;
using Game.Tutorials;
using Game.Utils.Extensions;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

public enum AdChestButtonState { CanOpenForKey = 0, CanWatchVideo = 1, Timer = 2 }

/// <summary>One kind of chest. A key opens it if there is one; else crystals do, or a video where the settings say so.</summary>
public sealed class ChestPanel : ALifetimeInitializeBindableBehaviour
{
    public const float Height = 500;

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    ChestOfferDescriptor offer = null!;

    public ChestType ChestType { get; init; }

    public string ChestName => ChestType.GetLocalizedName();
    public string ChestDescription => ChestType.GetLocalizedDesc();

    /// <summary>How many rewards lie in the best chest; 0 for the others, which don't tell.</summary>
    public int ChestRewardAmount => ChestType == ChestType.Mythic ? settings.Bundles.Count(row => row.Group == offer.BundleGroup) : 0;

    public int KeyCount => user.GetKeys(ChestType);
    public bool IsButtonEnable => IsAdChest ? AdButtonState != AdChestButtonState.Timer : rpc.Connected;
    public string TimerText => rpc.Connected ? bank.TimeLeftChestAdString ?? "" : "";
    public bool ShowsTimer => IsAdChest && AdButtonState == AdChestButtonState.Timer && TimerText != "";

    public AdChestButtonState AdButtonState =>
        KeyCount > 0 ? AdChestButtonState.CanOpenForKey : bank.AddIsAvailable(AdAction.OpenChest) ? AdChestButtonState.CanWatchVideo : AdChestButtonState.Timer;

    public Price Price => KeyCount > 0 ? Price.Key(ChestType, KeyCount) with { Color = EButtonColor.Gold }
        : IsAdChest ? Price.Advert
        : Price.Crystals(offer.CrystalCost, user.Crystal.Current);

    bool IsAdChest => offer.IsAd(settings);
    ChestOfferDescriptor? TutorialOffer => tutorial.TutorialIsActive ? bank.ChestOfferDescriptors.Find(row => row.Type == ChestType.Tutor) : null;
    string Material => ChestType.Material();

    public void OnClickOpenChest()
    {
        if (KeyCount > 0)
            bank.OpenChest(TutorialOffer ?? offer, offer, isOpeningWithKey: true);
        else if (IsAdChest && AdButtonState == AdChestButtonState.Timer)
            toasts.Show(string.Format(ScriptLocalization.ShopChestTimerActive, TimerText));
        else if (IsAdChest)
            bank.OpenChestForAdd(offer);
        else if (crystals.CheckEnoughCount(offer.CrystalCost))
            bank.OpenChest(offer, offer, isOpeningWithKey: false);
        else
            reports.SetPurchaseTriggerType(PurchaseTriggerType.open_chest, $"{ChestType}");
    }

    public void ShowChancesInfo()
    {
        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.ChestInfoBtn, $"{ChestType}");
        uiConfig.ChestDropInfoPopup.Open();
    }

    protected override void Build(UiRect root)
    {
        root.AddShelfCard(Material);
        root.AddPicture("effect/glow").Tinted(Theme.Cream).Anchor(Alignment.Top, 0, 26, 320, 320);
        root.AddRays(Theme.Cream, count: 12).Anchor(Alignment.Top, 0, 30, 300, 300).ShowIf(() => KeyCount > 0);
        root.AddText(() => ChestName, Theme.Label).AlongTop(24, 46, margin: 22);
        root.AddPicture($"shop/chest-{Material}").Anchor(Alignment.Top, 0, 72, 232, 220).KeepsAspect = true;
        root.AddText(() => $"x{ChestRewardAmount}", Theme.Heading).Anchor(Alignment.Top, 84, 236, 90, 56).ShowIf(() => ChestRewardAmount > 1);
        root.AddText(() => ChestDescription, Theme.Mark with { Size = 26 }, wraps: true).AlongTop(294, 76, margin: 24);
        var chances = root.AddPart("Chances").Anchor(Alignment.TopRight, 0, 64, 92, 92);
        chances.AddIcon("mark/hint", 48, 40, 54);
        chances.OnTap(ShowChancesInfo);

        var open = root.AddPriceButton(() => Price, OnClickOpenChest).AlongBottom(20, 102, margin: 22).EnableIf(() => IsButtonEnable).ShowIf(() => !ShowsTimer);
        if (ChestType == ChestType.Common)
            open.Tag(ElementType.CommonChestButton);
        root.AddTimerPill(() => TimerText).AlongBottom(20, 102, margin: 22).ShowIf(() => ShowsTimer).OnTap(OnClickOpenChest);
    }

    protected override void OnLifetimeInitialized()
    {
        if (bank.GetDearestChestOffer(ChestType) is not { } dearest)
        {
            Object.Active = false;
            return;
        }

        offer = dearest;
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        events.OnPause.Subscribe(Lifetime!, _ => RebindAll());
        bank.OnChangeChestOffers.Subscribe(Lifetime!, RebindAll);
        foreach (var balance in bank.Keys.Append(user.Crystal))
            balance.SubscribeOnChange(Lifetime!, _ => RebindAll());
        MakeBindReadyAndRebindAll();
    }
}
