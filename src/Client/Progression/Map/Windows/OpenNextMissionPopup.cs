using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Platform;

namespace Game.UI.Views;

/// <summary>Keeps the player's hands off the map while it shows the way to a new mission, and then opens that mission's popup.</summary>
public sealed class OpenNextMissionPopup : UIView
{
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly LobbyMapController map = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public override void OnBackPress() { }

    protected override void Build(UiRect root)
    {
        root.AddCloseSignals(WindowType.Popup);
        root.Object.Add<Blank>();
        var banner = root.AddBanner("gold", "").Bind(() => ScriptLocalization.NewMission_Title).Rect.Parent!;
        WindowMotion.Add(root.Object, banner.Anchor(Alignment.Top, 0, 156, 760, 132));
    }

    protected override void OnOpen()
    {
        uiConfig.MainMenu.View?.StagePage.ShowSideButtons(false);
        map.AnimateOpenNewMission(() =>
        {
            if (!HasContent)
                return;

            var progress = campaign.CampaignProgress;
            uiConfig.MissionRewardsPopup.Open(new MissionRewardsPopupData { chapterId = progress.ChapterId, missionId = progress.MissionId });
            CloseSelf();
        });
    }

    protected override void OnClose() => uiConfig.MainMenu.View?.StagePage.ShowSideButtons(true);
}
