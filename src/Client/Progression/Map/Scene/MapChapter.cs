using System.Numerics;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>The island of a chapter with its missions. While none of them can be played it lies grey under clouds.</summary>
public class MapChapter(Island island) : APropertyBindableBehaviour
{
    const float PartingWay = 700, LockHeight = 190, LockSize = 150;

    static readonly (float X, float Y, float Width)[] clouds = [(-300, -250, 480), (320, -210, 500), (-330, 40, 560), (310, 90, 580)];

    [Inject] readonly UserCampaignController campaign = null!;

    readonly List<UiRect> cloudParts = [];
    PaintedImage land = null!, greyLand = null!;
    CanvasGroup cover = null!, sign = null!;

    public ChapterId ChapterId => island.Chapter;

    /// <summary>In the order of the way; the dungeons come last.</summary>
    public List<MapMission> Missions { get; } = [];

    public bool IsCovered => cover.Object.Active;

    /// <summary>How high on the map the lock of the covered island reaches.</summary>
    public float SignTop => island.Middle.Y + LockHeight + LockSize / 2;
    public float SignOpacity { set => sign.Alpha = value; }

    /// <summary>Which chapter has to be finished first; empty once it is, and where the campaign lacks this one.</summary>
    public string DescriptionLockLocation =>
        campaign.CampaignProgress.GetChapterProgress(ChapterId) is [_, ..] missions && missions.TrueForAll(mission => mission.State == MissionState.Locked)
            ? string.Format(ScriptLocalization.NoEnter, $"\n<color=#E9CB3D>{Locations.NameOf(ChapterId - 1)}</color>\n")
            : "";

    /// <summary>The middle of the island's top.</summary>
    public Transform CameraCenter { get; private set; } = null!;

    protected MapChapterWay Way { get; private set; } = null!;

    /// <summary>Shows the campaign's progress. A chapter that the campaign lacks stays covered.</summary>
    public void Init()
    {
        var progress = campaign.CampaignProgress.GetChapterProgress(ChapterId);
        var isReachable = progress.Exists(state => state.State != MissionState.Locked);
        HideMissions();
        Cover(isReachable ? 0 : 1);
        RaisePropertyChanged(nameof(DescriptionLockLocation));
        if (!isReachable)
            return;

        foreach (var state in progress)
            GetMapPoint(state.MissionId)?.Init(state);
        Way.Show(mission => progress.Exists(state => state.MissionId == mission && state.State != MissionState.Locked));
    }

    public MapMission? GetMapPoint(MissionId mission) => Missions.Find(point => point.MissionId == mission);

    public MapMission GetFirstMission() => Missions[0];

    public void HideMissions()
    {
        foreach (var point in Missions)
            point.Object.Active = false;
        Way.Hide();
    }

    /// <summary>Covers the chapter, from 1, grey under clouds, to 0, in its colours under a clear sky.</summary>
    public void Cover(float share)
    {
        land.Enabled = share < 1;
        greyLand.Enabled = cover.Object.Active = share > 0;
        greyLand.Colour = Colour.White with { A = share };
        cover.Alpha = Math.Min(1, share * 2);
        foreach (var (cloud, (x, y, _)) in cloudParts.Zip(clouds))
            cloud.Anchored = new(x + MathF.Sign(x) * PartingWay * (1 - share), -y);
    }

    /// <summary>The missions and the way appear one after the other.</summary>
    public void ShowMissionsInCoroutine(float delay, float duration)
    {
        UiSound.Play(AudioId.OpenNewMap);
        StartRoutine(RevealMissions(delay, duration));
        StartRoutine(Way.Reveal(delay, duration));
    }

    protected virtual MapMission NewPoint(MissionId mission) => new() { MissionId = mission, IsBoss = island.Bosses.Contains((int)mission) };

    protected override void Build(UiRect root)
    {
        root.Anchor(Alignment.Centre, island.Middle.X, -island.Middle.Y, island.Size, island.Size);
        land = root.AddIsland(island, isMuted: false);
        greyLand = root.AddIsland(island, isMuted: true);
        CameraCenter = root.AddPart("Centre").CentreAt(island.Size / 2, island.Size / 3, 0);
        Way = new MapChapterWay(root, island);

        var points = root.AddPart("Missions").Fill();
        for (var mission = 1; mission <= island.Missions; mission++)
            AddPoint(points, NewPoint((MissionId)mission), island.OnWay(mission));
        foreach (var (mission, x, y) in island.Dungeons)
            AddPoint(points, new MapMission { MissionId = (MissionId)mission, MissionKind = MissionKind.Dungeon }, new(x, y));

        AddCover(root.AddPart("Clouds").Fill());
        HideMissions();
        Cover(1);
    }

    void AddPoint(UiRect points, MapMission point, Vector2 place)
    {
        var size = ((UiRect)points.AddPart(point).Transform).Size.X;
        Missions.Add(point.CentreAt(place.X, place.Y, size));
    }

    void AddCover(UiRect part)
    {
        cover = part.Object.Add<CanvasGroup>();
        foreach (var (x, y, width) in clouds)
            cloudParts.Add(part.AddPicture("map/cloud").Anchor(Alignment.Centre, x, y, width, width * 0.47f).Rect);
        var over = part.AddPart("Sign").Fill();
        sign = over.Object.Add<CanvasGroup>();
        over.AddPicture("mark/lock").Anchor(Alignment.Centre, 0, -LockHeight, LockSize, LockSize);
        over.AddText(() => Locations.NameOf(ChapterId), Theme.Heading).Anchor(Alignment.Centre, 0, -70, 700, 70);
        over.AddText(() => DescriptionLockLocation, Theme.Number with { Size = 38 }).Anchor(Alignment.Centre, 0, 55, 700, 170);
    }

    protected override void OnStart() => MakeBindReadyAndRebindAll();

    IEnumerator<Wait> RevealMissions(float delay, float duration)
    {
        yield return Wait.Seconds(delay);
        var progress = campaign.CampaignProgress.GetChapterProgress(ChapterId);
        foreach (var point in Missions.Where(point => progress.Exists(state => state.MissionId == point.MissionId)))
        {
            point.Object.Active = true;
            point.AnimateMissionPoint();
            yield return Wait.Seconds(duration / Missions.Count);
        }
    }
}

/// <summary>The island where the game begins. Its stones are the tutorial's missions, and show only while that runs.</summary>
public sealed class TutorialMapChapter() : MapChapter(MapLayout.Tutorial)
{
    public void Init(MissionId activeMission)
    {
        foreach (var point in Missions.Cast<TutorialMapMission>())
            point.Init(activeMission);
        Way.Show(mission => mission <= activeMission);
    }

    protected override MapMission NewPoint(MissionId mission) => new TutorialMapMission { MissionId = mission };

    protected override void Build(UiRect root)
    {
        base.Build(root);
        Cover(0);
    }
}
