using Game.Net;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Controllers;
using Game.UI.Base.Other;
using Kalvo.Engine.Descriptions.Talents;
using Platform;

namespace Game.UI.Views;

/// <summary>
/// Gold buys a level of a talent that the server picks. The wheel shows the pick, a window announces it, and when that has closed the
/// level is confirmed, or rolled again for a video. From the request to the window no touch gets through. A roll that is paid for and
/// not confirmed is shown before another is sold.
/// </summary>
public sealed class TalentMenuPage : AMenuPageView, IInformer
{
    const float Width = 1080, Height = 1580, GrowDelay = 0.55f, WindowDelay = 0.7f;

    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly UserExperienceController experience = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly GoldExchange exchange = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIController uiController = null!;
    [Inject] readonly UIErrorMessageController errors = null!;
    [Inject] readonly UIRoots uiRoots = null!;
    [Inject] readonly ToastController toasts = null!;
    [Inject] readonly AudioController audio = null!;

    Lifetime menuLifetime = null!;
    Lifetime.Definition? inputBlock;
    TalentWheel wheel = null!;

    /// <summary>For the badge on the menu's button.</summary>
    public event Action? NotificationsChanged;

    public override MenuPageType PageType => MenuPageType.Talents;

    /// <summary>The controller knows the outcome of a roll before the wheel has shown it.</summary>
    public override bool HoldsValues => IsAnimationOn;

    /// <summary>True from the roll until its level is confirmed.</summary>
    public bool IsAnimationOn { get; private set => Change(ref field, value); }

    public string UpgradeCount => string.Format(ScriptLocalization.PerkUpgrade_Desc, talents.LevelReachedCount);
    public bool IsMaxLevel => talents.IsMaxLevelReached;
    public Price UpgradeCost => talents.Rolled != null ? Price.Free
        : talents.TalentLevelUp is { } next ? Price.Gold(next.Price, user.Gold.Current)
        : new(null, ScriptLocalization.stats_max_lvl);
    public string PlayerLevelText => $"{user.AccountLevel.Current}";
    public string PlayerNextLevelText => IsMaxLevel ? ScriptLocalization.LevelMax : $"{user.AccountLevel.Current + 1}";
    public string LevelToContinueUpgrade => string.Format(ScriptLocalization.perks_needs_lvlup, talents.TalentLevelUp?.Gate);
    public bool EnoughLevel => user.AccountLevel.Current >= talents.TalentLevelUp?.Gate;
    public bool EnoughGold => user.Gold.Current >= talents.TalentLevelUp?.Price;

    /// <summary>Missing gold can be made up with crystals, so it does not count.</summary>
    public bool ShowNotifTalents => talents.Rolled != null || EnoughLevel;

    public bool EnableNeedUpgradeLevelUp => talents.Rolled == null && talents.HasLevelUpTalent && !EnoughLevel;
    public bool NetworkIsEnabled => rpc.Connected;

    public bool IsInformerActive => true;
    public bool IsInformerButtonInteractable => true;

    public void OnClickUpgradeTalent()
    {
        if (IsAnimationOn)
            return;

        if (!rpc.Connected)
            errors.ShowNotificationNoNetwork();
        else if (talents.Rolled is { } paid)
            ShowRoll(paid);
        else if (talents.TalentLevelUp is not { } next)
            toasts.Show(ScriptLocalization.MaxLevelWasAlreadyReached);
        else if (EnoughGold)
            Roll(forAd: false, exchangeCrystals: false);
        else
            exchange.Offer(next.Price, () => Roll(forAd: false, exchangeCrystals: true));
    }

    /// <summary>Announces a roll that the last run left behind, without the wheel. Nothing happens when there is none.</summary>
    /// <param name="open">Shows the window in its turn.</param>
    public void AnnounceRolled(Func<UpgradeTalentWindowData, UIHistoryItem?> open)
    {
        if (IsAnimationOn || talents.Rolled is not { } paid)
            return;

        IsAnimationOn = true;
        Announce(paid, open);
    }

    public void OnInformerClick(UiRect button)
    {
        uiController.Get<BubbleHintPopUp>()?.CloseSelf();
        uiConfig.BubbleHintPopUp.Open(new BubbleHintPopUpData
        {
            IsEmpty = true,
            DefaultArrowPosition = false,
            BubbleText = ScriptLocalization.PerkWindowDesc,
            clickedButtonRect = button,
        });
    }

    protected override void Build(UiRect root)
    {
        var page = root.AddPage((sky, size) => sky.FillAccent(EButtonColor.Green, size.X / 2, size.Y / 2 - 130))
            .AddPart("Talents").Anchor(Alignment.Centre, 0, 0, Width, Height);
        wheel = TalentWheel.Add(page).CentreAt(Width / 2, 680, TalentWheel.Size);
        page.AddBanner("violet", "").Bind(() => ScriptLocalization.Talents_Title).Rect.Parent!.Place(220, 56, 640, 120);
        var info = page.AddPicture("mark/hint").Named("Info").CentreAt(980, 150, 88);
        info.OnTap(() => OnInformerClick(info.Rect));
        page.AddText(() => UpgradeCount, Theme.Heading).Place(140, 1172, 800, 64);
        BuildLevel(page.AddPart("Level").Place(150, 1238, 780, 90).ShowIf(() => !experience.IsHighestLevelReached));

        page.AddPriceButton(() => UpgradeCost, OnClickUpgradeTalent, () => ScriptLocalization.Talents_Upgrade, EButtonColor.Gold, AudioId.PerkButton)
            .Named("Roll").Place(270, 1346, 540, 170)
            .Tag(ElementType.MenuTalentLearButton).ShowIf(() => !EnableNeedUpgradeLevelUp).EnableIf(() => !IsAnimationOn)
            .Bind(new ButtonNetworkBinder(), () => NetworkIsEnabled && (talents.Rolled != null || !IsMaxLevel));

        // In place of the button while the account's level is too low.
        var gate = page.AddPicture("row/done").Named("Gate").Place(150, 1372, 780, 130).ShowIf(() => EnableNeedUpgradeLevelUp).Rect;
        gate.AddIcon("mark/lock", 390, 0, 84);
        gate.AddText(() => LevelToContinueUpgrade, Theme.Heading).AlongBottom(20, 60, margin: 30);
    }

    protected override void OnInitialize()
    {
        menuLifetime = Lifetime;
        rpc.OnNetworkStateChanged.Subscribe(menuLifetime, _ => RaisePropertyChanged(nameof(NetworkIsEnabled)));
        talents.OnTalentRoll.Subscribe(menuLifetime, Spin);
        talents.OnTalentsChange.Subscribe(menuLifetime, OnUpdateView);
        foreach (var number in (ValueSubscriber<int>[])[user.Gold, user.Experience, user.AccountLevel])
            number.SubscribeOnChange(menuLifetime, _ => OnUpdateView());
        OnUpdateView();
    }

    protected override void OnOpen()
    {
        if (!IsAnimationOn && talents.Rolled is { } paid)
            ShowRoll(paid);
    }

    protected override void OnUpdateView()
    {
        if (HoldsValues)
            return;

        foreach (var item in wheel.Items)
            item.Init(Snapshot(item.TalentKind));
        RebindAll();
        NotificationsChanged?.Invoke();
    }

    /// <summary>How far it is to the account's next level.</summary>
    void BuildLevel(UiRect row)
    {
        row.AddProgressBar(() => (experience.ExperienceAccount, experience.DifferenceExperience), EButtonColor.Violet).Place(110, 24, 560, 46);
        row.AddIcon("currency/experience", 90, 44, 92).Rect.AddText(() => PlayerLevelText, Theme.Number).Fill(18, 10, 18);
        row.AddIcon("currency/experience", 690, 44, 92).Rect.AddText(() => PlayerNextLevelText, Theme.Number).Fill(18, 10, 18);
    }

    /// <summary>A copy, as a roll raises the controller's record at once.</summary>
    TalentData Snapshot(TalentType kind) => new(kind, talents.GetTalentData(kind)?.Level ?? 0, talents.GetMaxLevel(kind));

    void Roll(bool forAd, bool exchangeCrystals)
    {
        BeginRoll();
        talents.TalentRollRequest(forAd, exchangeCrystals).Subscribe(result =>
        {
            if (result.IsSuccess)
                return;

            inputBlock?.Terminate();

            // The first roll is paid for, and still waits to be confirmed.
            if (forAd)
                Confirm();
            else
                EndRoll();
        });
    }

    void ShowRoll(TalentData paid)
    {
        BeginRoll();
        Spin(paid);
    }

    void BeginRoll()
    {
        IsAnimationOn = true;
        audio.PlayOneShot(AudioId.SpinNew);
        inputBlock?.Terminate();
        inputBlock = menuLifetime.DefineNested();
        uiRoots.EventSystem.enabled = false;
        inputBlock.Lifetime.AddAction(() => uiRoots.EventSystem.enabled = true);
    }

    void Spin(TalentData rolled)
    {
        if (!IsAnimationOn)
            return;

        var grown = new TalentData(rolled.Type, rolled.Level, rolled.LevelMax);
        foreach (var item in wheel.Items.Where(item => item.TalentKind != rolled.Type))
            item.Init(Snapshot(item.TalentKind));
        Motions.Sequence()
            .Then(wheel.Spin(rolled.Type, () => audio.PlayOneShot(AudioId.PerkWheel, fadeMusic: true)))
            .Pause(GrowDelay)
            .Then(wheel.ItemOf(rolled.Type).DoResize(grown))
            .Pause(WindowDelay)
            .Call(() => Announce(grown, data => uiConfig.UpgradeTalentWindow.Open(data)))
            .On(MotionClock.Real).ToLifetime(menuLifetime);
    }

    void Announce(TalentData grown, Func<UpgradeTalentWindowData, UIHistoryItem?> open)
    {
        var isRerolled = false;
        var window = open(new UpgradeTalentWindowData(grown, rpc.Connected && talents.HasLevelUpTalent, choice => isRerolled = choice));
        inputBlock?.Terminate();
        window?.Lifetime.AddAction(() =>
        {
            // A player who ends the game while this window is open has not decided; the next run shows it again.
            if (menuLifetime.IsTerminated || talents.Lifetime.IsTerminated)
                return;

            wheel.Rest();
            wheel.Hub.PopUp();
            if (!isRerolled)
            {
                Confirm();
                return;
            }

            uiConfig.MainMenu.View?.GoToPage(PageIndex);
            Roll(forAd: true, exchangeCrystals: false);
        });
    }

    void Confirm() => talents.TalentConfirm().Subscribe(_ => EndRoll());

    void EndRoll()
    {
        if (menuLifetime.IsTerminated)
            return;

        IsAnimationOn = false;
        OnUpdateView();
    }
}
