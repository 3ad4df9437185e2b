using System.Numerics;
using Game;
using Game.Core;
using Game.Worlds;
using Game.Worlds.Components;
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
        foreach (var (view, place) in WorldResources.RoomStyles.Where(pair => pair.Key != ChapterId.Tutorial))
        {
            var chapter = (int)view < 10 ? view : (ChapterId)((int)view / 10);
            var level = Levels.Last(level => level.Mission.ChapterId == chapter && level.Step.Category == ChapterStepCategory.Stage5);
            level.Mission.ViewAsChapterId = view;
            Player.LoadLevel(level);
            Player.Cheat(DebugAction.ImmortalPlayer);
            Player.Cheat(DebugAction.ImmortalEnemy);
            var end = Clock.Now + 4;
            Player.FightUntil(() => Clock.Now > end);
            Player.Picture($"{place}-fight", after: 0);
            Player.Service<UserModel>().CameraIsPerspective.Current = false;
            Player.Picture($"{place}-second", after: 1.5);
            Player.Service<UserModel>().CameraIsPerspective.Current = true;

            Player.Cheat(DebugAction.DieAll);
            Player.FightUntil(() => Player.World!.EnvironmentComponent.OpenedDoor!.Active);
            Player.Picture($"{place}-gate", after: 1);
            var edge = Player.World!.EnvironmentComponent.Height;
            WalkUntil(edge + 2.5f);
            Player.Picture($"{place}-gate2", after: 0);
            Player.Service<UserModel>().CameraIsPerspective.Current = false;
            Player.Picture($"{place}-gate3", after: 1.5);
            Player.Service<UserModel>().CameraIsPerspective.Current = true;
        }
    }

    void WalkUntil(float depth)
    {
        var down = ScriptedPlayer.Pixel(0.5f, 0.84f);
        Player.Hold(down);
        for (var i = 0; i < 900 && Actors.Player!.Position.Y < depth; i++) Player.Hold(down + new Vector2((5.5f - Actors.Player!.Position.X) * 20, 60));
        Player.Release(down);
    }
}
