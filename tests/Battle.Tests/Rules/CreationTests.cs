using Battle.Tests.Battles;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Game.Helpers;

namespace Battle.Tests.Rules;

public class CreationTests
{
    [Theory]
    [InlineData(SpecificationsType.Undefined, 30)]
    [InlineData(SpecificationsType.IncreaseDamageToFly, 45)]
    public void A_totems_damage_per_second_becomes_damage_per_shot(SpecificationsType main, int expected)
    {
        var room = new Room();
        room.Player.Totems = [new Totem { Id = BattleData.Totem }];
        room.Player.Talents.IncreaseMainSpecificationPercent = 0.5f;
        room.Data.Totems[0].MainSpecification = main;
        room.Data.Totems[0].Levels[0] = new TotemLevelDescription { IncreaseDPSToFly = 45, IncreaseMaxHpPercent = 0.1f, IncreaseMaxHp = 20 };
        Assert.Equal(expected, room.State.Players.AttackInfos[room.Hero].AttackInfo.IncreaseDamageToFly);
        Assert.Equal(132, room.State.Players.PlayerInfos[room.Hero].PlayerInfo.TotalHealth);
    }

    [Fact]
    public void The_maximum_health_flag_raises_the_percentage_too()
    {
        var room = new Room();
        room.Player.Talents.IncreaseMainSpecificationPercent = 0.5f;
        room.Data.Weapons[0].MainSpecification = SpecificationsType.IncreaseMaxHp;
        room.Data.Weapons[0].Levels[0].IncreaseMaxHp = 20;
        room.Data.Weapons[0].Levels[0].IncreaseMaxHpPercent = 0.2f;
        Assert.Equal(169, room.State.Players.PlayerInfos[room.Hero].PlayerInfo.TotalHealth); // 130 and 30 percent
    }

    [Fact]
    public void Pets_and_buddies_stand_near_their_hero()
    {
        for (var seed = 0; seed < 20; seed++)
        {
            var room = new Room { Seed = seed }.Put(BattleData.Wall, (5, 3), (4, 2));
            room.Player.Pets = [new Pet { Id = BattleData.Pet }];
            room.WithBuddy();
            var hero = room.State.Players.Positions[room.Hero].Position;
            var pet = room.State.Pets.Positions[room.State.Pets.Single()].Position;
            var buddy = room.State.Buddies.Positions[room.State.Buddies.Single()].Position;
            foreach (var (position, nearest) in new[] { (pet, 0f), (buddy, 1f) })
            {
                Assert.InRange(MathHelpers.Distance(hero, position - 0.5f), nearest, 2f); // to the corner of the tile
                Assert.True(room.State.PathFinder.Tiles[(int)position.X, (int)position.Y].IsWalkable(0));
            }
        }
    }

    [Fact]
    public void The_start_boost_makes_the_hero_shoot_faster()
    {
        var room = new Room().Place(BattleData.Dummy, 5.5f, 7f);
        ShootingTests.Harden(room);
        (room.Data.Weapons[0].Levels[0].IncreaseAttackSpeedAtStartForTimeTicks,
            room.Data.Weapons[0].Levels[0].IncreaseAttackSpeedAtStartForTimePercent) = (30f, 0.5f);
        room.Run(70);
        Assert.Equal([7, 18, 29, 40, 61], room.Log.Where(entry => entry.Name == "BulletTargetOutput").Select(entry => entry.Tick));
    }
}
