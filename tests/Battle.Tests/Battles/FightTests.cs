using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

/// <summary>Whole rooms, played to their end by the simulated hero. The tests give the client's answers.</summary>
public class FightTests
{
    [Fact]
    public void The_hero_clears_a_room_and_leaves_through_the_door()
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
    public void A_hero_fights_through_waves_and_traps(int seed)
    {
        var room = new Room { Seed = seed }
            .Put(BattleData.Wall, (3, 6), (7, 6), (5, 10)).Put(BattleData.Water, (1, 9), (9, 9))
            .Place(BattleData.Mage, 3.5f, 11.5f).Place(BattleData.Hound, 8.5f, 12.5f)
            .Place(BattleData.Saw, 5.5f, 7.5f, """{"Orientation":1,"From":2,"To":2}""")
            .Place(BattleData.Spears, 2.5f, 8.5f, """{"ActivateTicks":10,"ActiveTicks":30,"DeactivateTicks":10,"DeactivatedTicks":40,"DamageCooldown":15}""")
            .Place(BattleData.ShootingWall, 0.5f, 5.5f, """{"Delay":60,"BulletId":4,"ShootDirections":[{"Degree":0,"Count":1,"FlightLength":10}]}""")
            .Wave(30, byTimer: false, (BattleData.Hound, 2.5f, 13.5f), (BattleData.Mage, 8.5f, 13.5f))
            .Wave(60, byTimer: true, (BattleData.Mage, 5.5f, 13.5f), (BattleData.Hound, 5.5f, 14.5f));
        room.Play(5000);

        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);
        Assert.Equal((6 * 5, 6 * 10), (room.State.Players.Coins[room.Hero].Coins, room.State.Players.Experiences[room.Hero].Experience));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hero_beats_a_boss_and_meets_the_demon_if_the_client_lets_it_come(bool comes)
    {
        const int boss = 40;
        var room = new Room { LevelType = LevelType.Boss }.Put(BattleData.Wall, (3, 8), (7, 8)).Place(boss, 5.5f, 11.5f);
        var description = BattleData.Enemy(boss, EnemyType.Mage, health: 600, rangedDamage: 10, graph: Behaviours.Shoot("10=1 14=2"));
        description.NpcType = NpcType.Boss;
        description.CallAfterDeath = new CallEnemyDescription { Enemies = [new CallEnemy { Id = BattleData.Hound }] };
        room.Data.Enemies = [.. room.Data.Enemies, description];
        room.Modifiers.SpawnDemon = true;
        room.OnOutput += output =>
        {
            if (output is NeedToSpawnNpcAfterBossOutput)
                room.Add(new SpawnNpcAfterBossInput { Spawn = comes });
        };

        Assert.Equal(comes ? [EnemyType.Demon] : [], PlayAndTakeGifts(room));
    }

    [Theory]
    [InlineData(BattleData.Angel, EnemyType.Angel)]
    [InlineData(BattleData.Roulette, EnemyType.Roulette)]
    public void A_hero_meets_the_character_of_a_room_before_its_door_opens(int character, EnemyType type) =>
        Assert.Equal([type], PlayAndTakeGifts(new Room { LevelType = LevelType.Angles }.Place(character, 5.5f, 10f)));

    [Fact]
    public void A_hero_dies_is_revived_and_wins()
    {
        var room = new Room { Player = { Health = 10, TotalHealth = 500 } };
        for (var x = 1.5f; x < 10f; x += 2f)
            room.Place(BattleData.Hound, x, 5f).Place(BattleData.Mage, x, 9f);
        room.Add(new PlayerHealthInput { Health = 10, TotalHealth = 600 }); // as a perk for more health does

        Assert.Equal(ExitReason.Fail, room.Run(3000).Engine.State.ExitState);

        room.Revive().Run(59);
        Assert.Equal(600, room.Health); // spared for two seconds, in the middle of them all

        Assert.Equal(ExitReason.Success, room.Play(5000).Engine.State.ExitState);
        Assert.Equal(2, room.Log.Count(entry => entry.Name == nameof(ExitOutput)));
    }

    /// <summary>Plays a room to its end and returns the characters that the hero met. Each gives the hero a perk, before the door opens.</summary>
    static List<EnemyType> PlayAndTakeGifts(Room room)
    {
        room.Data.Enemies = [.. room.Data.Enemies, .. BattleData.Characters()];
        room.Player.Health = room.Player.TotalHealth = 500;
        List<EnemyType> met = [];
        room.OnOutput += output =>
        {
            if (output is not NpcInteractionOutput meeting)
                return;

            Assert.False(room.State.Physics.IsExitDoorOpened);
            met.Add(meeting.EnemyType);
            room.Add(new AddPassiveAbilityInput { Ability = PlayerPassiveAbility.Dodge });
        };

        Assert.Equal(ExitReason.Success, room.Play(5000).Engine.State.ExitState);
        Assert.Equal(met.Count, room.State.Players.Abilities[room.Hero].Count(PlayerPassiveAbility.Dodge));
        return met;
    }
}
