using Game.Analytics;
using Game.Controllers.States;
using Game.Net;
using Game.Sessions;
using Game.Shop;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;
using Settings.Game;
using Settings.Game.Entity;
using Shared.Types.Enums;

namespace Game.UI.Views;

public sealed class RevivePopupData : UIData
{
    public RevivalDescriptor ReviveData = null!;
    public Action? SuccessfulReviveEvent, CancelReviveEvent, NoEnoughCrystalEvent;

    /// <summary>The hero gets up although the server has not agreed.</summary>
    public Action? OnOfflineRevive;

    public bool ReviveForVideo => ReviveData.AvailableForAd;
}

/// <summary>
/// The hero has fallen: get up for crystals or a video, or give up. It has exactly one outcome. When the server is slow, the
/// buttons come back. But the revival may be paid already, so the player can't give up any more.
/// </summary>
public sealed class RevivePopup : UIView<RevivePopupData>
{
    public const float TimeoutDelaySeconds = 5;

    const float HideSeconds = 0.6f;

    [Inject] readonly GameSessionController session = null!;
    [Inject] readonly SessionReviveController revives = null!;
    [Inject] readonly UserCrystalController crystals = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly RpcController rpcController = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly ABTestConfiguration abTests = null!;
    [Inject] readonly GameSessionAnalyticsController analytics = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly TimerController timer = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    ReviveAdsComponent ads = null!;
    bool isClicked, isVideoWatched, isAsking, isDecided;

    public bool NetworkIsEnabled => rpcController.Connected;
    public bool ReviveAdCountEnabled => !abTests[AbTestOptionalUi.HideBattleAds];
    public int RestrictAdRevivalLevel =>
        session.IsDungeon ? settings.Constants.RestrictAdRevivalDungeonLevel : settings.Constants.RestrictAdRevivalCampaignLevel;
    public string ReviveAdCountText => string.Format(ScriptLocalization.No_Ad_Revival_Hint, RestrictAdRevivalLevel);
    public string RemainingText => string.Format(ScriptLocalization.RemainingRevivals, revives.ReviveCount);
    public bool IsLastStep => session.LevelNumber >= RestrictAdRevivalLevel;

    /// <summary>The mission has rooms in which no video helps.</summary>
    public bool HasRoomsWithoutVideo => session.LastLevelNumber >= RestrictAdRevivalLevel;

    /// <summary>The revival for a video can be offered.</summary>
    public bool MaskReviveVideo => !IsLastStep && Data!.ReviveForVideo && videos.HaveCachedRewardedVideo && HasVideoLeft && ReviveAdCountEnabled;

    /// <summary>The one that was just watched is counted before the popup has closed.</summary>
    bool HasVideoLeft => isVideoWatched || videos.AdIsAvailable(AdAction.Resurrect);

    /// <summary>The hint about later rooms is left out when a video is offered, but the connection is missing: it would look like the reason.</summary>
    string VideoNote => !ads.EnableAdButton ? ScriptLocalization.Revive_VideoOver
        : HasRoomsWithoutVideo && (NetworkIsEnabled || !MaskReviveVideo) ? ReviveAdCountText : "";

    int Cost => Data!.ReviveData.CrystalCost;
    bool IsBusy => isClicked || isVideoWatched || isDecided;

    public override void OnBackPress() { }

    public void OnClickReviveForCrystals()
    {
        if (IsBusy)
            return;

        isClicked = true;
        if (crystals.Crystal.Current < Cost)
        {
            isDecided = true;
            CloseSelf();
            crystals.GenerateNotEnoughEvent(Cost);
            Data!.NoEnoughCrystalEvent?.Invoke();
            return;
        }

        Report("revive_for_crystal_btn");
        Ask(forCrystals: true);
    }

    public void OnClickReviveAfterVideoAd()
    {
        if (IsBusy || !Data!.ReviveForVideo || !videos.HaveCachedRewardedVideo)
            return;

        isClicked = true;
        ads.SetPaused(true);
        Report("revive_for_ads_btn");
        videos.ShowRewardedVideo(RewardedVideoPlacement.BattleResurrection, Lifetime, OnVideoWatched, GiveButtonsBack, ResetLock);
    }

    public void OnClickClose()
    {
        if (isAsking || isDecided)
            return;

        isDecided = true;
        Report("closed_btn");
        uiRoots.EventSystem.enabled = true;
        Data!.CancelReviveEvent?.Invoke();
        CloseSelf();
    }

    protected override void Build(UiRect root)
    {
        var popup = root.AddPopup(() => ScriptLocalization.Revive_Title, banner: EButtonColor.Red);
        popup.Cross.Object.Active = false;
        var body = popup.Body;

        var well = body.AddPicture("panel/well").PreferredSize(height: 480).Rect;
        var scene = well.AddPart("Scene").Fill();
        scene.Object.Add(new Mask { Padding = new Margins(8) });
        scene.AddRays(Colour.Parse("#FF8FA8")).Anchor(Alignment.Centre, 0, -30, 900, 900);
        scene.AddPicture("revive/heart").Anchor(Alignment.Centre, 0, -34, 480, 360).Pulses(0.06f);
        scene.AddText(() => RemainingText, Theme.Number).AlongBottom(24, 56);
        ads = scene.AddPart<ReviveAdsComponent>().Anchor(Alignment.BottomLeft, 32, -32, 124, 124);
        well.AddPicture("reel/rim").Fill();

        var choices = body.AddButtonRow(156);
        var video = choices.AddPriceButton(() => Price.Advert, OnClickReviveAfterVideoAd, () => ScriptLocalization.Revive_Watch).Named("Video");
        video.ShowIf(() => MaskReviveVideo).EnableIf(() => NetworkIsEnabled && ads.EnableAdButton);
        choices.AddPriceButton(() => Price.Crystals(Cost, crystals.Crystal.Current), OnClickReviveForCrystals, () => ScriptLocalization.Revive_GetUp);

        body.AddText(() => VideoNote, Theme.Note, wraps: true).ShowIf(() => ReviveAdCountEnabled && VideoNote != "");
        body.AddRow(0, Alignment.Centre).PreferredSize(height: 104)
            .AddButton(EButtonColor.Gray, () => ScriptLocalization.Revive_GiveUp, OnClickClose, style: Theme.Number, sound: AudioId.Close)
            .PreferredSize(380, 104).EnableIf(() => !isAsking).IgnoreHurry();
        root.AddWaiting().ShowIf(() => SpinnerActive);
    }

    protected override void OnOpen()
    {
        if (MaskReviveVideo)
            ads.Init(Lifetime, RebindAll);
        rpcController.OnNetworkStateChanged.Subscribe(Lifetime, _ => RebindAll());
        crystals.Crystal.SubscribeOnChange(Lifetime, _ => RebindAll());
        stateManager.SetState(GameState.PlayMenuHud);
    }

    void Report(string button) => analytics.SendUiButtonStatusEvent(AnalyticsButtonKind.ReviveBtn, button);

    void OnVideoWatched(string _)
    {
        ads.Stop();
        isVideoWatched = true;
        Ask(forCrystals: false);
    }

    void ResetLock()
    {
        ads.SetPaused(false);
        isClicked = false;
    }

    void GiveButtonsBack()
    {
        ResetLock();
        ResetSpinner();
        uiRoots.EventSystem.enabled = true;
    }

    void Ask(bool forCrystals)
    {
        uiRoots.EventSystem.enabled = false;
        ActivateSpinner();
        timer.Delay(Lifetime, TimeoutDelaySeconds, GiveButtonsBack);

        // A player who tries again waits for the first call: a second call would have to be paid too.
        if (isAsking)
            return;

        isAsking = true;
        RebindAll();
        revives.Ask(forCrystals).Subscribe(answer => OnAnswer(answer.IsSuccess));
    }

    void OnAnswer(bool isConfirmed)
    {
        uiRoots.EventSystem.enabled = true;
        if (isDecided || !HasContent)
            return;

        isDecided = true;
        ResetSpinner();
        if (!isConfirmed && !isVideoWatched)
            crystals.Crystal.Current -= Cost;
        (isConfirmed ? Data!.SuccessfulReviveEvent : Data!.OnOfflineRevive)?.Invoke();
        RaisePropertyChanged(nameof(RemainingText));
        timer.Delay(ContentLifetime, HideSeconds, () =>
        {
            stateManager.SetState(GameState.PlayWorldHud);
            CloseSelf();
        });
    }
}
