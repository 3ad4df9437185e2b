using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Settings.Game;
using Settings.Game.Entity;

namespace Game.UI.Views;

public sealed class MissionRewardsPopupData : UIData
{
    public ChapterId chapterId;
    public MissionId missionId;
}

/// <summary>A mission or a dungeon before it is played: how long it is, what it may give and what it costs.</summary>
public sealed class MissionRewardsPopup : UIView<MissionRewardsPopupData>
{
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly MissionLauncher launcher = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public bool IsDungeon => campaign.IsDungeon;
    public string Title => IsDungeon ? ScriptLocalization.Dungeon_Title : $"{ScriptLocalization.Mission_Title} {(int)Data!.missionId}";
    public string LevelsCount => Descriptor == null ? "" : $"{ScriptLocalization.StageLength}: {Descriptor.NumberOfLevels}";
    public List<MissionReward> Rewards => Descriptor == null ? [] : MissionReward.Of(Descriptor);

    /// <summary>None when the settings don't know the mission.</summary>
    CampaignMissionDescriptor? Descriptor => settings.CampaignMissions.Find(row => row.Chapter == (int)Data!.chapterId && row.Mission == (int)Data.missionId);

    public void Play()
    {
        CloseSelf();
        launcher.Start(Data!.chapterId, Data.missionId);
    }

    public void PlaySnapshot()
    {
        CloseSelf();
        if (clans.InClan)
            uiConfig.ReplicaGameModeWindow.Open(new ReplicaGameModeData(Data!.chapterId, Data.missionId));
    }

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => Title, banner: EButtonColor.Violet).Body;
        var picture = body.AddPicture(() => Locations.PictureOf(Data!.chapterId, IsDungeon)).PreferredSize(height: 290).Rect;
        picture.AddText(() => Locations.NameOf(Data!.chapterId), Theme.Heading, Alignment.Left).Place(28, 14, 480, 64);
        picture.AddText(() => LevelsCount, Theme.Number, Alignment.Left).Place(28, 74, 400, 50);

        body.AddHeading(() => ScriptLocalization.Mission_Rewards).ShowIf(() => Descriptor != null);
        body.AddGrid(4, 190, MissionRewardItem.Height, 20, centresLastRow: true)
            .BindList(() => Rewards, (MissionRewardItem cell, MissionReward reward) => cell.Init(reward));
        var buttons = body.AddButtonRow(PriceButtons.TallHeight);
        buttons.AddPriceButton(() => launcher.Price, Play, () => ScriptLocalization.Button_Play, EButtonColor.Gold, AudioId.Button_play).Named("Start");
        buttons.AddBuddyButton(() => launcher.BuddyPrice, PlaySnapshot).ShowIf(() => clans.InClan);
    }

    protected override void OnOpen()
    {
        launcher.WatchPrices(Lifetime, RebindAll);
        clans.OnSetClanInfo.Subscribe(Lifetime, _ => RebindAll());
    }
}
