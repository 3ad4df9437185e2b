using Game.Social;
using Game.Tutorials;
using Game.UI.Map;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Views;

/// <summary>The page from which a battle begins. The campaign map shows through it.</summary>
public sealed class StageMenuPage : AMenuPageView
{
    const float SideFadeSeconds = 0.25f;

    [Inject] readonly Game game = null!;
    [Inject] readonly UIConfig uiConfig = null!;
    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly TutorialProgressController tutorialProgress = null!;
    [Inject] readonly MissionLauncher launcher = null!;
    [Inject] readonly LobbyMapController map = null!;
    [Inject] readonly UserModel user = null!;

    CanvasGroup[] sideButtons = [];

    public override MenuPageType PageType => MenuPageType.Stage;

    public string NameLocation => Locations.NameOf(campaign.CurrentChapterId);

    public string MissionText => map.ShowsTutorial ? ScriptLocalization.Tutor_Title
        : campaign.IsDungeon ? string.Format(ScriptLocalization.Map_Dungeon, (int)campaign.CurrentChapterId)
        : string.Format(ScriptLocalization.Map_Mission, (int)campaign.CurrentChapterId, (int)campaign.CurrentMissionId, MissionCount);

    int MissionCount => campaign.CampaignProgress.GetChapterProgress(campaign.CurrentChapterId).Count(state => state.MissionType != MissionType.Dungeon);

    /// <summary>A new player goes straight into the battle; all others first see what the mission offers.</summary>
    public void OnPlayClick()
    {
        var (chapter, mission) = (campaign.CurrentChapterId, campaign.CurrentMissionId);
        if (tutorial.TutorialIsActive || !campaign.CampaignProgress.HaveAnyProgress)
            launcher.Start(chapter, mission);
        else
            uiConfig.MissionRewardsPopup.Open(new MissionRewardsPopupData { chapterId = chapter, missionId = mission });
    }

    /// <summary>The side buttons cover the edges of the map, so they are hidden while it shows the way to a new mission from close by.</summary>
    public void ShowSideButtons(bool isShown)
    {
        foreach (var column in sideButtons)
            Motions.Fade(column, isShown ? 1 : 0, SideFadeSeconds).On(MotionClock.Real);
    }

    protected override void Build(UiRect root)
    {
        root.AddPart("Clouds").AlongBottom(0, 660).Object.Add(new PaintedImage { Paint = backdrop => PaintClouds(backdrop, root.Size.X), IsHitTarget = false });

        // The map takes all drags above; here they turn the page.
        root.AddPart("Swipe").AlongBottom(0, 500).Object.Add<Blank>();
        var banner = root.AddBanner("violet", "").Bind(() => NameLocation);
        banner.Style = Theme.Heading;
        banner.Rect.Parent!.Anchor(Alignment.Top, 0, 172, 620, 104);
        root.AddPill(() => MissionText, Theme.Label).Anchor(Alignment.Top, 0, 278, 0, 56);

        var left = AddButtonColumn(root, Alignment.TopLeft);
        left.AddPart<QuestsHudButton>();
        left.AddPart<CalendarRewardHudButton>();
        left.AddPart<OnlineRewardsHudButton>();
        left.AddPart<AdvertisingStrip>();
        left.AddPart<SpecialOfferHudButton>();
        left.AddPart<TriggeredOfferHudButton>();

        var right = AddButtonColumn(root, Alignment.TopRight);
        right.AddPart<SettingsHudButton>();
        right.AddPart<MailHudButton>();
        right.AddPart<OrvellIdHudButton>();
        right.AddPart<TournametsHudButton>();
        right.AddPart<PvpHudButton>();
        right.AddPart<LadderHudButton>();
        sideButtons = [left.Object.Add<CanvasGroup>(), right.Object.Add<CanvasGroup>()];

        root.AddPart<StageRewardHudButton>().Anchor(Alignment.Bottom, -390, -300, 124, 140);
        root.AddPart<MapHomeButton>().Anchor(Alignment.BottomRight, -44, -510, 116, 124);
        AddPlayButton(root);
        root.AddPart<BuddyButton>().Anchor(Alignment.Bottom, 390, -290, 170, 174);
        root.AddPart<CheatStartPanel>().Fill();
    }

    protected override void OnInitialize()
    {
        game.MarkAsReady();
        campaign.OnSelectedMissionChanged.Subscribe(Lifetime, RebindAll);
        user.Energy.SubscribeOnChange(Lifetime, _ => RebindAll());
        tutorialProgress.ExecuteOnReady(Lifetime, RebindAll);
        map.OnReinitForTutorial.Subscribe(Lifetime, RebindAll);
        foreach (var button in HudButton.AllBelow(this))
            button.Initialize(Lifetime);
    }

    protected override void OnOpen() => RebindAll();

    protected override void OnUpdateView() => HudButton.AllBelow(this).ForEach(button => button.UpdateView());

    void AddPlayButton(UiRect root)
    {
        var place = root.AddPart("Main").Anchor(Alignment.Bottom, 0, -375, 0, 0).Pulses(0.012f);
        var play = place.AddButton(EButtonColor.Gold, () => ScriptLocalization.Button_Play, OnPlayClick, style: Theme.Giant, sound: AudioId.Button_play)
            .Anchor(Alignment.Centre, 0, 0, 540, 210).Named("Play button").Tag(ElementType.StageMenuPlayButton).IgnoreHurry();
        var caption = (UiRect)play.Caption().Rect.Parent!;
        caption.Fill(22, 12, 22, 78);
        var price = ((UiRect)caption.Parent!).AddRow(4, Alignment.Centre).AlongBottom(16, 66);
        price.AddPicture("currency/energy").PreferredSize(66).ShowIf(() => launcher.Price.Icon != null);
        price.AddText(() => launcher.Price.Text, Theme.Heading).BindColour(() => launcher.Price.TextColour);
    }

    static UiRect AddButtonColumn(UiRect root, Alignment corner) =>
        root.AddColumn(26).Anchor(corner, corner == Alignment.TopLeft ? 32 : -32, 200, 124, 1100);

    static void PaintClouds(Backdrop sky, float width)
    {
        (float X, float Foot, float Width)[] clouds =
            [(-500, 240, 460), (500, 230, 480), (-250, 340, 620), (320, 350, 680), (-640, 400, 700), (660, 410, 700), (-400, 520, 720),
                (440, 530, 760), (0, 580, 900)];
        sky.Box(0, 330, width, 330, 0, "#F0F8FF");
        sky.Place([.. clouds.Select(cloud => new Prop("map/cloud", width / 2 + cloud.X, cloud.Foot + 20, cloud.Width))]);
    }
}
