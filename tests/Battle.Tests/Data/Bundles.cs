/*
 * Gives tests a valid starting point, since DescriptionsProvider refuses data in which a list such
 * as Totems is null. Each call builds a new object, so a test may change its own.
 */
using Kalvo.Engine.Descriptions;

namespace Battle.Tests.Data;

static class Bundles
{
    /// <summary>Descriptions with every list, all of them empty.</summary>
    public static KalvoDescriptions Empty() => new()
    {
        Obstacles = [],
        Enemies = [],
        Bullets = [],
        PointAttacks = [],
        TrajectoryLines = [],
        Weapons = [],
        WeaponAttacks = [],
        Armors = [],
        Totems = [],
        Pets = [],
        PetDPS = [],
        Buddies = [],
        Abilities = [],
        Talents = [],
        Constants = new(),
        Roulettes = new() { Roulettes = [] },
    };
}
