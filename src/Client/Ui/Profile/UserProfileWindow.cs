using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Platform;

namespace Game.UI.Views;

/// <summary>The player's own profile, with the portraits and the rewards of the levels as further tabs.</summary>
public sealed class UserProfileWindow : UIView, IUIFullScreen
{
    const float BodyTop = 490, TabsHeight = 96;

    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    ProfileHeader header = null!;
    ATab[] tabs = [];

    public int TabIndex { get; private set => Change(ref field, value); }

    /// <summary>How often the player has come in at this place, in duels and on the ladder together.</summary>
    public int GetPlace(int place) => ProfileTotals.Prizes(profile.Character?.Statistics, place);

    public void ShowRewardsInfo()
    {
        if (!uiConfig.TournamentsRewardsPopup.IsInHistory)
            uiConfig.TournamentsRewardsPopup.Open(new TournamentsRewardsPopupData(profile.Character?.Statistics));
    }

    public void SetActiveTab(int index)
    {
        TabIndex = index;
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].Object.Active = i == index;
    }

    protected override void Build(UiRect root)
    {
        (var frame, header) = ProfileHeader.AddFrame(root, BodyTop);
        var toggles = frame.Panel.AddTabs().AlongTop(14 - TabsHeight, TabsHeight, margin: 44).BindTwoWay(() => TabIndex, SetActiveTab);
        toggles.AddTab(() => ScriptLocalization.Profile_Title);
        toggles.AddTab(() => ScriptLocalization.Profile_Avatars);
        toggles.AddTab(() => ScriptLocalization.Profile_Levels);
        tabs = [frame.Body.AddPart<ProfileWindowTab>().Fill(), frame.Body.AddPart<UserProfileAvatarsTab>().Fill(),
            frame.Body.AddPart<LevelRewardWindow>().Fill()];
        frame.Footer.AddPrizes(GetPlace).OnTap(ShowRewardsInfo);
    }

    protected override void OnOpen()
    {
        header.Init(profile.GetMyProfileDto(), Lifetime);
        foreach (var tab in tabs)
            tab.SetLifetime(Lifetime, updateOnEnable: true);
        SetActiveTab(TabIndex);
        profile.OnStatisticsUpdated.Subscribe(Lifetime, RebindAll);
        profile.UpdateBattleStatistics();
    }
}

public sealed class ProfileWindowTab : ATab
{
    [Inject] readonly UserProfileController profile = null!;
    [Inject] readonly UserEquipmentController equipment = null!;
    [Inject] readonly UserTalentController talents = null!;

    ProfileWindowWidget widget = null!;

    public override void UpdateView() => widget.ShowFigures(profile.GetMyProfileDto());

    protected override void Build(UiRect root) => widget = root.AddPart<ProfileWindowWidget>().Fill();

    protected override void OnLifetimeInitialized()
    {
        widget.Init(profile.GetMyProfileDto(), Lifetime!);
        profile.OnStatisticsUpdated.Subscribe(Lifetime!, UpdateView);

        // An upgrade may be confirmed late, and so may a change of what is worn.
        equipment.OnEquipmentsChange.Subscribe(Lifetime!, UpdateView);
        equipment.OnSlotChange.Subscribe(Lifetime!, _ => UpdateView());
        talents.OnTalentsChange.Subscribe(Lifetime!, UpdateView);
    }
}
