using Game.Analytics;
using Game.Controllers.States;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Platform;
using Settings.Game;

namespace Game.UI.Views;

/// <summary>The top bar: portrait, account level, gold, crystals and energy.</summary>
public sealed partial class MainMenuHud : UIView, IUIOverlay
{
    const float Height = 136;

    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UserEnergyController energyController = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;

    UiRect star = null!;
    Image experienceRing = null!;
    MaintenanceTimerComponent maintenance = null!;

    public HudCounter Gold { get; private set; } = null!;
    public HudCounter Crystals { get; private set; } = null!;
    public HudCounter Energy { get; private set; } = null!;
    public ParticlePathComponent Particles { get; private set; } = null!;

    public string AccountLevelText => $"{user.AccountLevel.Current}";
    public bool IsMaxAccountLevel => experience.IsHighestLevelReached;
    public bool ShowRegenTimer => energyController.CanUpdateEnergy;
    public string TimeToEnergyRegen => energyController.RemainingTime.ToString(@"mm\:ss");

    /// <summary>Only the menu has a shop to go to.</summary>
    public bool NeedToShowPlus => stateManager.State == GameState.Menu;

    public void GoToGoldBank() => GoToBank("gold", bank => bank.ScrollToGold());
    public void GoToCrystalBank() => GoToBank("crystals", bank => bank.ScrollToCrystal());
    public void OnAddEnergyClick() => GoToBank("energy", bank => bank.ScrollToEnergy());

    protected override void Build(UiRect root)
    {
        WindowType = WindowType.Overlay;
        root.Object.Add<CanvasGroup>();
        var bar = root.AddPanel("bar/top").AlongTop(0, Height).Rect;
        bar.AddPart<AvatarHudButton>().Place(16, 22, 124, 124);
        star = bar.AddPart("Level").CentreAt(126, 134, 84);
        star.AddPicture("ring/track").Fill();
        experienceRing = star.AddIcon("ring/progress", 42, 42, 78);
        experienceRing.FillKind = FillKind.Clock;
        star.AddIcon("ring/face", 42, 42, 78);
        star.AddText(() => AccountLevelText, Theme.Label).Fill(16, 0, 16);

        var row = bar.AddRow(46).Fill(196, 32, 24, 40);
        Gold = HudCounter.Add(row, "gold", "currency/gold", GoToGoldBank);
        Crystals = HudCounter.Add(row, "crystals", "currency/crystal", GoToCrystalBank);
        Energy = HudCounter.Add(row, "energy", "currency/energy", OnAddEnergyClick, isLimited: true);
        foreach (var counter in (HudCounter[])[Gold, Crystals, Energy])
            counter.Plus.ShowIf(() => NeedToShowPlus);

        var timer = ((UiRect)Energy.Transform).AddPicture("bar/pill").Anchor(Alignment.Bottom, 0, 52, 210, 44).ShowIf(() => ShowRegenTimer).Rect;
        timer.AddText(() => string.Format(ScriptLocalization.Hud_NextEnergy, TimeToEnergyRegen), Theme.Small).Fill(10, 0, 10).EverySecond();
        maintenance = ((UiRect)Crystals.Transform).AddPart<MaintenanceTimerComponent>().Anchor(Alignment.Bottom, -45, 40, 200, 46);

        Particles = root.Object.Add<ParticlePathComponent>()
            .AddPath(ParticleType.Coin, "currency/gold", Gold.Icon)
            .AddPath(ParticleType.Crystal, "currency/crystal", Crystals.Icon)
            .AddPath(ParticleType.Energy, "currency/energy", Energy.Icon)
            .AddPath(ParticleType.Xp, "currency/experience", star)
            .AddKeyPaths(star);
    }

    protected override void OnOpen()
    {
        Energy.Limit = settings.Constants.EnergyMax;
        FollowBalances();
        user.AccountLevel.SubscribeOnChange(Lifetime, _ => OnLevelChanged());
        energyController.EnergyRegenerationStatusChanged.Subscribe(Lifetime, RebindAll);
        maintenance.Init(Lifetime);
        Particles.Init(Lifetime);
        foreach (var button in HudButton.AllBelow(this))
            button.Initialize(Lifetime);
    }

    void OnLevelChanged()
    {
        RebindAll();
        ShowExperience();
        HudCounter.Pulse(star, 0);
    }

    void ShowExperience() => experienceRing.Fill = IsMaxAccountLevel ? 1 : (float)experience.ExperienceAccount / Math.Max(1, experience.DifferenceExperience);

    void GoToBank(string what, Action<BankMenuPage> scroll)
    {
        uiController.CloseAll(UICloseParams.PopupAndWindowAndTopWindow);
        if (uiConfig.MainMenu.View is { } menu)
        {
            menu.GoToBank();
            scroll(menu.BankPage);
        }

        analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.AddResursesBtn, what);
    }
}
