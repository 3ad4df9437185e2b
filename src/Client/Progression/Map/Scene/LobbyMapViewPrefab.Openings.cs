using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

// How a new mission and a new chapter are shown. These motions belong to the map, not to the windows that start them.
public sealed partial class LobbyMapViewPrefab
{
    [Inject] readonly Game game = null!;
    [Inject] readonly MapRegionEffectsPreset regionEffects = null!;
    [Inject] readonly PrefabResourceBundleManager prefabs = null!;

    /// <summary>The name of the effect with which a chapter opens.</summary>
    public static string OpeningOf(ChapterId chapter) => $"open_animation_chapter_{(int)chapter}";

    /// <summary>The camera walks from the mission before to the new one. Without a mission before it, the action runs at once.</summary>
    public void AnimateOpenNewMission(ChapterId chapterId, MissionId mission, Action? onComplete)
    {
        var chapter = GetMapChapter(chapterId);
        var (from, to) = (chapter?.GetMapPoint(mission - 1), chapter?.GetMapPoint(mission));
        if (from == null || to == null)
        {
            Log.Write(LogType.Error,
                $"OpenNewMissionAnimation: _chapter: {chapter == null} || _oldMission: {from == null} || _newMission: {to == null}   is  null");
            onComplete?.Invoke();
            return;
        }

        campaign.SetSelectedMission(chapterId, from.MissionId);
        var zoom = touchCamera.Zoom;
        touchCamera.Zoom = ClosestZoom;
        ScrollTo(from, immediately: true);
        game.StartCoroutine(Walk(), lifetime);

        IEnumerator<Wait> Walk()
        {
            yield return Wait.Seconds(1);
            MoveCamera(to, 2);
            yield return Wait.Seconds(2);
            campaign.SetSelectedMission(chapterId, mission);
            UiSound.Play(AudioId.ClickMap);
            ZoomTo(zoom, 1);
            yield return Wait.Seconds(1);
            onComplete?.Invoke();
        }
    }

    /// <summary>The clouds part, the island takes on its colours, its missions appear, and the camera comes down to the first.</summary>
    public void AnimateOpenNewLocation(ChapterId chapterId)
    {
        if (GetMapChapter(chapterId) is not { } chapter)
            return;

        var first = chapter.GetFirstMission();
        var zoom = touchCamera.Zoom;
        touchCamera.Zoom = FarthestZoom;
        touchCamera.MoveTo(OnSheet(chapter.CameraCenter), immediately: true);
        chapter.HideMissions();
        chapter.Cover(1);
        Motions.Value(1f, 0f, 2, chapter.Cover, chapter).Ease(Ease.InOutSine).On(MotionClock.Real);
        PlayOpening(chapter);
        chapter.ShowMissionsInCoroutine(1.5f, 2.5f);
        ZoomTo(zoom, 2).Delay(4);
        Motions.Move(touchCamera.Transform, ViewOf(first), 2).Delay(4).Ease(Ease.InOutSine).On(MotionClock.Real)
            .Completed(() => campaign.SetSelectedMission(chapterId, first.MissionId));
    }

    /// <summary>The player may go on before all of it has shown: the first mission is selected at once, and the camera is there.</summary>
    public void FinishOpenNewLocation()
    {
        Motions.KillAll(touchCamera.Object, complete: true);
        chapters.ForEach(chapter => Motions.KillAll(chapter));
        InitMap();
    }

    /// <summary>Without its effect a chapter opens all the same.</summary>
    void PlayOpening(MapChapter chapter)
    {
        var name = OpeningOf(chapter.ChapterId);
        var request = lifetime.DefineNested();
        prefabs.GetPrefab(name, regionEffects).LoadAsync(request.Lifetime, loaded =>
        {
            request.Terminate();
            if (loaded.Prefab is { } effect)
                Scene.Create(effect, chapter.CameraCenter);
            else
                Log.Write(LogType.Error, "LobbyMapViewPrefab.AnimateOpenNewLocation animation not found: " + name);
        });
    }

    Motion ZoomTo(float zoom, float seconds) =>
        Motions.Value(touchCamera.Zoom, zoom, seconds, value => touchCamera.Zoom = value, touchCamera).Ease(Ease.InOutSine).On(MotionClock.Real);
}
