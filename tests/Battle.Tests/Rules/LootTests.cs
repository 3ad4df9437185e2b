/*
 * Checks what dead enemies drop, when it reaches the hero and how the battle's limits cut it.
 * Deaths are not fought out: a test puts a DieComponent on enemies and runs a tick, in which the
 * drops are made. Coins are credited later, once the door is ready to open, so the tests look at
 * the outputs first and at the hero's totals afterwards. The last test replays the room's random
 * numbers with a second generator of the same seed.
 */
using Battle.Tests.Battles;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Descriptions.Loots;
using Kalvo.Engine.Game;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Game.Helpers;
using Kalvo.Engine.Game.Objects;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

public class LootTests
{
    [Fact]
    public void Coins_are_shown_cut_and_paid_rounded_all_together()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 7f).Place(BattleData.Dummy, 7f, 9f);
        room.Modifiers.CoinsPercent = 1.5f;
        var shown = new List<int>();
        // Subscribed before the kill, because the drops are announced during that very tick.
        room.OnOutput += output =>
        {
            if (output is SpawnLootOutput { LootType: LootType.Coins } loot)
                shown.Add(loot.Count);
        };
        KillAll(room);
        // A dummy's 5 coins times 1.5 are 7.5, shown as 7. Paying the shown numbers would give 21
        // and rounding each one 24, while the sum of 22.5 gives 22.
        Assert.Equal([7, 7, 7], shown);
        Assert.Equal(0, room.State.Players.Coins[room.Hero].Coins);
        Assert.True(room.RunUntil(r => r.State.StateData.IsReadyToOpenDoor, 100));
        room.Run(1);
        Assert.Equal(22, room.State.Players.Coins[room.Hero].Coins); // 22.5 goes to the even neighbour
        Assert.Equal(0, room.State.Loots.Count);
    }

    [Fact]
    public void A_battle_gives_no_more_than_it_may()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 7f).Place(BattleData.Dummy, 7f, 9f);
        room.Data.Enemies[0].Levels[0].Loots = [new LootDescription { Type = LootType.Weapon, Id = BattleData.Bow, Count = 1 }];
        // Three dummies would bring 15 coins and three bows, so both limits bite. Xp is not set
        // here, and the hero ends with no experience.
        room.LootLimit = new LootLimit { Gold = 8, Weapons = 2 };
        KillAll(room);
        room.RunUntil(r => r.State.StateData.IsReadyToOpenDoor, 100);
        room.Run(1);
        Assert.Equal(8, room.State.Players.Coins[room.Hero].Coins);
        Assert.Equal(0, room.State.Players.Experiences[room.Hero].Experience);
        Assert.Equal([BattleData.Bow, BattleData.Bow], room.State.StateData.WeaponIds);
    }

    [Fact]
    public void Hearts_and_experience_fly_to_the_hero()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 12f);
        room.Data.Enemies[0].Levels[0].Loots = [new LootDescription { Type = LootType.Heart, Count = 1 }];
        room.Player.Health = 20;
        DamageTests.Quiet(room);
        // One dummy dies and the other lives on, so these drops do not wait for an empty room.
        room.State.Enemies.Dies[room.State.Enemies.First()] = new DieComponent();
        // Together with the two ticks further down this brackets the arrival: nothing has come
        // after 29 ticks, everything after 31.
        room.Run(29);
        Assert.Equal(20, room.Health);
        Assert.Equal(0, room.State.Players.Experiences[room.Hero].Experience);
        room.Run(2);
        Assert.Equal(60, room.Health); // 30, and a tenth of 100
        Assert.Equal(10, room.State.Players.Experiences[room.Hero].Experience);
    }

    [Fact]
    public void A_placed_enemy_carries_what_its_level_gave_it()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f);
        room.Configure();
        room.Level.Enemies![0].Extra =
            new LevelEnemyExtraDescription { Loots = [new LevelEnemyLootDescription { Type = LootType.EpicKey, Id = 3, Count = 2 }] };
        SpawnLootOutput? key = null;
        room.OnOutput += output =>
        {
            // Copies the two values, so the check does not depend on what happens to the raised
            // object later.
            if (output is SpawnLootOutput { LootType: LootType.EpicKey } loot)
                key = new SpawnLootOutput { LootId = loot.LootId, Count = loot.Count };
        };
        KillAll(room);
        Assert.True(key is { LootId: 3, Count: 2 });
    }

    /// <summary>Replays depend on this order: kind by kind, and within a kind enemy by enemy.</summary>
    [Fact]
    public void Drops_draw_their_chances_and_places_in_a_fixed_order()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 9f);
        // Even a chance that cannot fail costs a draw, which is why hearts expect one draw before
        // their place.
        room.Modifiers.DropHeartChance = 2f;
        room.Drops = [.. new[] { LootType.Weapon, LootType.Armor }.Select(type => new DropDescription { LootType = type, Chance = 1f, Count = 1 })];
        // No armour is allowed, yet its draws are still made. Skipping them would shift the place
        // of each weapon.
        room.LootLimit = new LootLimit { Gold = 100, Xp = 100, Weapons = 2 };
        Point2F[] victims = [new(4f, 7f), new(7f, 9f)];
        var random = new GameRandom(room.Seed);
        List<(LootType, Point2F)> expected = [];
        foreach (var victim in victims)
            Expect(LootType.Heart, victim, drawsBefore: 1);
        foreach (var victim in victims)
            Expect(LootType.Coins, victim, drawsBefore: 0);
        foreach (var victim in victims)
            Expect(LootType.Experience, victim, drawsBefore: 0);
        foreach (var victim in victims)
            Expect(LootType.Weapon, victim, drawsBefore: 4); // chance and item, first for an armour that may not drop

        KillAll(room);

        Assert.Equal(expected, room.State.Loots.Select(loot => (room.State.Loots.Loots[loot].Type, room.State.Loots.Positions[loot].Position)));

        void Expect(LootType type, Point2F victim, int drawsBefore)
        {
            for (var i = 0; i < drawsBefore; i++)
                random.Next();
            // Arguments are evaluated as written, so the length is drawn before the angle.
            // Swapping them would change the expected places.
            expected.Add((type, victim + MathHelpers.PolarDeg(length: random.Next(2f / 3f, 2f), angle: random.Next(360f))));
        }
    }

    static void KillAll(Room room)
    {
        // Marks the enemies and leaves their removal to the tick that follows, in which the drops
        // appear as well.
        foreach (var enemy in room.State.Enemies)
            room.State.Enemies.Dies[enemy] = new DieComponent();
        room.Run(1);
    }
}
