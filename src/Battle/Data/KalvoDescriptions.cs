using Kalvo.Engine.Descriptions.Abilities;
using Kalvo.Engine.Descriptions.Armors;
using Kalvo.Engine.Descriptions.Buddies;
using Kalvo.Engine.Descriptions.Bullets;
using Kalvo.Engine.Descriptions.Enemies;
using Kalvo.Engine.Descriptions.Obstacles;
using Kalvo.Engine.Descriptions.Pets;
using Kalvo.Engine.Descriptions.PointAttacks;
using Kalvo.Engine.Descriptions.Roulette;
using Kalvo.Engine.Descriptions.Talents;
using Kalvo.Engine.Descriptions.Totems;
using Kalvo.Engine.Descriptions.TrajectoryLines;
using Kalvo.Engine.Descriptions.Weapons;

namespace Kalvo.Engine.Descriptions;

/// <summary>
/// The static data of every battle, read once from the game-data bundle and never changed afterwards.
/// In all records of this folder the names and the order of the fields are the stored form. Durations count ticks unless they are
/// named in seconds, distances count cells, and a name that ends in Percent holds a fraction: 0.1 is ten per cent.
/// </summary>
[Serializable]
public sealed class KalvoDescriptions : IDescription
{
    public ObstacleDescription[] Obstacles = null!;
    public EnemyDescription[] Enemies = null!;
    public BulletDescription[] Bullets = null!;
    public PointAttackDescription[] PointAttacks = null!;
    public TrajectoryLineDescription[] TrajectoryLines = null!;
    public WeaponDescription[] Weapons = null!;
    public WeaponAttackDescription[] WeaponAttacks = null!;
    public ArmorDescription[] Armors = null!;
    public TotemDescription[] Totems = null!;
    public PetDescription[] Pets = null!;
    public PetDPSDescription[] PetDPS = null!;
    public BuddyDescription[] Buddies = null!;
    public ChapterAbilityDescription[] Abilities = null!;
    public TalentDescription[] Talents = null!;
    public ConstantDescription Constants = null!;
    public RouletteDescriptions Roulettes = null!;
}
