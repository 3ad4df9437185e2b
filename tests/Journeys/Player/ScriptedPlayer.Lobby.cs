using Game.UI.Map;
using Game.UI.Views;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Journeys;

public sealed partial class ScriptedPlayer
{
    /// <summary>Taps a page's button in the dock and waits until the page is open.</summary>
    public void GoTo(MenuPageType page)
    {
        Tap($"{page} page");
        Until(() => Sight.All<MainMenu>()[0].CurrentPage == (int)page);
    }

    public MapMission MapPoint(int chapter, int mission) =>
        Service<LobbyMapController>().MapInstance!.GetMapChapter((ChapterId)chapter)!.GetMapPoint((MissionId)mission)!;

    /// <summary>Taps a stone of the map, which must be in view.</summary>
    public void TapMission(int chapter, int mission) => Click(Host.MiddleOf(MapPoint(chapter, mission).Object));
}
