using System.Numerics;
using Game.Tutorials;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>
/// The campaign map behind the play page. It is a flat sheet on a canvas of its own, behind the interface. Its camera draws nothing: the
/// player moves it, and the sheet is shifted and scaled so that it shows what that camera would see.
/// </summary>
public sealed partial class LobbyMapViewPrefab : APropertyBindableBehaviour, ILateUpdate
{
    /// <summary>Half the height that is seen: as usual, from the closest and from the farthest.</summary>
    const float UsualZoom = 960, ClosestZoom = 800, FarthestZoom = 1500;

    /// <summary>The width that the buttons at both sides take from the window.</summary>
    const float ButtonColumns = 190;

    /// <summary>Where the banner ends, as a share of the way from the window's middle to its top.</summary>
    const float BannerFoot = 0.65f;

    /// <summary>The height of the words above the last island.</summary>
    const float EndHeight = 50;

    /// <summary>How far the camera goes up or down towards a mission, as a share of the way from the island's middle.</summary>
    const float Pull = 0.3f;

    [Inject] readonly UserCampaignController campaign = null!;
    [Inject] readonly TutorialController tutorial = null!;
    [Inject] readonly BattleTutorialOrchestrator battleTutorials = null!;
    [Inject] readonly LobbyMapController mapController = null!;

    readonly List<MapChapter> chapters = [];
    TutorialMapChapter tutorialChapter = null!;
    MapCamera touchCamera = null!;
    UiRect sheet = null!;
    CanvasGroup end = null!;
    Lifetime lifetime = null!;

    MapMission? LastOpenMission => FindPoint(campaign.CampaignProgress.ChapterId, campaign.CampaignProgress.MissionId);

    public void Init(Lifetime mapLifetime)
    {
        lifetime = mapLifetime;
        tutorial.OnTutorialFinished.Subscribe(lifetime, LeaveTutorial);
        mapController.OnReinitForTutorial.Subscribe(lifetime, LeaveTutorial);
        campaign.OnSelectedMissionChanged.Subscribe(lifetime, () => chapters.ForEach(chapter => chapter.Missions.ForEach(point => point.CheckSelection())));
        MakeBindReadyAndRebindAll();
    }

    /// <summary>Shows the progress as it is now.</summary>
    public void InitMap()
    {
        foreach (var chapter in chapters)
        {
            chapter.Init();
            if (mapController.ShowsTutorial)
                chapter.HideMissions();
        }

        if (mapController.ShowsTutorial)
            tutorialChapter.Init(battleTutorials.GetCurrentMission());
        else
            tutorialChapter.HideMissions();
    }

    public MapChapter? GetMapChapter(ChapterId id) => chapters.Find(chapter => chapter.ChapterId == id);

    /// <summary>Whether the map shows and takes the pointer.</summary>
    public void SetCameraState(bool isEnabled) => Object.Active = isEnabled;

    /// <summary>The last open mission lies well inside the window.</summary>
    public bool GetIsLastStageVisible()
    {
        if (LastOpenMission is not { } point)
            return false;

        var share = Host.MiddleOf(point.Object) / new Vector2(Screen.Width, Screen.Height);
        return share is { X: >= 0.05f and <= 0.95f, Y: >= 0.125f and <= 0.875f };
    }

    public void ScrollToLastOpenMission(float seconds)
    {
        if (LastOpenMission is { } point)
            MoveCamera(point, seconds).Ease(Ease.InOutCubic);
    }

    public void ScrollToLastOpenMission(bool immediately) => ScrollTo(LastOpenMission, immediately);

    public void ScrollToSelectedMission(bool immediately) => ScrollTo(FindPoint(campaign.CurrentChapterId, campaign.CurrentMissionId), immediately);

    public void LateUpdate()
    {
        var scale = ((UiRect)Transform).Size.Y / 2 / touchCamera.Zoom;
        sheet.LocalScale = new(scale, scale, 1);
        sheet.Anchored = -touchCamera.Transform.Position.AsVector2() * scale;
        foreach (var chapter in chapters)
            chapter.SignOpacity = OpacityOf(chapter.SignTop);
        end.Alpha = OpacityOf(MapLayout.End.Y + EndHeight / 2);
    }

    protected override void Build(UiRect root)
    {
        root.AsScreen("Default");
        root.AddPart("Sky").Fill().Object.Add(new PaintedImage { Paint = PaintSky, IsHitTarget = false });
        sheet = root.AddPart("Sheet").Anchor(Alignment.Centre, 0, 0, 0, 0);
        foreach (var (index, (x, y, width)) in MapLayout.Clouds.Index())
            sheet.AddPicture("map/cloud").Anchor(Alignment.Centre, x, -y, width, width * 0.47f).Rect.Floats(26, 0, 11 + index % 4 * 3);
        end = sheet.AddPart("End").Anchor(Alignment.Centre, MapLayout.End.X, -MapLayout.End.Y, 700, EndHeight).Object.Add<CanvasGroup>();
        ((UiRect)end.Transform).AddText(() => ScriptLocalization.ComingSoon, Theme.Heading).Fill();

        // Nearer islands, which lie lower, cover the roots of those behind them.
        chapters.AddRange(Enumerable.Reverse(MapLayout.Chapters).Select(island => sheet.AddPart(new MapChapter(island))));
        tutorialChapter = sheet.AddPart<TutorialMapChapter>();

        var holder = new SceneObject("MapCamera");
        holder.Transform.SetParent(root, keepWorld: false);
        holder.Add(new Camera { Orthographic = true, HalfHeight = UsualZoom, Enabled = false });
        touchCamera = holder.Add(new MapCamera { Bounds = MapLayout.Bounds, Margin = 90, Closest = ClosestZoom, Farthest = FarthestZoom });
        root.Object.Add(new MapEventSystem(touchCamera));
    }

    /// <summary>In a slim window the camera stands far enough away for an island, without its trees, to fit between the columns of buttons.</summary>
    protected override void OnStart()
    {
        var (width, height) = (((UiRect)Transform).Size.X, ((UiRect)Transform).Size.Y);
        touchCamera.Zoom = height / 2 * MathF.Max(1, MapLayout.Chapters[0].Size / (width - ButtonColumns));
    }

    /// <summary>The signs on the map fade where they would come under the page's banner.</summary>
    /// <param name="top">How high the sign reaches.</param>
    float OpacityOf(float top) => Math.Clamp(1 + (BannerFoot - (top - touchCamera.Transform.Position.Y) / touchCamera.Zoom) * 16, 0, 1);

    static void PaintSky(Backdrop sky) => sky.Fill("#2B3FA6", "#4A7DE2", "#79C1F8", "#C4ECFF", "#EAF8FF");

    void LeaveTutorial()
    {
        InitMap();
        ScrollToSelectedMission(immediately: false);
    }

    MapMission? FindPoint(ChapterId chapter, MissionId mission) =>
        mapController.ShowsTutorial ? tutorialChapter.GetMapPoint(battleTutorials.GetCurrentMission()) : GetMapChapter(chapter)?.GetMapPoint(mission);

    void ScrollTo(MapMission? point, bool immediately)
    {
        if (point == null)
            return;

        Motions.KillAll(touchCamera.Transform);
        touchCamera.MoveTo(ViewOf(point), immediately);
    }

    Motion MoveCamera(MapMission point, float seconds)
    {
        touchCamera.Halt();
        Motions.KillAll(touchCamera.Transform);
        return Motions.Move(touchCamera.Transform, touchCamera.Clamp(ViewOf(point)), seconds).On(MotionClock.Real);
    }

    /// <summary>Where the camera stands to show a mission: near it, with all of its island in view.</summary>
    Vector3 ViewOf(MapMission point)
    {
        var centre = OnSheet(point.Object.Get<MapChapter>(Find.Parents | Find.Inactive)!.CameraCenter);
        return centre with { Y = float.Lerp(centre.Y, OnSheet(point.Transform).Y, Pull) - 70 };
    }

    Vector3 OnSheet(Transform part) => sheet.ToLocal(part.Position);
}
