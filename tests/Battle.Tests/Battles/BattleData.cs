/*
 * Builds the descriptions that a test battle runs on: obstacles, bullets, monsters, traps and one
 * each of weapon, armor, totem, pet and buddy. Create fills the tables with the help of Bullet,
 * Enemy and Trap, and takes what monsters and companions do from Behaviours. Entries refer to each
 * other by id, so the constants are used both where an entry is made and where another one names
 * it. Tests may change the result freely, as each call makes new objects.
 */
using Kalvo.Engine.Descriptions;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Graphs;
using Kalvo.Engine.Descriptions.Obstacles;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.Weapons;

namespace Battle.Tests.Battles;

/// <summary>A small set of battle data, made anew for each test, which may change it before the battle starts.</summary>
static class BattleData
{
    /// <summary>
    /// An id need only be unique within its own table: Water, HolyBullet, Bow and Dummy are all 1
    /// and don't meet.
    /// </summary>
    public const int Water = 1, Wall = 2;
    /// <summary>
    /// The graphs in Behaviours write EnemyBullet and Arrow into their text, so a new number here
    /// reaches them too.
    /// </summary>
    public const int HolyBullet = 1, Arrow = 2, DeathBomb = 3, EnemyBullet = 4, Splash = 5, Line = 6, Wave = 7;
    public const int Bow = 1, Armor = 1, Totem = 1, Pet = 1, Buddy = 1;

    /// <summary>Stands there and does nothing.</summary>
    public const int Dummy = 1;

    public const int Hound = 2, Mage = 3, Saw = 4, Spears = 5, ShootingWall = 6;
    /// <summary>
    /// These three aren't in the tables of Create; a test that wants them has to add what
    /// Characters returns.
    /// </summary>
    public const int Demon = 30, Angel = 31, Roulette = 32;

    public static KalvoDescriptions Create() => new()
    {
        Constants = new ConstantDescription
        {
            PlayerMoveDistancePerTick = 4f,
            PlayerMajorAttackBoostPercent = 0.3f,
            PlayerMinorAttackBoostPercent = 0.15f,
            SpeedOfTheWingPercent = -0.25f,
            HolyBulletId = HolyBullet,
            DeathBombBulletId = DeathBomb,
        },
        Obstacles = [new ObstacleDescription { Id = Water, Type = ObstacleType.Water }, new ObstacleDescription { Id = Wall, Type = ObstacleType.Wall }],
        Bullets =
        [
            Bullet(HolyBullet, BulletType.Bullet, speed: 12f),
            Bullet(Arrow, BulletType.Target, speed: 15f),
            Bullet(DeathBomb, BulletType.Splash, speed: 0f),
            Bullet(EnemyBullet, BulletType.Bullet, speed: 5f),
            Bullet(Splash, BulletType.Splash, speed: 6f),
            Bullet(Line, BulletType.Line, speed: 0f),
            Bullet(Wave, BulletType.Sinusoid, speed: 5f),
        ],
        Enemies =
        [
            Enemy(Dummy, EnemyType.Flower, health: 100),
            Enemy(Hound, EnemyType.Hound, health: 120, meleeDamage: 15, graph: Behaviours.Chase()),
            Enemy(Mage, EnemyType.Mage, health: 80, rangedDamage: 10, graph: Behaviours.Shoot("")),
            Trap(Saw, EnemyType.Saw, Behaviours.Saw()),
            Trap(Spears, EnemyType.Spears, Behaviours.Spears()),
            Trap(ShootingWall, EnemyType.ShootingWall, Behaviours.ShootingWall()),
        ],
        Weapons =
        [
            new WeaponDescription
            {
                // The bow shoots the Arrow bullet from its only level. The first attack is due
                // after 6 ticks and later ones after 20, so tests that wait for a shot must run
                // longer than that.
                Id = Bow, Type = WeaponType.Bow, Ability = new WeaponAbility { Front = 1 }, Weight = 0.001f, DelayFirstAttackTicks = 6, DelayAttackTicks = 20,
                Levels = [new WeaponLevelDescription { BulletId = Arrow, PerkMod = 1f, IncreaseAttackSpeedAtStartForTimePercent = 1f }],
            },
        ],
        WeaponAttacks = [new WeaponAttackDescription { Levels = [new WeaponAttackLevelDescription { BaseDps = 60 }] }],
        Armors = [new ArmorDescription { Id = Armor, Type = ArmorType.Light, Levels = [new ArmorLevelDescription()] }],
        Totems = [new TotemDescription { Id = Totem, Type = TotemType.Owl, Levels = [new TotemLevelDescription()] }],
        Pets = [new PetDescription { Id = Pet, Graph = Behaviours.Pet(), Type = PetType.Fire, Size = 0.3f,
            Levels = [new PetLevelDescription { PetMod = 1f }] }],
        PetDPS = [new PetDPSDescription { Levels = [new PetDPSLevelDescription { BaseDps = 20 }] }],
        Buddies = [new BuddyDescription { Id = Buddy, Graph = Behaviours.Buddy(), Size = 0.4f }],
        PointAttacks = [],
        TrajectoryLines = [],
        Talents = [],
        Abilities = [],
    };

    /// <summary>
    /// The types differ only in speed here. One with speed 0, such as DeathBomb or Line, has no
    /// movement of its own from this table.
    /// </summary>
    public static BulletDescription Bullet(int id, BulletType type, float speed) =>
        new() { Id = id, Type = type, MoveDistancePerSecond = speed, Radius = 0.1f, DamageRadius = 1f, Weight = 0.001f };

    /// <summary>
    /// Without a graph and with both damages at zero a monster is a mere target, as Dummy is. There
    /// is one level, so tests change health through Levels[0].
    /// </summary>
    public static EnemyDescription Enemy(int id, EnemyType type, int health, int meleeDamage = 0, int rangedDamage = 0, GraphDescription? graph = null) => new()
    {
        Graph = graph,
        Id = id, Type = type, Size = 0.4f, ColliderSize = 0.45f, Weight = 1f, Kind = EnemyKind.Melee | EnemyKind.Ground,
        Levels = [new EnemyLevelDescription { Health = health, MeleeDamage = meleeDamage, RangedDamage = rangedDamage, Coins = 5, Experience = 10 }],
    };

    /// <summary>The characters, each of whom the hero meets in another way.</summary>
    public static EnemyDescription[] Characters()
    {
        // The demon gets an NpcDescription with its default values, the angel none at all, and the
        // roulette one that allows meeting it at any time, so the three cover the null, the
        // default and the filled case.
        return
        [
            Character(Demon, EnemyType.Demon, new NpcDescription()),
            Character(Angel, EnemyType.Angel, null),
            Character(Roulette, EnemyType.Roulette, new NpcDescription { NpcInteractionType = NpcInteractionType.AnyTime, VerticalCollision = true }),
        ];

        static EnemyDescription Character(int id, EnemyType type, NpcDescription? npc)
        {
            // Starts as an ordinary monster, so health must be given, though a character is
            // neither aimed at nor hurts by touch.
            var character = Enemy(id, type, health: 1);
            character.NpcType = NpcType.Npc;
            character.Npc = npc;
            character.IgnoreToTarget = true;
            character.IgnoreContactDamage = true;
            return character;
        }
    }

    /// <summary>Part of the room: nobody aims at it, and it keeps no door shut.</summary>
    public static EnemyDescription Trap(int id, EnemyType type, GraphDescription graph)
    {
        // Both damages are set because the traps share this method, whether they strike nearby or
        // shoot.
        var trap = Enemy(id, type, health: 1, meleeDamage: 10, rangedDamage: 10, graph);
        trap.IgnoreToTarget = trap.IgnoreContactDamage = true;
        // The shooting wall alone is square and has size 0.5; the other traps stay round and keep
        // the 0.4 that Enemy gave them.
        trap.ColliderType = type == EnemyType.ShootingWall ? ColliderType.Square : ColliderType.Circle;
        if (type == EnemyType.ShootingWall)
            trap.Size = 0.5f;
        return trap;
    }
}
