using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Inputs;
using Kalvo.Engine.Outputs;

namespace ContentBuilder.Tests;

/// <summary>The game's own graphs in a battle: a graph that passes every check can still stand around.</summary>
public sealed class BehaviourTests
{
    const int Bow = 10, Plumdrop = 101, Spitbloom = 104;

    public static TheoryData<int> Fighters =>
        [.. Shipped.Game.Build.Battle.Battle.Enemies.Where(enemy => !enemy.IgnoreToTarget).Select(enemy => enemy.Id)];

    /// <summary>No way leads to a hero who stands just between two tiles.</summary>
    [Theory]
    [MemberData(nameof(Fighters))]
    public void Every_enemy_hurts_a_hero_who_only_stands_there(int enemy)
    {
        foreach (var y in (float[])[2.5f, 3])
        {
            var room = Arena().Place(enemy, 2.5f, 9.5f);
            room.Player.Y = y;
            Assert.True(room.RunUntil(room => room.Health < room.Player.TotalHealth, 600), $"at {y}");
        }
    }

    /// <summary>The hero stands at 5.5, 2.5.</summary>
    [Theory]
    [InlineData("whirlblade", 0.5f, 2.5f, """{"Orientation":1,"To":8}""")]
    [InlineData("thornmat", 5.5f, 2.5f, null)]
    [InlineData("sprungspear", 5.5f, 2.5f, """{"ActiveTicks":30}""")]
    [InlineData("stonemouth", 0.5f, 2.5f, """{"Delay":75,"BulletId":20,"ShootDirections":[{"Degree":0,"Count":1,"FlightLength":30}]}""")]
    [InlineData("stonemouth", 5.5f, 0.5f, """{"Delay":75,"BulletId":20,"ShootDirections":[{"Degree":90,"Count":1,"FlightLength":30}]}""")]
    public void A_hazard_hurts_whoever_is_in_its_way(string name, float x, float y, string? settings)
    {
        var room = Arena();
        room.Place(room.Data.Enemies.Single(enemy => enemy.View == name).Id, x, y, settings);

        Assert.True(room.RunUntil(room => room.Health < room.Player.TotalHealth, 90));
    }

    [Theory]
    [InlineData(305)]
    [InlineData(307)]
    public void A_beam_burns_through_walls_and_so_does_its_warning(int enemy)
    {
        var room = Arena().Put((int)ObstacleType.Wall, (5, 6)).Place(enemy, 5.5f, 8.5f);

        Assert.True(room.RunUntil(room => room.State.TrajectoryLines.Count > 0, 120));

        var lines = room.State.TrajectoryLines;
        Assert.Contains(HeroIn(room), lines.Select(id => lines.LinePoints[id].To));
        Assert.True(room.RunUntil(room => room.Health < room.Player.TotalHealth, 60));
    }

    [Fact]
    public void A_walker_comes_to_the_shore_when_the_hero_stands_on_water()
    {
        var room = Arena().With(PlayerPassiveAbility.MoveThroughWater).Put((int)ObstacleType.Water, (5, 2)).Place(Plumdrop, 5.5f, 13.5f);

        Assert.True(room.RunUntil(room => MathHelpers.Distance(room.State.Enemies.Positions[room.State.Enemies.First()].Position, HeroIn(room)) < 3.5f, 600));
    }

    [Fact]
    public void A_pet_shoots_every_forty_ticks_and_follows_the_hero()
    {
        var room = Arena().Place(Spitbloom, 5.5f, 8.5f);
        room.Player.Pets = [new Pet { Id = 20 }];
        room.Data.Weapons.Single(weapon => weapon.Id == Bow).DelayFirstAttackTicks = int.MaxValue;
        var hits = new List<int>();
        room.OnOutput += output =>
        {
            if (output is DamageOutput hit && hit.Target != (UniqueId)room.Hero)
                hits.Add(hit.Tick);
        };

        room.Run(400);
        Assert.InRange((hits[^1] - hits[0]) / (hits.Count - 1.0), 39.5, 40.5);

        room.Add(new StartMoveInput());
        for (var tick = 0; tick < 240; tick++)
            room.Add(new MoveInput { Direction = 70 }).Step();
        Assert.True(HeroIn(room).Y > 12);
        Assert.InRange(MathHelpers.Distance(room.State.Pets.Positions[room.State.Pets.First()].Position, HeroIn(room)), 0, 3.5);
    }

    [Fact]
    public void The_companion_shoots_and_gets_out_of_the_way()
    {
        var room = Arena().Place(Plumdrop, 5.5f, 8.5f);
        var none = new Totem { Id = -1 };
        room.Player.Buddies = [new Buddy { Id = 1, Weapon = new Weapon { Id = Bow }, Armor = new Armor { Id = -1 }, Totem1 = none, Totem2 = none }];
        var (shots, walks) = (0, 0);
        room.OnOutput += output =>
        {
            var buddy = (UniqueId)room.State.Buddies.FirstOrDefault();
            shots += output is PrepareToAttackOutput prepared && prepared.UniqueId == buddy ? 1 : 0;
            walks += output is StartMoveOutput started && started.UniqueId == buddy ? 1 : 0;
        };

        room.Run(600);
        Assert.True(shots >= 10 && walks >= 5, $"{shots} shots, {walks} walks");
    }

    static Point2F HeroIn(Room room) => room.State.Players.Positions[room.Hero].Position;

    /// <summary>An empty room with a hero who can neither die nor kill. Hazards and last blasts hurt in it.</summary>
    static Room Arena()
    {
        var room = new Room { Data = Shipped.Game.ReadBundle().KalvoDescriptions };
        room.Player.Weapon.Id = Bow;
        room.Player.Health = 100000;
        room.Player.TotalHealth = 100000;
        room.Level.Extra = new() { CanDamageOnEnemiesEmpty = true };
        foreach (var enemy in room.Data.Enemies)
            enemy.Levels[0].Health = 1000000;
        return room;
    }
}
