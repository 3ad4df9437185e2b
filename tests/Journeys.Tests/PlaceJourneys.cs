using System.Numerics;
using Game.Worlds.ViewTemplates;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

/// <summary>Real fights in every place. With pictures, these show whether hero, monsters, warnings and the way out stand out there.</summary>
public class PlaceJourneys : StagedFights
{
    public PlaceJourneys() => Player.Start(Account.Ready);

    [Fact]
    public void Every_place_has_its_fight_and_its_way_out()
    {
        foreach (var level in Levels.Where(level => level.Step.Category == ChapterStepCategory.Stage4).DistinctBy(level => level.Mission.GetView()))
        {
            var place = WorldResources.RoomStyles[level.Mission.GetView()];
            Player.LoadLevel(level);
            Player.Cheat(DebugAction.ImmortalPlayer);
            Player.Cheat(DebugAction.ImmortalEnemy);
            var end = Clock.Now + 4;
            Player.FightUntil(() => Clock.Now > end);
            Player.Picture($"{place}-Fight", after: 0);

            Player.Cheat(DebugAction.DieAll);
            Player.FightUntil(() => Player.World!.EnvironmentComponent.OpenedDoor!.Active);
            Player.Picture($"{place}-Gate");
            WalkBehindTheGate();
            Player.Service<UserModel>().CameraIsPerspective.Current = false;
            Player.Picture($"{place}-SecondCamera", after: 1.5);
            Player.Service<UserModel>().CameraIsPerspective.Current = true;
        }
    }

    void WalkBehindTheGate()
    {
        var down = ScriptedPlayer.Pixel(0.5f, 0.84f);
        Player.Hold(down);
        Player.Until(() =>
        {
            var hero = Actors.Player!.Position;
            Player.Hold(down + new Vector2((5.5f - hero.X) * 20, 60));
            return hero.Y > Player.World!.EnvironmentComponent.Height + 2;
        });
        Player.Release(down);
    }
}
