using Battle.Tests.Battles;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace ContentBuilder.Tests;

public class RoomTests
{
    const int FiveMinutes = 30 * 300;

    /// <summary>A room where nobody gets on is a fault of the content, or of the rules.</summary>
    [Fact]
    public void Every_room_of_the_game_can_be_won()
    {
        var rooms = new GameRooms(Shipped.Game.ReadBundle());

        var battles = rooms.Paths.Select(path => (path, rooms.Create(path))).ToArray(); // one reader serves all levels
        Assert.NotEmpty(battles);
        Assert.Empty(battles.AsParallel().Select(battle => Play(battle.path, battle.Item2)).Where(result => !result.EndsWith("Success")));
    }

    static string Play(string path, Room room)
    {
        room.OnOutput += output =>
        {
            if (output is NeedToSpawnNpcAfterBossOutput) room.Add(new SpawnNpcAfterBossInput { Spawn = true });
        };
        try
        {
            new SimulatedHero(room).Play(FiveMinutes);
        }
        catch (Exception error)
        {
            return $"{path}, tick {room.Engine.Tick}: {error}";
        }

        return $"{path}, tick {room.Engine.Tick}, {room.State.Enemies.Count} enemies left: {room.Engine.State.ExitState}";
    }
}
