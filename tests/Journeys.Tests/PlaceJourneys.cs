using System.Numerics;
using Game.Worlds.ViewTemplates;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;
using Simulation;
using static Kalvo.Engine.Inputs.DebugActionInput;

namespace Journeys.Tests;

/// <summary>Real fights in every place. With pictures, these show whether hero, monsters, warnings and the way out stand out there.</summary>
public class PlaceJourneys : StagedFights
{
    public PlaceJourneys() => Player.Start(Account.Ready);

    /// <summary>One room of each place; with MISSION=1/7 in the environment, only a picture of the fight in each room of that mission.</summary>
    [Fact]
    public void Every_place_has_its_fight_and_its_way_out()
    {
        if (Environment.GetEnvironmentVariable("MISSION") is { } mission)
        {
            foreach (var level in Levels.Where(level => $"{(int)level.Mission.ChapterId}/{(int)level.Mission.MissionId}" == mission))
                Fight(level, level.Path.Replace('/', '-'));
            return;
        }

        foreach (var level in Levels.Where(level => level.Step.Category == ChapterStepCategory.Stage4).DistinctBy(level => level.Mission.GetView()))
        {
            var place = WorldResources.RoomStyles[level.Mission.GetView()];
            Fight(level, place);
            Player.Cheat(DebugAction.DieAll);
            Player.FightUntil(() => Player.World!.EnvironmentComponent.OpenedDoor!.Active);
            Player.Picture($"{place}-Gate");
            WalkBehindTheGate();
            Player.Service<UserModel>().CameraIsPerspective.Current = false;
            Player.Picture($"{place}-SecondCamera", after: 1.5);
            Player.Service<UserModel>().CameraIsPerspective.Current = true;
        }
    }

    void Fight(GameLevel level, string name)
    {
        Player.LoadLevel(level);
        Player.Cheat(DebugAction.ImmortalPlayer);
        Player.Cheat(DebugAction.ImmortalEnemy);
        var end = Clock.Now + 4;
        Player.FightUntil(() => Clock.Now > end);
        Player.Picture($"{name}-Fight", after: 0);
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
