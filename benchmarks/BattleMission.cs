using System.Diagnostics;
using Battle.Tests.Battles;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;

namespace Benchmarks;

/// <summary>
/// How long three minutes of battle take for a hero with perks and pets, with 12 monsters alive all the time: played once, then
/// timed as it plays again.
/// </summary>
static class BattleMission
{
    const int Ticks = 3 * 60 * 30;

    public static void Run()
    {
        var room = new Room { Environment = EngineEnvironment.Release }.Put(BattleData.Wall, (2, 6), (8, 6), (5, 9)).Put(BattleData.Water, (1, 9), (9, 9));
        room.With(PlayerPassiveAbility.MultiShot, PlayerPassiveAbility.Ricochet, PlayerPassiveAbility.FireCircle).WithPet().WithPet();
        for (var i = 0; i < 12; i++)
            room.Place(i % 2 == 0 ? BattleData.Hound : BattleData.Mage, 1.5f + i % 8, 10.5f + i / 4);
        foreach (var enemy in room.Data.Enemies)
            enemy.Levels[0].Health = int.MaxValue;
        room.Player.Health = room.Player.TotalHealth = int.MaxValue;
        room.Play(Ticks);

        for (var i = 0; i < 3; i++)
        {
            var started = Stopwatch.GetTimestamp();
            room.Engine.GoTo(Ticks - i);
            var time = Stopwatch.GetElapsedTime(started);
            Console.WriteLine($"{room.Engine.Tick} ticks in {time.TotalMilliseconds:0} ms, {room.State.Enemies.Count} monsters alive");
        }
    }
}
