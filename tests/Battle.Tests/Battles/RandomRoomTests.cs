using Kalvo.Engine;
using Kalvo.Engine.Descriptions;

namespace Battle.Tests.Battles;

/// <summary>Rooms that nobody thought of: walls, water, traps, enemies, perks and companions by chance.</summary>
public class RandomRoomTests
{
    [Fact]
    public void AnyRoomCanBePlayedAndIsTheSameWithoutOutputs()
    {
        Parallel.For(0, 12, seed =>
        {
            var (shown, silent) = (Create(seed, EngineEnvironment.Client), Create(seed, EngineEnvironment.Release));
            var (hero, twin) = (new SimulatedHero(shown), new SimulatedHero(silent));
            while (!shown.Engine.State.IsExited && shown.Engine.Tick < 1500)
            {
                hero.Play(50);
                twin.Play(50);
                if (StateHash.Of(shown.Engine) != StateHash.Of(silent.Engine)) Assert.Fail($"Room {seed} is another one without outputs, before tick {shown.Engine.Tick}");
            }
        });
    }

    static Room Create(int seed, EngineEnvironment environment)
    {
        var random = new Random(seed);
        var room = new Room { Seed = seed, Environment = environment };
        var free = new Queue<(int X, int Y)>(Enumerable.Range(0, 11 * 11).Select(cell => (cell % 11, cell / 11 + 4)).OrderBy(_ => random.Next()));

        for (var count = random.Next(14); count > 0; count--) room.Put(BattleData.Wall, free.Dequeue());
        for (var count = random.Next(14); count > 0; count--) room.Put(BattleData.Water, free.Dequeue());
        for (var count = random.Next(1, 8); count > 0; count--) Place(random.Next(BattleData.Dummy, BattleData.Mage + 1));
        Place(BattleData.Saw, """{"Orientation":1,"From":1,"To":1}""");
        Place(BattleData.Spears, """{"ActivateTicks":10,"ActiveTicks":30,"DeactivateTicks":10,"DeactivatedTicks":40,"DamageCooldown":15}""");
        Place(BattleData.ShootingWall, """{"Delay":40,"BulletId":4,"ShootDirections":[{"Degree":0,"Count":2,"FlightLength":10},{"Degree":90,"Count":1,"FlightLength":10}]}""");
        room.Wave(30, random.Next(2) == 0, (BattleData.Hound, 5.5f, 13.5f), (BattleData.Mage, 2.5f, 13.5f));

        room.With(random.GetItems(PlayerPassiveAbilityHelper.Values[1..57], random.Next(20)));
        room.Player.Health = room.Player.TotalHealth = random.Next(50, 1000);
        if (random.Next(2) == 0) room.Player.Pets = [new Pet { Id = BattleData.Pet }, new Pet { Id = BattleData.Pet }];
        if (random.Next(2) == 0) room.Player.Buddies = [new Buddy { Id = BattleData.Buddy, Weapon = room.Player.Weapon, Armor = { Id = -1 }, Totem1 = { Id = -1 }, Totem2 = { Id = -1 } }];
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        room.Data.Armors[0].Levels[0].Abilities = (ArmorAbilities)random.Next(32);
        return room;

        void Place(int enemy, string? parameters = null)
        {
            var (x, y) = free.Dequeue();
            room.Place(enemy, x + 0.5f, y + 0.5f, parameters);
        }
    }
}
