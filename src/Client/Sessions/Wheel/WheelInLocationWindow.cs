using Game.Descriptions;
using Game.Sessions;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.Worlds;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Roulette;
using Platform;

namespace Game.UI.Views;

public sealed class WheelInLocationWindowData(RouletteDescription rouletteDescription, bool advertisingWheel) : UIData
{
    public RouletteDescription RouletteDescription = rouletteDescription;
    public bool AdvertisingWheel = advertisingWheel;
}

/// <summary>
/// The wheel of fortune. Its prize is drawn when it opens and is the session's as soon as the spin is taken; the rest only shows it.
/// </summary>
public sealed partial class WheelInLocationWindow : UIView<WheelInLocationWindowData>
{
    const float SpinSeconds = 5, DelayBeforeClose = 1.5f;

    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly WorldPassiveAbilityController abilities = null!;
    [Inject] readonly WorldLootLimitationController lootLimitations = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;
    [Inject] readonly GDDescriptions descriptions = null!;
    [Inject] readonly TimerController timer = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    BonusWheel wheel = null!;
    BonusWheelRewardText rewardText = null!;
    RouletteItemData prize = null!;
    LootLimit? limits;
    Lifetime.Definition? closing;
    bool isSpinTaken, isPaused, hasStopped;

    public string Title => IsAdvertising ? ScriptLocalization.Wheel_Advert : ScriptLocalization.Wheel_Title;
    public bool IsAdvertising => Roulette.Type == RouletteType.Advertising;
    public bool IsActiveButtonSpin => !IsAdvertising && !isSpinTaken;
    public bool IsActiveButtonWatchSpin => IsAdvertising && !isSpinTaken && !isWatching;
    public bool ShowCloseButton => IsActiveButtonWatchSpin || IsAddAvailable;

    /// <summary>A prize that is not doubled is the player's all the same.</summary>
    public string CloseText => hasStopped ? ScriptLocalization.Wheel_Take : ScriptLocalization.Wheel_Leave;

    RouletteDescription Roulette => Data!.RouletteDescription;

    public override void OnBackPress() { }

    public void OnClickStartRotateWheel()
    {
        if (IsActiveButtonWatchSpin)
            WatchAndSpin();
        else if (IsActiveButtonSpin)
            TakeSpin();
    }

    protected override void Build(UiRect root)
    {
        var moment = root.AddMoment(() => Title, onContinue: null, EButtonColor.Violet, AudioId.Wheel_fortune_appear);
        var stage = (UiRect)moment.WithBannerAt(170, emblemSize: 0).Body.Parent!;
        moment.Rays.CentreAt(540, 940, 1700);
        moment.Body.AddText(() => IsAdvertising ? ScriptLocalization.Wheel_AdvertText : ScriptLocalization.Wheel_Text, Theme.Heading).PreferredSize(height: 56);
        wheel = stage.AddPart<BonusWheel>().CentreAt(540, 960, BonusWheel.Size);
        rewardText = stage.AddPart<BonusWheelRewardText>().Place(40, 1290, 1000, 190);

        var buttons = stage.AddRow(28, Alignment.Centre).Place(40, 1590, 1000, 150);
        buttons.AddButton(EButtonColor.Gray, () => CloseText, CloseSelf, sound: AudioId.Close)
            .PreferredSize(380).ShowIf(() => ShowCloseButton);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.Wheel_Spin, OnClickStartRotateWheel, style: Theme.Title)
            .PreferredSize(560).ShowIf(() => IsActiveButtonSpin);
        buttons.AddButton(EButtonColor.Violet, () => ScriptLocalization.Wheel_Spin, OnClickStartRotateWheel, "currency/advert")
            .PreferredSize(560).ShowIf(() => IsActiveButtonWatchSpin).MuteIf(() => !NetworkIsEnabled);
        buttons.AddButton(EButtonColor.Violet, () => FortuneWheelAdVariableButtonText, IncreaseWheelGoldByAd, "currency/advert")
            .PreferredSize(560).ShowIf(() => ShowDoubleButton);
    }

    protected override void OnOpen()
    {
        var chapter = session.GetGameSession().CurrentMissionLevel.Chapter;
        var offer = abilities.GetPassiveAbilities(chapter, TypePassiveAbility.Roulette, descriptions.Constants.CountAbilitiesInRouletteWindow);
        var sectors = WheelSectors.Fill(Roulette, offer, descriptions);
        if (sectors.Count == 0)
        {
            CloseSelf();
            return;
        }

        limits = WorldHelper.GetLimits(lootLimitations.GetLimitations());
        prize = sectors.Draw(limits);
        wheel.Init(Lifetime, sectors, prize.Description, ShowPrize);
        events.OnPause.Subscribe(Lifetime, OnApplicationPause);
        PrepareVideos();
    }

    protected override void OnClose()
    {
        abilities.ClearAbilityCache();
        if (!hasStopped)
            return;

        if (prize.Description.Type == RouletteItemType.Ability)
            UiSound.Play(AudioId.AbilityAssigned);
        if (prize.Description.Type == RouletteItemType.Coin)
            UiSound.Play(AudioId.Wheel_fortune_reward);
        if (!prize.Description.IsEquipment())
            return;

        equipmentRewards.SetEquipmentData(prize.Description);
        equipmentRewards.ShowReceived();
    }

    void TakeSpin()
    {
        isSpinTaken = true;
        session.SubmitAndDepositWheel(new(prize.Description, Roulette.Type));
        if (prize.Description.Type == RouletteItemType.Ability)
            abilities.AddSessionPassiveAbility(prize.Ability, TypePassiveAbility.Roulette);
        RebindAll();

        // A video may pay while the game is in the background, where nobody sees the wheel.
        if (!isPaused)
            wheel.Rotate(SpinSeconds);
    }

    void OnApplicationPause(bool paused)
    {
        isPaused = paused;
        if (!paused && isSpinTaken && !hasStopped && !wheel.IsRotate)
            wheel.Rotate(SpinSeconds);
    }

    void ShowPrize(RouletteItemData sector)
    {
        hasStopped = true;
        rewardText.ShowReward(sector);
        RebindAll();
        CloseUnlessDoubling();
    }

    void CloseUnlessDoubling()
    {
        if (IsAddAvailable)
        {
            closing?.Terminate();
        }
        else if (closing is not { IsTerminated: false })
        {
            closing = ContentLifetime.DefineNested();
            timer.Delay(closing.Lifetime, DelayBeforeClose, CloseSelf);
        }
    }

    /// <summary>What lies on one sector.</summary>
    public sealed record RouletteItemData(RouletteItemDescription Description, PlayerPassiveAbility Ability = default)
    {
        public bool GivesExperienceToo => Description.Type == RouletteItemType.CoinAndExp;
    }
}
