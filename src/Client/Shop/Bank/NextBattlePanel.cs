using Game.Net;
using Game.Shop;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>Stands above the energy for sale: the time until the next battle, and a little energy for a video.</summary>
public sealed class NextBattlePanel : ALifetimeInitializeBindableBehaviour
{
    const float CardWidth = 492, CardHeight = 330, ShelfHeight = 40;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UserEnergyController energy = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly TimerController timers = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool CanFight => energy.Energy.Current >= settings.Constants.EnergyForBattle;
    public TimeSpan TimeToBattle => energy.TimeUntil(settings.Constants.EnergyForBattle);
    public string Title => CanFight ? ScriptLocalization.Energy_Ready : ScriptLocalization.Energy_NextBattle;

    public bool IsVideoReady => bank.AddIsAvailable(AdAction.GetEnergy);
    public string VideoTitle => VideoTimer == null ? ScriptLocalization.Bank_Free : ScriptLocalization.Energy_NextVideo;
    public string VideoAmount => VideoOffer is { } offer && bank.GetLoot(offer.BundleGroup) is [var loot, ..] ? $"+{loot.Amount}" : "";
    public string? VideoTimer => timers.GetTimerValueInString(TypeFormatTime.Days, AdAction.GetEnergy.ToTimerKind(), shortFormat: true);

    EnergyOfferDescriptor? VideoOffer => bank.EnergyOfferDescriptors.Find(offer => offer.Type == PaymentType.Ad);

    public void GoToBattle()
    {
        if (uiConfig.MainMenu.View is { } menu)
            menu.GoToPage(menu.StagePage.PageIndex);
    }

    public void Watch()
    {
        if (VideoOffer is { } offer)
            bank.BuyAdvertisingOffer(AdAction.GetEnergy, offer, _ => RebindAll());
    }

    protected override void Build(UiRect root)
    {
        var cards = root.PreferredSize(height: CardHeight + ShelfHeight).AddGrid(2, CardWidth, CardHeight, ShopPieces.CardGap).AlongTop(0, CardHeight);
        var battle = AddCard("rare", "menu/play", () => Title);
        battle.AddTimerPill(() => TimeToBattle).AlongBottom(24, 100).ShowIf(() => !CanFight);
        battle.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Play, GoToBattle).AlongBottom(24, 100, margin: 70).ShowIf(() => CanFight);
        var video = AddCard("epic", "pack/energy-1", () => VideoTitle);
        video.AddText(() => VideoAmount, Theme.Title).Place(300, 102, 160, 80);
        video.AddPriceButton(() => Price.Advert, Watch, color: EButtonColor.Green).AlongBottom(24, 100, margin: 70)
            .EnableIf(() => IsVideoReady).ShowIf(() => VideoTimer == null);
        video.AddTimerPill(() => VideoTimer).AlongBottom(24, 100).ShowIf(() => VideoTimer != null);

        UiRect AddCard(string material, string picture, Func<string?> title)
        {
            var card = cards.AddPart(picture);
            card.AddShelfCard(material);
            card.AddText(title, Theme.Heading).AlongTop(22, 56, margin: 22);
            card.AddIcon(picture, CardWidth / 2, 142, 126);
            return card;
        }
    }

    protected override void OnLifetimeInitialized()
    {
        energy.Energy.SubscribeOnChange(Lifetime!, _ => RebindAll());
        bank.OnAdvertisingOfferChanged.Subscribe(Lifetime!, (_, _) => RebindAll());
        timers.OnTimerIsOver.Subscribe(Lifetime!, (_, _) => RebindAll());
        rpc.OnNetworkStateChanged.Subscribe(Lifetime!, _ => RebindAll());
        MakeBindReadyAndRebindAll();
    }
}
