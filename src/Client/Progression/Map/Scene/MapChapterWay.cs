using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>The golden steps on a chapter's road. Those that lead to a locked mission are faint.</summary>
public sealed class MapChapterWay
{
    const float LockedAlpha = 0.3f;

    /// <summary>A stretch of the way on the map, and the mission to which it leads.</summary>
    sealed record WayInfo(MissionId MissionId, CanvasGroup WayPart);

    readonly List<WayInfo> ways = [];

    public MapChapterWay(UiRect land, Island island)
    {
        for (var mission = 2; mission <= island.Missions; mission++)
        {
            var part = land.AddPart("Way").Fill();
            foreach (var share in (float[])[0.43f, 0.57f])
            {
                var place = island.OnWay(mission - share);
                part.AddIcon("map/step", place.X, place.Y, 24);
            }

            ways.Add(new((MissionId)mission, part.Object.Add<CanvasGroup>()));
        }
    }

    public void Show(Func<MissionId, bool> isReached)
    {
        foreach (var way in ways)
            Show(way, isReached(way.MissionId));
    }

    public void Hide()
    {
        foreach (var way in ways)
            way.WayPart.Object.Active = false;
    }

    /// <summary>Lights the stretches one after the other, and lets them all go out a second later.</summary>
    public IEnumerator<Wait> Reveal(float delay, float duration)
    {
        yield return Wait.Seconds(delay);
        foreach (var way in ways)
        {
            Show(way, true);
            yield return Wait.Seconds(duration / ways.Count);
        }

        yield return Wait.Seconds(1);
        Show(_ => false);
    }

    static void Show(WayInfo way, bool isActive)
    {
        way.WayPart.Object.Active = true;
        way.WayPart.Alpha = isActive ? 1 : LockedAlpha;
        way.WayPart.SetMuted(!isActive);
    }
}
