/*
 * Lays out four groups of models under each other on a Showcase. PutRows returns the y below its
 * last row, which the next group takes as its top, so the groups must be put in this order.
 */
namespace Visual.Scenes;

/// <summary>What is worn, held, shot and picked up, larger than in a battle.</summary>
sealed class Belongings : VisualScene
{
    static readonly string[] heroes = ["hero-light", "hero-magic", "hero-heavy", "hero-flee", "companion"];
    static readonly string[] weapons = ["bow", "boomerang", "knife", "axe", "sword", "staff", "arrow", "holy", "death-bomb"];

    static readonly string[] shots =
    [
        "seed", "bone", "bolt", "ember", "quill", "hammer", "bubble", "beam", "stone", "spell", "burst", "pet-fire", "pet-water", "pet-energy", "pet-earth",
        "whirlblade-rail", "whirlblade-end", "thorn",
    ];

    static readonly string[] loot =
    [
        "loot-heart", "loot-coin", "loot-crystal", "loot-experience", "loot-item", "loot-scroll", "key-common", "key-uncommon", "key-rare", "key-epic",
        "key-legendary", "key-mythic",
    ];

    public override void Build()
    {
        var showcase = new Showcase("#6D6A92");
        var top = showcase.PutRows(heroes, 5, 0, 165, (model, x, y) => showcase.Put(model, x, y, 168, 1.6f, "Idle"));
        // Height 1 lifts a piece one cell off the ground along the line of sight, so it keeps its
        // pixel and its lower half does not sink in.
        top = showcase.PutRows(weapons, 6, top, 118, (model, x, y) => showcase.Put(model, x, y - 36, 35, 1.4f, height: 1));
        top = showcase.PutRows(shots, 6, top, 104, (model, x, y) => showcase.Put(model, x, y - 14, 35, model == "beam" ? 0.8f : 1.4f, height: 1));
        // The groups above take 165, 2 x 118 and 3 x 104 pixels, so this one starts at 713 and
        // ends at 937 of 960.
        showcase.PutRows(loot, 6, top, 112, (model, x, y) => showcase.Put(model, x, y, 165, 2));
    }
}
