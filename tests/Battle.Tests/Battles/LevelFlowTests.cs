using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Battles;

/// <summary>Waves, the road out of a level, and the characters on it.</summary>
public class LevelFlowTests
{
    static Room PeacefulRoom(params PlayerPassiveAbility[] perks)
    {
        var room = new Room().With(perks);
        room.Player.Y = 1.5f;
        room.Data.Constants.PlayerFindTargetMaxDistance = 0f;
        room.Data.Enemies = [.. room.Data.Enemies, .. BattleData.Characters()];
        return room;
    }

    static int TickOf<T>(Room room) where T : Output => room.Log.Find(entry => entry.Name == typeof(T).Name).Tick;

    [Fact]
    public void An_empty_room_opens_step_by_step()
    {
        var room = PeacefulRoom().Run(70);

        Assert.Equal((31, 59, 60), (TickOf<ReadyToOpenDoorOutput>(room), TickOf<FinishOutput>(room), TickOf<ReadyToExitOutput>(room)));
        Assert.Equal(ExitReason.None, room.Engine.State.ExitState);
    }

    [Fact]
    public void The_door_waits_for_a_player_who_is_not_ready()
    {
        var room = PeacefulRoom();
        room.Modifiers.IsCanExitWithoutEnterDoor = true;
        room.Add(new WaitToPlayerReadyToExitInput()).Run(200);
        Assert.True(room.State.StateData.IsFinished);
        Assert.False(room.State.Physics.IsExitDoorOpened);

        room.Add(new PlayerReadyToExitInput()).Run(30);
        Assert.Equal(ExitReason.Success, room.Engine.State.ExitState);
    }

    [Fact]
    public void Waves_with_a_timer_come_while_others_still_fight_and_are_announced()
    {
        var room = PeacefulRoom().Place(BattleData.Dummy, 5.5f, 15f)
            .Wave(60, byTimer: true, (BattleData.Dummy, 2.5f, 12f)).Wave(60, byTimer: true, (BattleData.Dummy, 8.5f, 12f));
        var (spawned, announced) = (new List<int>(), new List<(int Tick, int Ahead, float X)>());
        room.OnOutput += output =>
        {
            if (output is SpawnEnemyOutput)
                spawned.Add(output.Tick);
            if (output is EnemySpawnPointOutput point)
                announced.Add((point.Tick, point.Ticks, point.Position.X));
        };
        room.Run(200);

        Assert.Equal([61, 122], spawned);
        Assert.Equal([(52, 9, 2.5f), (113, 9, 8.5f)], announced);
    }

    [Fact]
    public void The_next_wave_hurries_when_the_room_is_empty()
    {
        var room = PeacefulRoom().Place(BattleData.Dummy, 5.5f, 15f).Wave(300, byTimer: true, (BattleData.Dummy, 2.5f, 12f));
        var spawned = 0;
        room.OnOutput += output =>
        {
            if (output is SpawnEnemyOutput)
                spawned = output.Tick;
        };
        room.Run(50).Add(new DebugActionInput { Action = DebugActionInput.DebugAction.DieAll }).Run(30);

        Assert.Equal(62, spawned); // dead and gone in tick 52, ten ticks more
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_boss_the_client_decides_about_the_demon(bool comes)
    {
        var room = PeacefulRoom().Place(BattleData.Dummy, 5.5f, 8f);
        room.LevelType = LevelType.Boss;
        room.Modifiers.SpawnDemon = true;
        var met = EnemyType.Undefined;
        room.OnOutput += output =>
        {
            if (output is NeedToSpawnNpcAfterBossOutput)
                room.Add(new SpawnNpcAfterBossInput { Spawn = comes });
            if (output is NpcInteractionOutput interaction)
                met = interaction.EnemyType;
        };
        room.Run(5).Add(new DebugActionInput { Action = DebugActionInput.DebugAction.DieAll }).Run(150);
        Assert.Equal(comes, room.State.Enemies.Npcs.Count == 1);
        Assert.Equal(!comes, room.State.StateData.IsFinished);

        Assert.True(WalkOut(room));
        Assert.Equal(comes ? EnemyType.Demon : EnemyType.Undefined, met);
    }

    [Theory]
    [InlineData(BattleData.Angel, EnemyType.Angel, 0.5f, 30)] // at its height, far to the side, once the door is ready
    [InlineData(BattleData.Roulette, EnemyType.Roulette, 0.5f, 2)] // at its height, at any time
    [InlineData(BattleData.Demon, EnemyType.Demon, 5.5f, 30)] // only when the hero touches it
    public void Characters_are_met_in_their_own_way(int id, EnemyType type, float x, int notBefore)
    {
        var room = PeacefulRoom().Place(id, x, 5f);
        room.Data.Constants.OpenDoorWithNpc = true;
        var (met, tick) = (EnemyType.Undefined, 0);
        room.OnOutput += output =>
        {
            if (output is NpcInteractionOutput interaction)
            {
                met = interaction.EnemyType;
                tick = interaction.Tick;
            }
        };
        Assert.True(WalkOut(room));
        Assert.Equal(type, met);
        Assert.True(tick >= notBefore, $"met in tick {tick}");
    }

    [Fact]
    public void An_enemy_leaves_its_children()
    {
        var room = PeacefulRoom().Place(50, 5.5f, 10f);
        var parent = BattleData.Enemy(50, EnemyType.Spider, health: 10);
        parent.CallAfterDeath = new CallEnemyDescription { Enemies = [new CallEnemy { Id = BattleData.Dummy }, new CallEnemy { Id = BattleData.Dummy }] };
        room.Data.Enemies = [.. room.Data.Enemies, parent];
        room.Add(new DebugActionInput { Action = DebugActionInput.DebugAction.DieAll }).Run(20);

        Assert.Equal(2, room.State.Enemies.Count);
        Assert.All(room.State.Enemies, child => Assert.Equal(new Point2F(5.5f, 10f), room.State.Enemies.Positions[child].Position));
    }

    [Fact]
    public void An_enemy_is_made_from_its_description_and_the_levels_modifiers()
    {
        var room = PeacefulRoom().Place(BattleData.Dummy, 5.5f, 10f)
            .Place(51, 3f, 5f, """{"From":1,"To":3,"Orientation":1}""")
            .Place(52, 1f, 5f, Directions(10)).Place(52, 2f, 5f, Directions(11)).Place(53, 8f, 5f);
        room.Modifiers = new LevelModifiers { IncreaseEnemyHp = 10, IncreaseEnemyHpPercent = 0.5f };
        room.Data.Enemies = [.. room.Data.Enemies, Trap(51, EnemyType.Saw), Trap(52, EnemyType.ShootingWall), Trap(53, EnemyType.Saw)];
        var enemies = room.State.Enemies;

        Assert.Equal(165, enemies.Healths.First().Component.Total);
        Assert.Equal([0.25f, 0f], enemies.Saws.Select(saw => saw.Component.Ratio)); // the second has no track: it stands still
        Assert.Equal([10, 0], enemies.ShootingWalls.Select(wall => wall.Component.Count));
        Assert.Equal(4, enemies.IgnoreToExit.Count);

        static string Directions(int count) => $$"""{"ShootDirections":[{{string.Join(',', Enumerable.Repeat("""{"Degree":90}""", count))}}]}""";

        static EnemyDescription Trap(int id, EnemyType type)
        {
            var trap = BattleData.Enemy(id, type, health: 1);
            trap.IgnoreToTarget = true;
            return trap;
        }
    }

    static bool WalkOut(Room room)
    {
        for (var i = 0; i < 1500 && !room.Engine.State.IsExited; i++)
            room.Add(new MoveInput { Direction = 90f }).Step();
        return room.Engine.State.ExitState == ExitReason.Success;
    }
}
