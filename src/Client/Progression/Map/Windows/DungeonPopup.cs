using Game.Social;
using Game.UI.Base.Components;
using Game.UI.Base.Other;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Views;

public sealed class DungeonPopupData(ChapterId chapterId, MissionId missionId) : UIData
{
    public ChapterId ChapterId => chapterId;
    public MissionId MissionId => missionId;
}

/// <summary>Tells of a dungeon that has just opened.</summary>
public sealed class DungeonPopup : UIView<DungeonPopupData>
{
    const string GoldMultiplayer = "<size=82>x</size>2";

    [Inject] readonly MissionLauncher launcher = null!;
    [Inject] readonly UserClanController clans = null!;
    [Inject] readonly UIConfig uiConfig = null!;

    public void Play() => launcher.Start(Data!.ChapterId, Data.MissionId);
    public void PlayWithBuddy() => uiConfig.ReplicaGameModeWindow.Open(new ReplicaGameModeData(Data!.ChapterId, Data.MissionId));

    protected override void Build(UiRect root)
    {
        var body = root.AddPopup(() => ScriptLocalization.NewDungeon_Title, banner: EButtonColor.Gold).Body;
        body.AddPicture(() => Locations.PictureOf(Data!.ChapterId, isDungeon: true)).PreferredSize(height: 290);
        var gain = body.AddRow(12, Alignment.Centre).PreferredSize(height: 140);
        gain.AddPicture("currency/gold-bag").PreferredSize(140).KeepsAspect = true;
        gain.AddText(GoldMultiplayer, Theme.Giant with { Size = 112 });
        body.AddPaper(() => ScriptLocalization.NewDungeon_Text);
        var buttons = body.AddButtonRow(PriceButtons.TallHeight);
        buttons.AddPriceButton(() => launcher.Price, Play, () => ScriptLocalization.Button_Play, EButtonColor.Gold, AudioId.Button_play).Named("Start");
        buttons.AddBuddyButton(() => launcher.BuddyPrice, PlayWithBuddy).ShowIf(() => clans.InClan);
    }

    protected override void OnOpen()
    {
        launcher.WatchPrices(Lifetime, RebindAll);
        clans.OnSetClanInfo.Subscribe(Lifetime, _ => RebindAll());
    }
}
