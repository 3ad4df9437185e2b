/*
 * Holds the model names that other scenes walk through, grouped by kind. Order and number matter
 * to them: Portraits skips the first of Heroes and centres its rows for five Characters and four
 * Bosses.
 */
namespace Visual.Scenes;

/// <summary>The figures that move, in the order in which a player meets them.</summary>
static class Roster
{
    /// <summary>
    /// The archer must stay first and a puffowl second, since All takes just these two and leaves
    /// out the other puffowls as mere recolourings.
    /// </summary>
    public static readonly string[] Heroes = ["archer", "puffowl-fire", "puffowl-water", "puffowl-energy", "puffowl-earth"];

    public static readonly string[] Monsters =
    [
        "plumdrop", "plumling", "plumdame", "leapling", "duskwing", "spitbloom", "rattleshot", "mossfist",
        "reedsnap", "shellback", "bogbelly", "hexcap", "wispcaller", "wisp", "wakelight", "quillfin",
        "cinderling", "spark", "ashhound", "bolthead", "glassgaze", "ironwarden", "forgemole",
    ];

    public static readonly string[] Hazards = ["whirlblade", "thornmat", "sprungspear", "stonemouth"];
    public static readonly string[] Characters = ["dawnkeeper", "peddler", "duskbroker", "wheelwright", "guide"];
    public static readonly string[] Bosses = ["kingdrop", "cinderclaw", "mirematron", "kilnheart"];

    /// <summary>Each once, whatever its colours.</summary>
    public static IEnumerable<string> All => [.. Heroes[..2], .. Monsters, .. Hazards, .. Characters, .. Bosses];
}
