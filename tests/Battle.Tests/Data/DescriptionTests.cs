/*
 * Checks rules that sit in the description types themselves, mostly without running a battle:
 * collision bits, level lookup, the packing of directions, the order of chapters, roulette draws,
 * sort attributes and level validation. Each test builds a few small records, or uses reflection,
 * and compares the results with fixed values.
 */
using System.Reflection;
using Kalvo.Engine;
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Chapters;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Levels;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Utils;

namespace Battle.Tests.Data;

public class DescriptionTests
{
    /// <summary>
    /// The category depends on both the type and the NpcType, as the first two rows show for the
    /// Bat; the mask depends on the type alone.
    /// </summary>
    [Theory]
    [InlineData(EnemyType.Bat, NpcType.Npc, CollisionMask.EnemyStatic, 135)]
    [InlineData(EnemyType.Bat, NpcType.Boss, CollisionMask.Enemy, 135)]
    [InlineData(EnemyType.Angel, NpcType.Enemy, CollisionMask.Enemy, 135)]
    [InlineData(EnemyType.Saw, NpcType.Boss, CollisionMask.EnemyStatic, 23)]
    [InlineData(EnemyType.ShootingWall, NpcType.Npc, CollisionMask.WallObstacle, 152)]
    public void An_enemys_kind_decides_what_it_collides_with(EnemyType type, NpcType npcType, CollisionMask category, int mask) =>
        Assert.Equal((category, (CollisionMask)mask), (type.ToCategoryBits(npcType), type.ToMask()));

    [Fact]
    public void Talent_levels_count_from_one()
    {
        // Level 1 is the first entry. Level 0 and level 3, on either side of the list, give a
        // value of 0 and no exception.
        var talent = new TalentDescription { Levels = [new() { Value = 5 }, new() { Value = 9 }] };
        Assert.Equal([0, 5, 9, 0], new[] { 0, 1, 2, 3 }.Select(level => talent.GetLevel(level).Value));
    }

    [Fact]
    public void A_packed_direction_keeps_its_parts_apart()
    {
        // The degree starts at bit 48, the second part at bit 32, and the third fills the low half
        // as a whole number, so 7.9 becomes 7. The negative values in the next check would
        // overwrite their neighbours if the sign bits weren't masked off.
        Assert.Equal((90L << 48) | (3L << 32) | 7, (long)new ShootDirection(90, 3, 7.9f));
        Assert.Equal(new ShootDirection(-45, -2, 7f), (ShootDirection)(long)new ShootDirection(-45, -2, 7.9f));
    }

    [Fact]
    public void The_next_chapter_is_the_entry_after_the_first_of_a_chapter()
    {
        // The list is out of order on purpose. Chapter 1 has the entries 1 and 2, so its next
        // chapter is the entry 2, of the same chapter; chapter 2 is at the end and has none.
        var missions = new[] { 3, 1, 1, 2 }.Select(
            (chapter, index) => new MissionDescription { ChapterId = chapter.ToChapterId(), MissionId = (MissionId)index }).ToArray();
        var chapters = new ChaptersDescriptions { Missions = missions, Tutorials = [] };

        Assert.Same(missions[1], chapters.First(ChapterType.Default));
        Assert.Same(missions[2], chapters.GetNextChapter(ChapterId.Chapter1, ChapterType.Default));
        Assert.Null(chapters.GetNextChapter(ChapterId.Chapter2, ChapterType.Default));
        Assert.Null(chapters.Last(ChapterType.Tutorial));
        Assert.Equal("PlayType does not supported: 7", Assert.Throws<ArgumentException>(() => missions[0].GetModifier((PlayType)7)).Message);
    }

    [Fact]
    public void A_wheel_gives_its_own_items_and_keeps_to_the_limits()
    {
        // Fifty coins are left out at a limit of 50 and possible at 51, so a count has to stay
        // below its limit.
        var coins = new RouletteItemDescription { Type = RouletteItemType.Coin, Count = 50 };
        var ability = new RouletteItemDescription { Type = RouletteItemType.Ability, Weight = 1 };
        var wheel = new RouletteDescription { Items = [coins, ability] };

        for (var i = 0; i < 100; i++)
            Assert.Same(ability, wheel.GetWinningDescription(new LootLimit { Gold = 50 }));
        Assert.Contains(coins, Enumerable.Range(0, 100).Select(_ => wheel.GetWinningDescription(new LootLimit { Gold = 51 })));

        wheel.Items = [coins];
        Assert.Same(coins, wheel.GetWinningDescription(default(LootLimit))); // nothing is allowed: the limits don't count
        coins.Weight = 0;
        Assert.Same(coins, wheel.GetWinningDescription());
        wheel.Items = [];
        Assert.Null(wheel.GetWinningDescription());
    }

    [Theory]
    [InlineData(1, "BaseDps", "IncreaseAttackDamagePercent")]
    [InlineData(2, "IncreaseMaxHp", "IncreaseMaxHpPercent")]
    [InlineData(3, "IncreaseDamageToGround", "IncreaseDamageToMelee", "IncreaseDamageToFly", "IncreaseDamageToRanged")]
    public void An_item_shows_its_damage_first_then_health_then_what_some_enemies_feel(int order, params string[] names) => Assert.All(names, name =>
    {
        // The names are plain strings looked up among the public fields of the assembly, so
        // renaming a field breaks this test and not the build. One field with both attributes is
        // enough for a name.
        var fields = typeof(KalvoDescriptions).Assembly.GetTypes().SelectMany(type => type.GetFields()).Where(field => field.Name == name);
        Assert.Contains(fields, field => field.IsDefined(typeof(StatsFieldAttribute)) && field.GetCustomAttribute<SortOrderAttribute>()?.Order == order);
    });

    [Fact]
    public void A_level_is_put_in_order_and_holds_nothing_twice()
    {
        LevelEnemyDescription Enemy(int objectId, int level) => new() { ObjectId = objectId, Level = level };
        var level = new LevelDescription { Enemies = [Enemy(5, 0), Enemy(3, 9), Enemy(3, 1)] };
        EngineLevelValidator.Validate(level);
        Assert.Equal([(3, 1), (3, 9), (5, 0)], level.Enemies.Select(enemy => (enemy.ObjectId, enemy.Level)));

        // After sorting, the first enemy is (3, 1). Level 9 makes it equal to the second, and such
        // a pair is refused.
        level.Enemies[0].Level = 9;
        Assert.Throws<ArgumentException>(() => EngineLevelValidator.Validate(level));
    }
}
