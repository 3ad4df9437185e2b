using Game.Analytics;
using Game.Shop;
using Game.Tutorials;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Presets;
using Game.Utils.Extensions;
using Platform;
using Shared.Types.Enums;

namespace Game.UI.Views;

/// <param name="talentItem">At its new level.</param>
/// <param name="rerollAction">Is told whether the player has watched a video for another roll.</param>
public sealed class UpgradeTalentWindowData(TalentData talentItem, bool canToReroll, Action<bool>? rerollAction) : UIData
{
    public TalentData TalentItem => talentItem;

    /// <summary>Whether the page allows another roll. The window goes by the video's cooldown instead, and repeats a roll only once.</summary>
    public bool CanToReroll => canToReroll;

    public Action<bool>? RerollAction => rerollAction;
}

/// <summary>Announces the talent that has grown, and offers once to roll again for a video.</summary>
public sealed class UpgradeTalentWindow : UIView<UpgradeTalentWindowData>, IUIFullScreen
{
    const RewardedVideoPlacement Placement = RewardedVideoPlacement.RerolTalants;

    [Inject] readonly TalentIconPreset preset = null!;
    [Inject] readonly UserTalentController talents = null!;
    [Inject] readonly RewardedVideoController videos = null!;
    [Inject] readonly BankOffersController offers = null!;
    [Inject] readonly AnalyticsKeyValueProxyController analytics = null!;
    [Inject] readonly UIRoots uiRoots = null!;

    MomentFrame moment = null!;

    public string NameUpgrade => Talent.Type.GetLocalizedName();
    public string DefinitionUpgrade => string.Format(Talent.Type.GetLocalizedDescription(), "");
    public string TextLevel => Talent.IsMaxed ? ScriptLocalization.InventoryMaxLvL : string.Format(ScriptLocalization.TalentLevel, Talent.Level);
    public string TextPreviousCount => talents.ValueText(Talent.Type, Talent.Level - 1);
    public string TextNextCount => talents.ValueText(Talent.Type, Talent.Level);
    public Colour FrameSelected => preset.GetFrameSelected(Talent.Type);
    public Sprite? Icon => preset.GetSprite(Talent.Type);
    public bool CanToReroll { get; private set => Change(ref field, value); }

    /// <summary>The opening is over. Before that, a hasty key or tap would give away the chance of another roll.</summary>
    public bool EnableTapToCloseWindow { get; private set => Change(ref field, value); }

    TalentData Talent => Data!.TalentItem;

    public override void OnBackPress()
    {
        if (!EnableTapToCloseWindow)
            return;

        Data?.RerollAction?.Invoke(false);
        base.OnBackPress();
    }

    public void ClickOnAdReroll()
    {
        if (!videos.HaveCachedRewardedVideo)
            offers.ShowNoAdsPopup();
        else if (videos.AdIsAvailable(AdAction.ReRollTalent))
        {
            analytics.SaveValue($"{Placement}", $"{Talent.Type}");
            videos.ShowRewardedVideo(Placement, Lifetime, _ => Reroll(), () => offers.ShowNoAdsPopup(), onHide: () => offers.ShowNoAdsPopup());
        }
    }

    protected override void Build(UiRect root)
    {
        moment = root.AddMoment(() => NameUpgrade, onContinue: null, EButtonColor.Gold, AudioId.PerkReward);
        moment.Rays.Light.BindColour(() => FrameSelected);
        moment.Emblem.AddPicture("frame/round").Fill(20, 10, 20, 30).Rect.AddPicture(() => Icon).Fill(62, 62, 62, 62);
        moment.Arrive(moment.Body.AddHeading(() => TextLevel), AudioId.None);

        var gain = moment.Arrive(moment.Body.AddPicture("row/plain").PreferredSize(height: 270), AudioId.AbilityAssignedNumerical).Rect;
        gain.AddText(() => DefinitionUpgrade, Theme.Note with { Size = 38 }, wraps: true).AlongTop(24, 96, margin: 40);
        var values = gain.AddRow(36, Alignment.Centre).AlongBottom(34, 110);
        values.AddText(() => TextPreviousCount, Theme.Title with { Top = Theme.Mist, Bottom = Theme.Mist });
        values.AddPicture("mark/next").PreferredSize(84).KeepsAspect = true;
        values.AddText(() => TextNextCount, Theme.Giant).Tinted(EButtonColor.Green.Light());

        var buttons = moment.Arrive(root.AddButtonRow().AlongBottom(150, Buttons.Height), AudioId.None);
        buttons.AddButton(EButtonColor.Violet, () => ScriptLocalization.TalentUp_Reroll, ClickOnAdReroll, "currency/advert")
            .PreferredSize(460).ShowIf(() => CanToReroll);
        buttons.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Continue, Object.Get<UICloseSignalsComponent>()!.OnBackClick)
            .Tag(ElementType.MenuTalentBackButton);
    }

    protected override void OnOpen()
    {
        videos.OnAdsTimeChange.Subscribe(Lifetime, CheckReroll);
        CheckReroll();
        videos.CacheVideo($"{Placement}");
        moment.BlockClosing(Lifetime).Subscribe(Lifetime, () => EnableTapToCloseWindow = true);
    }

    void CheckReroll() => CanToReroll = videos.TemporaryAdIsAvailable(AdAction.ReRollTalent) && !talents.Rerolled;

    void Reroll()
    {
        uiRoots.EventSystem.enabled = true;
        talents.Rerolled = true;
        Data?.RerollAction?.Invoke(true);
        CloseSelf();
    }
}
