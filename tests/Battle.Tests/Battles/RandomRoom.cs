using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Enemies;

namespace Battle.Tests.Battles;

/// <summary>A room made by chance: its walls, water, traps, enemies, behaviours, perks and companions.</summary>
static class RandomRoom
{
    const int FirstStranger = 100, Strangers = 4;

    public static Room Create(int seed, EngineEnvironment environment)
    {
        var random = new Random(seed);
        var room = new Room { Seed = seed, Environment = environment };
        room.Data.Enemies = [.. room.Data.Enemies, .. Enumerable.Range(FirstStranger, Strangers).Select(id => CreateStranger(id, random))];
        Furnish(room, random);
        Equip(room, random);
        return room;
    }

    /// <summary>Lets the simulated hero play, and revives it whenever it dies. Gives the hash of the state after each tick.</summary>
    public static List<ulong> Play(Room room, int ticks)
    {
        List<ulong> hashes = [];
        while (room.Engine.Tick < ticks && room.Engine.State.ExitState != ExitReason.Success)
        {
            if (room.Engine.State.IsExited)
                room.Revive().Step();
            else
                room.Play(1);
            hashes.Add(StateHash.Of(room.Engine));
        }

        return hashes;
    }

    static EnemyDescription CreateStranger(int id, Random random)
    {
        var behaviour = new RandomBehaviour(random, "Enemies").Create();
        var enemy = BattleData.Enemy(id, EnemyType.Dog, health: 600, meleeDamage: 20, rangedDamage: 15, behaviour);
        enemy.Levels[0].ExplosionDamage = 25;
        enemy.Levels[0].BulletAfterAttackDamage = 5;
        enemy.MoveAbility = (MoveAbility)random.Next(4);
        enemy.CallDuringGameplay = enemy.CallAfterDeath = new CallEnemyDescription { Enemies = [new CallEnemy { Id = BattleData.Dummy }] };
        return enemy;
    }

    static void Furnish(Room room, Random random)
    {
        var free = new Queue<(int X, int Y)>(Enumerable.Range(0, 11 * 11).Select(cell => (cell % 11, cell / 11 + 4)).OrderBy(_ => random.Next()));
        for (var count = random.Next(14); count > 0; count--)
            room.Put(BattleData.Wall, free.Dequeue());
        for (var count = random.Next(14); count > 0; count--)
            room.Put(BattleData.Water, free.Dequeue());
        for (var count = random.Next(4); count > 0; count--)
            Place(random.Next(BattleData.Dummy, BattleData.Mage + 1));
        for (var i = 0; i < Strangers; i++)
            Place(FirstStranger + i);
        Place(BattleData.Saw, """{"Orientation":1,"From":1,"To":1}""");
        Place(BattleData.Spears, """{"ActivateTicks":10,"ActiveTicks":30,"DeactivateTicks":10,"DeactivatedTicks":40,"DamageCooldown":15}""");
        Place(BattleData.ShootingWall, """
            {"Delay":40,"BulletId":4,"ShootDirections":[{"Count":2,"FlightLength":9},{"Degree":90,"Count":1,"FlightLength":9}]}
            """);
        room.Wave(30, random.Next(2) == 0, (BattleData.Hound, 5.5f, 15.5f), (BattleData.Mage, 2.5f, 15.5f));

        void Place(int enemy, string? parameters = null)
        {
            var (x, y) = free.Dequeue();
            room.Place(enemy, x + 0.5f, y + 0.5f, parameters);
        }
    }

    static void Equip(Room room, Random random)
    {
        room.With(random.GetItems(PlayerPassiveAbilityHelper.Values[1..], random.Next(20)));
        room.Player.Health = room.Player.TotalHealth = random.Next(10, 200);
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        room.Data.Armors[0].Levels[0].Abilities = (ArmorAbilities)random.Next(32);
        room.Data.Weapons[0].ReturnBullet = random.Next(4) == 0;
        room.Data.Pets[0].Graph = new RandomBehaviour(random, "Pets").Create();
        room.Data.Buddies[0].Graph = new RandomBehaviour(random, "Buddies").Create();
        if (random.Next(2) == 0)
            room.WithPet();
        if (random.Next(2) == 0)
            room.WithBuddy();
    }
}
