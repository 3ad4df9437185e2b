using Game.Net;
using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Settings.Game.Enums;
using Shared.Protocol.Lobby;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class PlayerLevelUpWindowData(int level, bool showOpenNextStageAfterClose, Action? onCompleteAction, Action? onClose) : UIData
{
    /// <summary>For the opener; the window does not read it.</summary>
    public bool ShowOpenNextStageAfterClose = showOpenNextStageAfterClose;

    /// <summary>Called after the window of the last level that was gained.</summary>
    public Action? OnCompleteAction = onCompleteAction;

    /// <summary>Called after the window of each level.</summary>
    public Action? OnClose = onClose;

    public int Level = level;

    /// <summary>The window shows the rewards of all levels above this one, up to <see cref="Level"/>. By default, the level before the last change.</summary>
    public int? LevelBefore { get; init; }

    /// <summary>The rewards of the videos that were watched in these windows, for the opener.</summary>
    public List<LootDescriptor> VideoLoot { get; } = [];
}

/// <summary>A new account level and what it has brought; then one more chest for a video. It opens again for each further level.</summary>
public sealed class PlayerLevelUpWindow : UIView<PlayerLevelUpWindowData>, IShownOverMap
{
    const int TimerLength = 3;

    /// <summary>Seconds to wait at most until the server has told the cooldowns of the videos.</summary>
    const float LongestWait = 3;

    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly GameSettingsCache settingsCache = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UIRoots roots = null!;
    [Inject] readonly AudioController audio = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly VideoClaimController videoClaims = null!;
    [Inject] readonly EquipmentRewardController equipmentRewards = null!;
    [Inject] readonly LateGoodsController lateGoods = null!;
    [Inject] readonly NewLevelsController newLevels = null!;

    MomentFrame moment = null!;
    List<LootDescriptor> levelLoot = [];
    bool isAdClaimed;

    public List<LootDescriptor> Loot { get; private set => Change(ref field, value); } = [];

    /// <summary>The level's own rewards show; afterwards the chest does.</summary>
    public bool EnableClaim { get; private set; } = true;

    /// <summary>Seconds until the video can be watched or refused.</summary>
    public int AdTimer { get; private set; } = TimerLength;

    public bool EnableAdButton => !EnableClaim && AdTimer == 0;
    public string LevelNumberText => settings.Levelups.Exists(row => row.Level == Data!.Level) ? $"{Data!.Level}" : "";
    public string RewardTypeText => EnableClaim ? ScriptLocalization.lvl_up_main_reward : ScriptLocalization.lvl_up_ad_reward;

    IEnumerable<LevelupDescriptor> GainedLevels =>
        settings.Levelups.Where(row => row.Level > (Data!.LevelBefore ?? user.AccountLevel.Prev) && row.Level <= Data!.Level);

    public void Claim()
    {
        if (SpinnerActive)
            return;

        ActivateSpinner();
        StartRoutine(OfferChest());
    }

    public void ClaimForAds()
    {
        if (!videos.HaveCachedRewardedVideo)
            ShowNoVideo();
        else if (!isAdClaimed && videos.AdIsAvailable(AdAction.LevelUpChest))
            videos.ShowRewardedVideo(RewardedVideoPlacement.LevelUpChest, Lifetime, OnVideoWatched, ShowNoVideo);
    }

    protected override void Build(UiRect root)
    {
        moment = root.AddMoment(() => ScriptLocalization.LevelUp_Title, null, sound: AudioId.None);
        moment.Emblem.AddPicture("currency/experience").Fill(-30, -50, -30, -10);
        moment.Emblem.AddText(() => LevelNumberText, Theme.Giant with { Size = 150, Outline = 11 }).Fill(70, 20, 70, 30);
        moment.Arrive(moment.Body.AddHeading(() => RewardTypeText), AudioId.None);
        moment.Body.AddGrid(4, 210, 210, 22, centresLastRow: true).BindList(() => Loot, (OfferLootItem cell, LootDescriptor loot) =>
        {
            cell.Init(Lifetime, loot);
            moment.Arrive(cell);
        });

        var buttons = root.AddButtonRow().AlongBottom(150, Buttons.Height);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Claim, Claim).ShowIf(() => EnableClaim).EnableIf(() => !SpinnerActive);
        buttons.AddButton(EButtonColor.Gray, () => ScriptLocalization.Button_NoThanks, CloseSelf).ShowIf(() => EnableAdButton);
        buttons.AddButton(EButtonColor.Violet, () => EnableAdButton ? ScriptLocalization.Button_Watch : $"{AdTimer}", ClaimForAds, "currency/advert")
            .EnableIf(() => EnableAdButton).ShowIf(() => !EnableClaim);
    }

    protected override void OnOpen()
    {
        audio.PlayOneShot(AudioId.LevelUpWindow, fadeMusic: true);
        Loot = levelLoot =
        [
            .. GainedLevels.SelectMany(row => settingsCache.GetLootByBundle(row.BundleGroup) ?? []).GroupBy(loot => loot.Type).Select(same =>
                new LootDescriptor
                {
                    Type = same.Key,
                    Rarity = same.First().Rarity,
                    Item = same.First().Item,
                    Avatar = same.First().Avatar,
                    Amount = same.Sum(loot => loot.Amount),
                }),
        ];

        // The top bar parks these, and lets them fly when the last window has closed.
        foreach (var loot in levelLoot)
            BalanceOf(loot.Type)?.ForceFire();
    }

    protected override void OnClose()
    {
        if (levelLoot.Exists(loot => loot.Type == LootItemType.Energy))
            uiConfig.MainMenuHud.View?.Particles.CreateParticles(1, ParticleType.Energy, roots.Overlay, needMove: true);

        if (Data!.Level < user.AccountLevel)
        {
            Data.Level++;
            uiConfig.PlayerLevelUpWindow.Open(Data);
        }
        else
        {
            newLevels.MarkTold();
            Data.OnCompleteAction?.Invoke();

            // Only here, as the items of all levels are one list.
            equipmentRewards.ShowReceived();
        }

        Data.OnClose?.Invoke();
    }

    ValueSubscriber<int>? BalanceOf(LootItemType type) => type switch
    {
        LootItemType.Gold => user.Gold,
        LootItemType.Crystal => user.Crystal,
        LootItemType.Xp => user.Experience,
        >= LootItemType.CommonKey and <= LootItemType.MythicKey => user.Keys.ElementAt(type - LootItemType.CommonKey),
        _ => null,
    };

    IEnumerator<Wait> OfferChest()
    {
        // This chest is never offered again, so the server's answer is worth a wait.
        for (var end = Clock.RealNow + LongestWait; !videos.CooldownsAreKnown && Clock.RealNow < end;)
            yield return Wait.Frame;
        ResetSpinner();

        var chest = GainedLevels.SelectMany(row => settingsCache.GetLootByBundle(row.AdBundleGroup) ?? []).LastOrDefault();
        var isOffered = videos.TemporaryAdIsAvailable(AdAction.LevelUpChest);
        videos.CacheVideo(nameof(RewardedVideoPlacement.LevelUpChest));
        if (!isOffered || chest == null)
        {
            CloseSelf();
            yield break;
        }

        EnableClaim = false;
        Loot = [chest];
        StartRoutine(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        for (; AdTimer > 0; AdTimer--)
        {
            ShowButtons();
            yield return Wait.RealSeconds(1);
        }

        ShowButtons();
    }

    void ShowButtons()
    {
        foreach (var name in (string[])[nameof(EnableClaim), nameof(EnableAdButton), nameof(RewardTypeText)])
            RaisePropertyChanged(name);
    }

    void OnVideoWatched(string reward)
    {
        Log.Write(LogType.Log, $"Rewarded video success with params: {reward}");
        isAdClaimed = true;
        videoClaims.Request(new ClaimLevelupAdChestRequest { IsClaimed = true }).Subscribe(result =>
        {
            isAdClaimed = result.IsSuccess;
            if (result.Result is not { } answer)
                return;

            if (!HasContent)
            {
                lateGoods.Add(answer.InventoryDelta);
                return;
            }

            Data!.VideoLoot.AddRange(Loot);
            CloseSelf();
        });
    }

    void ShowNoVideo() => uiConfig.InfoPopup.Open(new InfoPopupData
    {
        Title = ScriptLocalization.warning,
        Content = ScriptLocalization.no_ads_available,
        DisabelCloseBtn = true,
        DisableBackButtonClick = true,
    });
}
