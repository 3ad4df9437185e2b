using Kalvo.Engine;

namespace Battle.Tests.Battles;

public class RandomRoomTests
{
    [Fact]
    public void Any_room_can_be_played_and_is_the_same_without_outputs() => Parallel.For(0, 40, seed =>
    {
        var shown = RandomRoom.Play(RandomRoom.Create(seed, EngineEnvironment.Client), 600);
        var silent = RandomRoom.Play(RandomRoom.Create(seed, EngineEnvironment.Release), 600);

        var sameTicks = shown.Zip(silent).TakeWhile(hashes => hashes.First == hashes.Second).Count();
        Assert.True(sameTicks == shown.Count, $"Room {seed} is another one without outputs after {sameTicks} ticks");
    });
}
