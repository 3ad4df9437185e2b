using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Loots;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;
using Kalvo.Engine.Outputs;
using Kalvo.Engine.Utils;
using Xunit.Abstractions;

namespace Battle.Tests.Battles;

/// <summary>
/// Plays the same fights with and without each thing that a hero can have, and shows what it changes. Something that changes
/// nothing does not work.
/// </summary>
public class PerkReport(ITestOutputHelper output)
{
    const int Seeds = 12;

    static readonly string[] Companions = ["Wingman", "SpiritAttackBoost", "SpiritAttackSpeedBoost", "SpiritFrontArrow", "SpiritCriticalBoost", "SpiritMultiShot", "SpiritDiagonalFront"];

    [Fact]
    public void EverythingThatAHeroCanHaveChangesItsFights()
    {
        List<(string Name, bool IsAccompanied, Action<Room> Change)> rows =
        [
            .. PlayerPassiveAbilityHelper.Names.Zip(PlayerPassiveAbilityHelper.Values).Skip(1)
                .Select(perk => (perk.First, Companions.Contains(perk.First), (Action<Room>)(room => AddPerk(room, perk.Second)))),
            .. Enum.GetValues<ArmorAbilities>().Where(trait => trait != ArmorAbilities.None)
                .Select(trait => (trait.ToString(), false, (Action<Room>)(room => AddArmor(room, trait)))),
            .. FindStats<WeaponLevelDescription>(room => room.Data.Weapons[0].Levels[0]),
            .. FindStats<ArmorLevelDescription>(room => room.Data.Armors[0].Levels[0]),
            .. FindStats<TotemLevelDescription>(room => room.Data.Totems[0].Levels[0]),
            ("Pet", false, AddPet),
            ("Buddy", false, AddBuddy),
        ];
        var alone = Enumerable.Range(0, Seeds).AsParallel().AsOrdered().Select(seed => Fight(seed, _ => { }, isAccompanied: false)).ToArray();
        var accompanied = Enumerable.Range(0, Seeds).AsParallel().AsOrdered().Select(seed => Fight(seed, _ => { }, isAccompanied: true)).ToArray();

        output.WriteLine($"{"",-38}{"dealt",9}{"taken",9}{"healed",9}{"coins",9}{"exp.",9}{"ticks",9}");
        Write("The fights without anything", alone[0]);
        Write("The fights with a pet and a buddy", accompanied[0]);
        var changes = rows.AsParallel().AsOrdered().Select(row => FindChange(row.Change, row.IsAccompanied, row.IsAccompanied ? accompanied : alone)).ToArray();
        for (var i = 0; i < rows.Count; i++) Write(rows[i].Name, changes[i]);
        Assert.Empty(rows.Zip(changes).Where(row => row.Second == default).Select(row => row.First.Name));

        void Write(string name, Score score) =>
            output.WriteLine($"{name,-38}{score.Dealt,9}{score.Taken,9}{score.Healed,9}{score.Coins,9}{score.Experience,9}{score.Ticks,9}");
    }

    /// <summary>Some things need luck to show: then another seed gets its chance.</summary>
    static Score FindChange(Action<Room> change, bool isAccompanied, Score[] without)
    {
        for (var seed = 0; seed < Seeds; seed++)
        {
            var difference = Fight(seed, change, isAccompanied) - without[seed];
            if (difference != default) return difference;
        }

        return default;
    }

    /// <summary>Three fights: a sturdy hero that just stands there, a careful one, and a weak one that stands there and dies.</summary>
    static Score Fight(int seed, Action<Room> change, bool isAccompanied) =>
        Fight(seed, change, isAccompanied, health: 1000, room => room.Run(900))
        + Fight(seed, change, isAccompanied, health: 100, room => new SimulatedHero(room).Play(2000))
        + Fight(seed, change, isAccompanied, health: 40, room => room.Run(600));

    static Score Fight(int seed, Action<Room> change, bool isAccompanied, int health, Action<Room> play)
    {
        var room = Prepare(seed);
        (room.Player.Health, room.Player.TotalHealth) = (health / 2, health);
        if (isAccompanied)
        {
            AddPet(room);
            AddBuddy(room);
        }

        change(room);
        var score = default(Score);
        room.OnOutput += report => score.Add(report, room.Hero);
        HideDummies(room);
        play(room);
        score.Ticks = room.Engine.Tick;
        return score;
    }

    static Room Prepare(int seed)
    {
        var room = new Room { Seed = seed }
            .Put(BattleData.Wall, (2, 6), (8, 6), (3, 10), (4, 10), (5, 10), (6, 10), (7, 10)).Put(BattleData.Water, (1, 9), (9, 9))
            .Place(BattleData.Dummy, 4f, 0.7f).Place(BattleData.Dummy, 5.5f, 0.7f).Place(BattleData.Dummy, 7f, 0.7f)
            .Place(BattleData.Hound, 4.5f, 7.5f).Place(BattleData.Mage, 6.5f, 7.5f).Place(BattleData.Mage, 3.5f, 12.5f)
            .Wave(30, true, (BattleData.Hound, 2.5f, 8.5f), (BattleData.Hound, 8.5f, 8.5f), (BattleData.Mage, 5.5f, 12.5f))
            .Wave(300, true, (BattleData.Hound, 2.5f, 8.5f), (BattleData.Mage, 8.5f, 8.5f), (BattleData.Mage, 5.5f, 12.5f));

        // Slow arrows miss now and then and meet walls, and a fire outlasts the pause between two shots.
        room.Data.Bullets.First(bullet => bullet.Id == BattleData.Arrow).MoveDistancePerSecond = 7f;
        (room.Data.Constants.PlayerAttackRadius, room.Data.Constants.FireTicks, room.Data.Constants.PoisonTicks) = (14f, 40, 50);
        (room.Data.Constants.KillWhenHpLessPercentPercent, room.Data.Weapons[0].Levels[0].IncreaseAttackSpeedAtStartForTimePercent) = (1f, 0.7f);
        room.Data.Enemies.First(enemy => enemy.Id == BattleData.Mage).Kind = EnemyKind.Range | EnemyKind.Fly;
        foreach (var enemy in room.Data.Enemies)
        {
            enemy.Levels[0].Health *= 2;
            enemy.Levels[0].Loots = [new LootDescription { Type = LootType.Heart, Count = 1 }];
            enemy.Levels[0].Coins = 20;
        }

        return room;
    }

    /// <summary>Nobody aims at them: behind the hero's back, they are hit by chance only.</summary>
    static void HideDummies(Room room)
    {
        foreach (var enemy in room.State.Enemies)
        {
            if (room.State.Enemies.Enemies[enemy].Id != BattleData.Dummy) continue;

            room.State.Enemies.IgnoreTargets[enemy] = default;
            room.State.Enemies.IgnoreToExit[enemy] = default;
        }
    }

    static void AddPerk(Room room, PlayerPassiveAbility perk)
    {
        room.With(perk);

        // More health is the client's to give.
        if (perk == PlayerPassiveAbility.HpBoost) room.Player.TotalHealth = room.Player.Health += 20;
    }

    static void AddArmor(Room room, ArmorAbilities trait)
    {
        room.Player.Armors = [new Armor { Id = BattleData.Armor }];
        room.Data.Armors[0].Levels[0].Abilities = trait;
    }

    /// <summary>
    /// Every value of an item that is a number. More health is the client's to give, and the speed of attacks is the weapon's
    /// and the perks' alone.
    /// </summary>
    static IEnumerable<(string, bool, Action<Room>)> FindStats<T>(Func<Room, T> find) =>
        from field in typeof(T).GetFields()
        where field.IsDefined(typeof(StatsFieldAttribute), inherit: false) && !field.FieldType.IsEnum && !field.Name.StartsWith("IncreaseMaxHp") && field.Name != "IncreaseAttackSpeedPercent"
        select (typeof(T).Name.Replace("LevelDescription", " ") + field.Name, false, (Action<Room>)(room =>
        {
            room.Player.Armors = [new Armor { Id = BattleData.Armor }];
            room.Player.Totems = [new Totem { Id = BattleData.Totem }];
            room.Data.Weapons[0].ReturnBullet = field.Name == "DamageWhenBulletBackPercent";
            field.SetValue(find(room), field.FieldType == typeof(int) ? (object)30 : field.Name.EndsWith("Ticks") ? 100f : 0.5f);
        }));

    static void AddPet(Room room) => room.Player.Pets = [new Pet { Id = BattleData.Pet }];

    static void AddBuddy(Room room) => room.Player.Buddies =
        [new Buddy { Id = BattleData.Buddy, Weapon = room.Player.Weapon, Armor = new Armor { Id = -1 }, Totem1 = new Totem { Id = -1 }, Totem2 = new Totem { Id = -1 } }];

    record struct Score(int Dealt, int Taken, int Healed, int Coins, int Experience, int Ticks)
    {
        public static Score operator +(Score a, Score b) =>
            new(a.Dealt + b.Dealt, a.Taken + b.Taken, a.Healed + b.Healed, a.Coins + b.Coins, a.Experience + b.Experience, a.Ticks + b.Ticks);

        public static Score operator -(Score a, Score b) =>
            new(a.Dealt - b.Dealt, a.Taken - b.Taken, a.Healed - b.Healed, a.Coins - b.Coins, a.Experience - b.Experience, a.Ticks - b.Ticks);

        public void Add(Output report, UniqueId hero)
        {
            switch (report)
            {
                case DamageOutput hit when hit.Target == hero: Taken += hit.HealthReduced; break;
                case DamageOutput hit: Dealt += hit.Damage; break;
                case IncreaseHealthByHeartsOutput heal: Healed += heal.RealIncreaseHealth; break;
                case BloodThirstHealthOutput heal: Healed += heal.IncreaseHealth; break;
                case PlayerCoinsOutput total: Coins = total.Coins; break;
                case PlayerExperienceOutput total: Experience = total.Experience; break;
            }
        }
    }
}
