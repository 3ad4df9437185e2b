using Game.Analytics;
using Game.Social;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

public sealed class MainMenuData : UIData
{
    public MenuPageType Page;
}

/// <summary>The five pages between two battles, and the dock that leads to them. The loading screen waits until it is there.</summary>
public sealed class MainMenu : UIView<MainMenuData>, IUIOverlay, IUpdate
{
    const float HoldSeconds = 0.5f, DockHeight = 180;

    [Inject] readonly Game game = null!;
    [Inject] readonly IPreloader preloader = null!;
    [Inject] readonly RootPreloaderProvider progress = null!;
    [Inject] readonly TimerController timerController = null!;
    [Inject] readonly UIOpenWindowsHandler windows = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    readonly List<AMenuPageView> pages = [];
    CanvasGroup group = null!;

    public BankMenuPage BankPage { get; private set; } = null!;
    public HeroMenuPage HeroPage { get; private set; } = null!;
    public StageMenuPage StagePage { get; private set; } = null!;
    public TalentMenuPage AbilitiesPage { get; private set; } = null!;
    public ClanMenuPage ClanPage { get; private set; } = null!;

    public PageStrip ScrollSnap { get; private set; } = null!;

    /// <summary>Keys fly to the shop's button, where the chests are.</summary>
    public ParticlePathComponent Particles { get; private set; } = null!;

    /// <summary>The page that is open; -1 before the first frame.</summary>
    public int CurrentPage { get; private set => Change(ref field, value); } = -1;

    public string? BankNotification => BankPage.HaveNotifications ? BankPage.BankNotificationsText : null;
    public bool HeroNotification => equipment.CanFuse || equipment.CanUpgrade || equipment.HaveNewItem;
    public bool TalentNotification => AbilitiesPage.ShowNotifTalents;

    public bool PageActive(int page) => page == CurrentPage;

    public void GoToPage(int page) => ScrollSnap.GoTo(page);

    public void GoToBank() => GoToPage(BankPage.PageIndex);

    public override void UpdateView() => pages.ElementAtOrDefault(CurrentPage)?.UpdateView();

    /// <summary>Pages open and close in pairs, and only the open one offers its controls to the tutorials.</summary>
    public void Update()
    {
        if (!HasContent || ScrollSnap.CurrentPage == CurrentPage || !pages[ScrollSnap.CurrentPage].IsInitialised)
            return;

        if (pages.ElementAtOrDefault(CurrentPage) is { } left)
        {
            left.Close();
            foreach (var element in TutorialTargets(left).Where(element => element.IsRegistered))
                element.UnRegister();
        }

        CurrentPage = ScrollSnap.CurrentPage;
        pages[CurrentPage].Open();
        foreach (var element in TutorialTargets(pages[CurrentPage]).Where(element => !element.IsRegistered))
            element.Register();
    }

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        group = root.Object.Add<CanvasGroup>();
        var strip = root.AddPart("Pages").Fill();
        ScrollSnap = strip.Object.Add(new PageStrip { Content = strip.AddPart("Content").Fill(), StartPage = (int)MenuPageType.Stage });
        ScrollSnap.PageChosen.Wire(_ => audio.PlayOneShot(AudioId.Slide));
        BankPage = AddPage<BankMenuPage>();
        HeroPage = AddPage<HeroMenuPage>();
        StagePage = AddPage<StageMenuPage>();
        AbilitiesPage = AddPage<TalentMenuPage>();
        ClanPage = AddPage<ClanMenuPage>();

        var dock = root.AddPart("Dock").AlongBottom(0, DockHeight);
        dock.AddPanel("dock/back").Fill(bottom: -28);
        var bank = AddButton(dock, MenuPageType.Bank, "menu/bank").Tag(ElementType.MenuBankToggle);
        bank.Corner.WithBadge(() => BankNotification, EButtonColor.Red);
        BankPage.NotificationsChanged += () => RaisePropertyChanged(nameof(BankNotification));
        AddButton(dock, MenuPageType.Hero, "menu/hero").Tag(ElementType.MenuHeroToggle).Corner.WithBadge(() => HeroNotification);
        AddButton(dock, MenuPageType.Stage, "menu/play").Tag(ElementType.MenuStageToggle);
        AddButton(dock, MenuPageType.Talents, "menu/talents").Tag(ElementType.MenuTalentsToggle).Corner.WithBadge(() => TalentNotification);
        AbilitiesPage.NotificationsChanged += () => RaisePropertyChanged(nameof(TalentNotification));
        AddButton(dock, MenuPageType.Clan, "menu/clan");
        Particles = root.Object.Add<ParticlePathComponent>().AddKeyPaths(bank.Transform);
    }

    protected override void OnOpen()
    {
        foreach (var signal in (ISignalSubsribe<bool>[])[equipment.OnFuseAvailable, equipment.OnNewItemsChange, equipment.OnUpgradeAvailable])
            signal.Subscribe(Lifetime, _ => RaisePropertyChanged(nameof(HeroNotification)));

        var hold = Lifetime.DefineNested();
        progress.Register<MainMenu>(new ProgressProviderByTime(nameof(MainMenu), TimeSpan.FromSeconds(HoldSeconds)));
        preloader.Open(hold.Lifetime);
        audio.PlayBackgroundMusic(AudioId.MetaGame);
        Particles.Init(Lifetime);

        if (Data != null)
            GoToPage((int)Data.Page);
        game.StartCoroutine(InitPages(hold), Lifetime);
        windows.OnOpenComplete.Subscribe(Lifetime, HideUnderFullScreenWindow);
        windows.OnActiveWindowsChanged.Subscribe(Lifetime, _ => ShowUnlessCovered());
        windows.OnClose.Subscribe(Lifetime, ShowUnlessCovered);
        TimeTracker.Stop(TimeTracker.TrackId.MainMenuOpened);
        TimeTracker.Print();
        analytics.SendMainMenuLoadedEvent();
    }

    protected override void OnClose() => pages.Find(page => page.IsOpened)?.Close();

    bool IsCovered => windows.HasOpenWindowsOfWindowType(WindowType.FullScreen) || windows.HasOpenWindowsOfType<IUIFullScreen>();

    /// <summary>One page a frame, and first the one that shows, so that the loading screen goes on moving. It waits for all of them.</summary>
    IEnumerator<Wait> InitPages(Lifetime.Definition hold)
    {
        var filling = Lifetime.DefineNested();
        preloader.Open(filling.Lifetime);
        foreach (var (index, page) in pages.Index().OrderBy(entry => entry.Index != ScrollSnap.CurrentPage))
        {
            page.Object.Active = true;

            // A page that fails must not keep the player from the others.
            Guard.Run(() => page.Init(Lifetime, index, page == StagePage ? () => timerController.Delay(hold.Lifetime, HoldSeconds, hold.Terminate) : null));
            yield return Wait.Frame;
        }

        filling.Terminate();
    }

    void HideUnderFullScreenWindow()
    {
        if (IsCovered)
            group.Alpha = 0;
    }

    void ShowUnlessCovered()
    {
        if (!IsCovered)
            group.Alpha = 1;
    }

    T AddPage<T>() where T : AMenuPageView, new()
    {
        var page = ScrollSnap.Content.AddPart(typeof(T).Name).Fill().Attach(new T());
        page.Object.Active = false;
        pages.Add(page);
        ScrollSnap.Pages.Add(page.Object);
        return page;
    }

    MenuButtonAnimationComponent AddButton(UiRect dock, MenuPageType page, string sprite)
    {
        var button = MenuButtonAnimationComponent.Add(dock, page, sprite, () => GoToPage((int)page));
        ScrollSnap.Buttons.Add(button);
        return button;
    }

    static List<ElementComponent> TutorialTargets(AMenuPageView page)
    {
        List<ElementComponent> elements = [];
        page.Object.GetAll(elements, Find.Children);
        return elements;
    }
}
