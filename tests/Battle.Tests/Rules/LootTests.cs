using Battle.Tests.Battles;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Descriptions.Loots;
using Kalvo.Engine.Game.Components;
using Kalvo.Engine.Outputs;

namespace Battle.Tests.Rules;

public class LootTests
{
    [Fact]
    public void CoinsAreShownCutAndPaidRoundedAllTogether()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 7f).Place(BattleData.Dummy, 7f, 9f);
        room.Modifiers.CoinsPercent = 1.5f;
        var shown = new List<int>();
        room.OnOutput += output =>
        {
            if (output is SpawnLootOutput { LootType: LootType.Coins } loot) shown.Add(loot.Count);
        };
        KillAll(room);
        Assert.Equal([7, 7, 7], shown);
        Assert.Equal(0, room.State.Players.Coins[room.Hero].Coins);
        Assert.True(room.RunUntil(r => r.State.StateData.IsReadyToOpenDoor, 100));
        room.Run(1);
        Assert.Equal(22, room.State.Players.Coins[room.Hero].Coins); // 22.5 goes to the even neighbour
        Assert.Equal(0, room.State.Loots.Count);
    }

    [Fact]
    public void ABattleGivesNoMoreThanItMay()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 7f).Place(BattleData.Dummy, 7f, 9f);
        room.Data.Enemies[0].Levels[0].Loots = [new LootDescription { Type = LootType.Weapon, Id = BattleData.Bow, Count = 1 }];
        room.LootLimit = new LootLimit { Gold = 8, Weapons = 2 };
        KillAll(room);
        room.RunUntil(r => r.State.StateData.IsReadyToOpenDoor, 100);
        room.Run(1);
        Assert.Equal(8, room.State.Players.Coins[room.Hero].Coins);
        Assert.Equal(0, room.State.Players.Experiences[room.Hero].Experience);
        Assert.Equal([BattleData.Bow, BattleData.Bow], room.State.StateData.WeaponIds);
    }

    [Fact]
    public void HeartsAndExperienceFlyToTheHero()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f).Place(BattleData.Dummy, 7f, 12f);
        room.Data.Enemies[0].Levels[0].Loots = [new LootDescription { Type = LootType.Heart, Count = 1 }];
        room.Player.Health = 20;
        DamageTests.Quiet(room);
        room.State.Enemies.Dies[room.State.Enemies.First()] = new DieComponent();
        room.Run(29);
        Assert.Equal(20, room.Health);
        Assert.Equal(0, room.State.Players.Experiences[room.Hero].Experience);
        room.Run(2);
        Assert.Equal(60, room.Health); // 30, and a tenth of 100
        Assert.Equal(10, room.State.Players.Experiences[room.Hero].Experience);
    }

    [Fact]
    public void APlacedEnemyCarriesWhatItsLevelGaveIt()
    {
        var room = new Room().Place(BattleData.Dummy, 4f, 7f);
        room.Configure();
        room.Level.Enemies![0].Extra =
            new LevelEnemyExtraDescription { Loots = [new LevelEnemyLootDescription { Type = LootType.EpicKey, Id = 3, Count = 2 }] };
        SpawnLootOutput? key = null;
        room.OnOutput += output =>
        {
            if (output is SpawnLootOutput { LootType: LootType.EpicKey } loot) key = new SpawnLootOutput { LootId = loot.LootId, Count = loot.Count };
        };
        KillAll(room);
        Assert.True(key is { LootId: 3, Count: 2 });
    }

    static void KillAll(Room room)
    {
        foreach (var enemy in room.State.Enemies) room.State.Enemies.Dies[enemy] = new DieComponent();
        room.Run(1);
    }
}
