using Game.Analytics;
using Game.Descriptions;
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Kalvo.Engine.Descriptions;
using Platform;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class LevelUpWindowData(int levelNumber, List<PlayerPassiveAbility> abilities, List<PlayerPassiveAbility> availableAbilities) : UIData
{
    public int LevelNumber = levelNumber;

    /// <summary>The abilities on offer, each with a reel of its own.</summary>
    public List<PlayerPassiveAbility> Abilities = abilities;

    /// <summary>What else the reels may show while they spin.</summary>
    public List<PlayerPassiveAbility> AvailableAbilities = availableAbilities;

    /// <summary>The first choice of a session is a gift, not a level that was gained.</summary>
    public bool LevelUp => LevelNumber != 1;
}

/// <summary>The choice of an ability at a new level. The battle goes on only after it; a video brings another offer.</summary>
public sealed class LevelUpWindow : UIView<LevelUpWindowData>
{
    const float RerollFadeSeconds = 0.1f;

    static readonly float[] appearDelays = [0.25f, 0.45f, 0.7f];

    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly SessionLevelController levels = null!;
    [Inject] readonly IWorldControl world = null!;
    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly AnalyticsKeyValueProxyController analyticsValues = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly ABTestConfiguration abTests = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    readonly List<AbilitySlotLine> lines = [];
    UiRect row = null!;
    UIHistoryItem? noAdsPopup;
    bool abilitySelected, isRerolling;

    public string TopTitleText => Data!.LevelUp ? string.Format(ScriptLocalization.GetAbility2, Data.LevelNumber) : ScriptLocalization.GetAbility1;
    public bool IsActiveButtonClose => Data!.Abilities.Count == 0;
    public bool EnabledRerollButton => HaveReelsStopped && !tutorial.TutorialIsActive && !abTests[AbTestOptionalUi.HideBattleAds];
    public float RerollButtonAlpha { get; private set => Change(ref field, value); }

    bool HaveReelsStopped
    {
        get;
        set
        {
            field = value;
            RaisePropertyChanged(nameof(EnabledRerollButton));
        }
    }

    public override void OnBackPress() { }

    public void ClickOnAbility(PlayerPassiveAbility ability) => Finish(() => abilities.AddSessionLevelUpAbility(ability));

    public void ClickOnAdReroll()
    {
        if (isRerolling)
            return;

        if (videos.HaveCachedRewardedVideo && videos.AdIsAvailable(AdAction.ReRollPassiveAbility))
            ShowVideo();
        else
            ShowNoAds();
    }

    protected override void Build(UiRect root)
    {
        var moment = root.AddMoment(() => TopTitleText, onContinue: null, sound: AudioId.Ability_window).WithBannerAt(424, emblemSize: 270);
        moment.Rays.Colour = Colour.Parse("#B67DFF");
        moment.Emblem.AddPicture("currency/experience").Fill();
        moment.Emblem.AddText(() => $"{Data!.LevelNumber}", Theme.Giant with { Size = 120 }).Fill(40, 80, 40, 56);

        var body = moment.Body;
        body.AddText(() => IsActiveButtonClose ? ScriptLocalization.GetAbility_Empty : ScriptLocalization.GetAbility_Choose, Theme.Heading)
            .PreferredSize(height: 64);
        row = body.AddRow(AbilityCards.Spacing, Alignment.Centre).ShowIf(() => !IsActiveButtonClose);

        // Low enough that the second click of a double click can't land on the button that closes the video.
        var buttons = root.AddButtonRow().AlongBottom(150, Buttons.Height);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.GetAbility_GoOn, () => Finish(levels.ApplyLevelUp)).ShowIf(() => IsActiveButtonClose);
        var reroll = buttons.AddButton(EButtonColor.Violet, () => ScriptLocalization.GetAbility_Reroll, ClickOnAdReroll, "currency/advert").PreferredSize(540);
        reroll.ShowIf(() => EnabledRerollButton).Object.Add<CanvasGroup>().Bind(new CanvasGroupAlphaBinder(), () => RerollButtonAlpha);
    }

    protected override void OnOpen()
    {
        foreach (var (ability, delay) in Data!.Abilities.Zip(appearDelays))
        {
            var line = row.AddPart<AbilitySlotLine>();
            InjectParts(line.Object);
            line.InitItem(Lifetime, ability, showTooltip: true, canChoose: true, animated: true, delay);
            line.InitSlot(Data.AvailableAbilities, lines.Count);
            line.OnClick = ClickOnAbility;
            line.OnSlotStopped.Subscribe(Lifetime, OnSlotStopped);
            line.Spin();
            lines.Add(line);
        }

        videos.CacheVideo(nameof(RewardedVideoPlacement.RerolSkills));
    }

    void OnSlotStopped()
    {
        if (!lines.TrueForAll(line => line.IsSkillIconEnabled))
            return;

        HaveReelsStopped = true;
        Motions.Value(0f, 1f, RerollFadeSeconds, alpha => RerollButtonAlpha = alpha).On(MotionClock.Real).ToLifetime(Lifetime);
    }

    /// <summary>The battle keeps its door shut until it hears that the choice is over, so it is told even when the choice fails.</summary>
    void Finish(Action spendLevel)
    {
        if (abilitySelected)
            return;

        abilitySelected = true;
        Guard.Run(spendLevel);
        abilities.ClearAbilityCache();
        world.GetInput()?.PlayerReadyToExit();
        CloseSelf();
    }

    void ShowVideo()
    {
        isRerolling = true;
        analyticsValues.SaveValue(nameof(RewardedVideoPlacement.RerolSkills), $"{(int)session.ChapterId}_{Data!.LevelNumber}");
        videos.ShowRewardedVideo(RewardedVideoPlacement.RerolSkills, Lifetime, OnVideoWatched, ShowNoAds, () => isRerolling = false, ShowNoAds);
    }

    void ShowNoAds()
    {
        isRerolling = false;
        if (noAdsPopup is not { Lifetime.IsTerminated: false })
            noAdsPopup = uiConfig.OpenNoAdsPopup();
    }

    void OnVideoWatched(string reward)
    {
        Log.Write(LogType.Log, $"Rewarded video success with params: {reward}");

        // Some providers report the video as closed just before they pay.
        noAdsPopup?.Close();
        isRerolling = true;
        rpcController.Rpc.Request(new AdApplyRequest { AdAction = AdAction.ReRollPassiveAbility }, flags: RequestFlags.Paid)
            .Subscribe(answer => OnAnswer(answer.IsSuccess));
    }

    void OnAnswer(bool isGranted)
    {
        uiRoots.EventSystem.enabled = true;
        isRerolling = false;
        if (!isGranted || !HasContent)
            return;

        var count = descriptions.Constants.CountAbilitiesInLevelUpWindow;
        Data!.Abilities = abilities.GetPassiveAbilities(session.ChapterId, TypePassiveAbility.LevelUp, count, cached: false);
        foreach (var (line, ability) in lines.Zip(Data.Abilities))
        {
            HaveReelsStopped = false;
            line.Respin(ability, Data.AvailableAbilities);
        }
    }
}
