using Kalvo.Engine;
using Kalvo.Engine.Inputs;

namespace Battle.Tests.Battles;

public class FightTests
{
    [Fact]
    public void TheHeroClearsARoomAndLeavesThroughTheDoor()
    {
        var room = new Room().Place(BattleData.Dummy, 5.5f, 7f);
        Assert.True(room.RunUntil(r => r.State.Physics.IsExitDoorOpened, 600));
        Assert.Equal(0, room.State.Enemies.Count);

        while (!room.Engine.State.IsExited && room.Engine.Tick < 2000)
            room.Add(new MoveInput { Direction = 90f }).Step();
        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void AHeroFightsThroughWavesAndTraps(int seed)
    {
        var room = new Room { Seed = seed }
            .Put(BattleData.Wall, (3, 6), (7, 6), (5, 10)).Put(BattleData.Water, (1, 9), (9, 9))
            .Place(BattleData.Mage, 3.5f, 11.5f).Place(BattleData.Hound, 8.5f, 12.5f)
            .Place(BattleData.Saw, 5.5f, 7.5f, """{"Orientation":1,"From":2,"To":2}""")
            .Place(BattleData.Spears, 2.5f, 8.5f, """{"ActivateTicks":10,"ActiveTicks":30,"DeactivateTicks":10,"DeactivatedTicks":40,"DamageCooldown":15}""")
            .Place(BattleData.ShootingWall, 0.5f, 5.5f, """{"Delay":60,"BulletId":4,"ShootDirections":[{"Degree":0,"Count":1,"FlightLength":10}]}""")
            .Wave(30, false, (BattleData.Hound, 2.5f, 13.5f), (BattleData.Mage, 8.5f, 13.5f))
            .Wave(60, true, (BattleData.Mage, 5.5f, 13.5f), (BattleData.Hound, 5.5f, 14.5f));
        new SimulatedHero(room).Play(5000);
        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);
    }
}
