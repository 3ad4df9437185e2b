using System.Numerics;
using Game.Analytics;
using Game.Sessions;
using Game.Shop;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <summary>The shop: six tabs below each other in one list, under a row of toggles that follows the scrolling.</summary>
public sealed class BankMenuPage : AMenuPageView
{
    const int OffersTab = 0, ChestsTab = 1, AdvertsTab = 2, FirstCurrencyTab = 3;
    const float BarHeight = 140;

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly Game game = null!;
    [Inject] readonly IInjector injector = null!;
    [Inject] readonly BankOffersController bank = null!;
    [Inject] readonly TriggeredOfferController triggerOffers = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly PurchaseProductAnalyticsController reports = null!;
    [Inject] readonly MarketingAnalyticsController marketing = null!;
    [Inject] readonly SessionStartController sessionStart = null!;
    [Inject] readonly FrameRateController frameRate = null!;

    readonly List<ATab> tabs = [];
    readonly List<CustomToggle> toggles = [];
    ScrollView scroll = null!;
    LayoutElement farewell = null!;

    /// <summary>A tab has been chosen since the page was last closed.</summary>
    bool isTabChosen;

    bool isOpeningReported;

    /// <summary>For the page's button in the dock.</summary>
    public event Action? NotificationsChanged;

    public override MenuPageType PageType => MenuPageType.Bank;

    /// <summary>It is kept while the page is closed.</summary>
    public int CurrentTab { get; private set; }

    public bool ChestNotif { get; private set; }
    public bool AdsNotif { get; private set; }
    public bool HaveNotifications => ChestNotif || AdsNotif;
    public string BankNotificationsText => bank.ChestRewardAmount > 0 ? $"{bank.ChestRewardAmount}" : "!";

    public CurrencyBankTab? GetCurrencyBankTab(TypeBankTab type) => tabs.OfType<CurrencyBankTab>().FirstOrDefault(tab => tab.BankTabType == type);

    public void ScrollToCrystal() => ScrollTo(TypeBankTab.Crystal);
    public void ScrollToGold() => ScrollTo(TypeBankTab.Gold);
    public void ScrollToEnergy() => ScrollTo(TypeBankTab.Energy);

    /// <summary>Shows the chests, but doesn't turn the menu to the bank as the others do.</summary>
    public void ScrollToChests() => SwitchPage(ChestsTab);

    public void ScrollTo(TypeBankTab type) => game.StartCoroutine(GoToTab(FirstCurrencyTab + (int)type));

    public void SwitchPage(int index)
    {
        Log.Write(LogType.Log, $"BankMenuPage.SwitchPage to {index}, current {CurrentTab}");
        if (index != CurrentTab)
            ShowTab(index);
    }

    protected override void Build(UiRect root)
    {
        var page = root.AddPage(EButtonColor.Gray);
        scroll = page.AddList(0, new Margins(24, 0, 24, 0)).Fill(top: BarHeight, bottom: -40);
        scroll.Moved.Wire(_ => OnScrollChange());

        page.AddPart("Awning").AlongTop(BarHeight - 40, 100).Object.Add(new PaintedImage { IsHitTarget = false, Paint = PaintAwning });
        var bar = page.AddPanel("shop/beam").AlongTop(-30, BarHeight + 26, margin: -20).Rect
            .AddRow(18, Alignment.Centre).Named("ShopTabs").Fill(48, 38, 48, 14);
        AddTab(bar, new SpecialOfferBankTab(), "menu/gift");
        AddTab(bar, new ChestBankTab(), "chest/rare").WithBadge(() => ChestNotif ? BankNotificationsText : null, EButtonColor.Red);
        AddTab(bar, new AdvertisingTab(), "currency/advert").WithBadge(() => AdsNotif);
        AddTab(bar, new CurrencyBankTab { BankTabType = TypeBankTab.Crystal }, "currency/crystal");
        AddTab(bar, new CurrencyBankTab { BankTabType = TypeBankTab.Gold }, "currency/gold");
        AddTab(bar, new CurrencyBankTab { BankTabType = TypeBankTab.Energy }, "currency/energy");
        AddFarewell();
    }

    // The tabs live as long as the menu, since they can be seen while the pages move.
    protected override void OnInitialize()
    {
        foreach (var tab in tabs)
            tab.SetLifetime(Lifetime, updateOnEnable: false);
        bank.OnChestAvailableChanged.Subscribe(Lifetime, _ => CheckBubble());
        bank.OnAdvertisingOfferChanged.Subscribe(Lifetime, (_, _) => CheckAdsNotifications());
        foreach (var keys in bank.Keys)
            keys.SubscribeOnChange(Lifetime, _ => AnnounceBadges());
        bank.OnChangeSpecialOffers.Subscribe(Lifetime, KeepPlace);
        triggerOffers.OnTriggerOffersChanged.Subscribe(Lifetime, KeepPlace);
        sessionStart.OnEnergyPropose.Subscribe(Lifetime, () => uiConfig.GoToBank(TypeBankTab.Energy));
        Select(CurrentTab);
        CheckAdsNotifications();
    }

    protected override void OnOpen()
    {
        frameRate.SetTempFrameRate(FrameRateLevel.Framerate60, Lifetime);
        if (!isTabChosen && !bank.HasAvailableSpecialOffer)
        {
            Log.Write(LogType.Log, "BankMenuPage.OnOpen: reset current page");
            CurrentTab = OffersTab;
        }

        if (!reports.BankOpenAutomatically)
        {
            marketing.SendAppsFlyerEvent(AnalyticsEvent.bank_press);
            if (!isOpeningReported)
                reports.PL_SendBankOpen(CurrentTab);
        }

        isOpeningReported = false;
        var meter = new BankFpsMeter(() => triggerOffers.TriggerOffersCount, () => bank.SpecialOffersCount);
        injector.Inject(meter);
        meter.Init(Lifetime);
        ShowTab(CurrentTab);
    }

    protected override void OnUpdateView() => tabs.ForEach(tab => tab.UpdateView());

    protected override void OnClose()
    {
        frameRate.RestoreFrameRate();
        isTabChosen = isOpeningReported = false;
    }

    static void PaintAwning(Backdrop awning)
    {
        const int stripes = 16;
        const float stripe = 108;
        for (var i = 0; i < stripes; i++)
            awning.Place(new Prop(i % 2 == 0 ? "shop/awning-ruby" : "shop/awning-bone", (i + 0.5f) * stripe, 86, stripe));
    }

    CustomToggle AddTab<T>(UiRect bar, T tab, string icon) where T : ATab
    {
        var index = tabs.Count;
        tabs.Add(scroll.Content.AddPart(tab));

        var tile = bar.AddPanel("panel/tile").Named(icon).PreferredSize(100, share: 1).Rect;
        var chosen = tile.AddPicture("shop/tile-chosen").Fill(-4, -4, -4, -4);
        tile.AddPicture(icon).Anchor(Alignment.Centre, 0, 2, 88, 88).KeepsAspect = true;
        var toggle = tile.Object.Add(new CustomToggle { ActiveSceneObject = chosen.Object });
        toggle.Tapped.Wire(_ =>
        {
            UiSound.Play(AudioId.Click_switch);
            SwitchPage(index);
            Select(index);
        });
        toggles.Add(toggle);
        return toggle;
    }

    /// <summary>It fills the view below the last tab, so that this one too can come to the top.</summary>
    void AddFarewell()
    {
        var end = scroll.Content.AddPart("Farewell");
        farewell = end.Object.Add<LayoutElement>();
        var scene = end.AddPart("Stall").Anchor(Alignment.Centre, 0, 0, 1000, 640);
        scene.AddProp("map/cloud", 170, 230, 260).Floats(24, 0, 9);
        scene.AddProp("map/cloud", 850, 400, 210).Floats(18, 0, 7);
        var island = scene.AddPart("Island").Fill().Floats(0, 8, 5);
        island.AddProp("map/island", 500, 560, 560);
        island.AddProp("map/pine", 320, 290, 130);
        island.AddProp("menu/bank", 480, 330, 240);
        island.AddProp("pack/gold-2", 650, 360, 130);
        scene.AddText(() => ScriptLocalization.Bank_Farewell, Theme.Heading).AlongBottom(10, 60);
    }

    IEnumerator<Wait> GoToTab(int index)
    {
        uiConfig.MainMenu.View?.GoToBank();
        yield return Wait.Frame;
        if (this.Live() == null)
            yield break;

        SwitchPage(index);

        // Set even if it is the tab that was left last: the opening must not go back to the first.
        isTabChosen = isOpeningReported = true;
    }

    void ShowTab(int index)
    {
        isTabChosen = true;
        Select(index);
        SnapTo((UiRect)tabs[index].Transform);
        reports.PL_SendBankOpen(index);
        if (index == OffersTab)
            reports.PL_SendSpecialOfferOpen(SpecialOfferOpenings.Bank, bank);
    }

    void Select(int index)
    {
        CurrentTab = index;
        foreach (var (place, toggle) in toggles.Index())
            toggle.SetIsOn(place == index);
        CheckBubble();
    }

    void SnapTo(UiRect tab)
    {
        Layout.Rebuild(scroll.Content);
        farewell.Preferred = new(-1, MathF.Max(700, scroll.Viewport.Size.Y - ((UiRect)tabs[^1].Transform).Size.Y));
        Layout.Rebuild(scroll.Content);
        scroll.Halt();
        scroll.Content.Anchored = new Vector2(scroll.Content.Anchored.X, TopOf(tab));
    }

    /// <summary>The offers stand above all else, and what the player looks at must not move when one comes or goes.</summary>
    void KeepPlace()
    {
        var tab = (UiRect)tabs[CurrentTab].Transform;
        var before = TopOf(tab);
        Layout.Rebuild(scroll.Content);
        scroll.Content.Anchored += new Vector2(0, TopOf(tab) - before);
    }

    /// <summary>From the top of the list.</summary>
    static float TopOf(UiRect tab) => -tab.LocalPosition.Y - tab.Size.Y * (1 - tab.Pivot.Y);

    /// <summary>A tab becomes the current one when its top comes near that of the view, or when a good part of its end has come back into it.</summary>
    void OnScrollChange()
    {
        var reached = tabs.FindIndex(tab =>
        {
            var rect = (UiRect)tab.Transform;
            var height = rect.Size.Y;
            var top = TopOf(rect) - MathF.Abs(scroll.Content.Anchored.Y);
            return (top > 0 && top < height / 6) || (top + height >= height / 4 && top + height < height / 2);
        });
        if (IsOpened && reached >= 0)
            Select(reached);
    }

    void CheckAdsNotifications()
    {
        AdsNotif = Array.Exists([AdAction.GetEnergy, AdAction.GetCrystals, AdAction.GetGold], videos.TemporaryAdIsAvailable);
        CheckBubble();
    }

    /// <summary>The tab that the player looks at needs no badge.</summary>
    void CheckBubble()
    {
        ChestNotif = bank.ChestAvailable && CurrentTab != ChestsTab;
        if (CurrentTab == AdvertsTab)
            AdsNotif = false;
        AnnounceBadges();
    }

    void AnnounceBadges()
    {
        RebindAll();
        NotificationsChanged?.Invoke();
    }
}
