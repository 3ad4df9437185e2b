/*
 * Puts three moving or computed layouts on one screen: a carousel of chests, a grid of keys, and
 * coins that fly to a number pill. The first two are filled by AddCard from the same list of
 * rarities, whose names are also parts of the sprite paths.
 */
using Game.UI;
using Platform;

namespace Visual.Scenes;

/// <summary>The carousel, a grid with a centred last row, and coins on their way to a counter.</summary>
sealed class KitLayouts : InterfaceScene
{
    static readonly string[] rarities = ["common", "uncommon", "rare", "epic", "legendary", "mythic"];

    public override float PictureAt => 0.9f;

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Carousel, grid, flight");
        var carousel = screen.AddCarousel(gap: 150).Place(0, 240, 1080, 380);
        // The cards are first built under the screen and then handed to the carousel as scene
        // objects, which is why AddCard returns the object and not its rectangle.
        carousel.CreateScroll([.. rarities.Select(rarity => AddCard(screen, rarity, $"chest/{rarity}", 300))], 3);

        // Six cards in four columns leave two for the last row, which shows the centring. A count
        // that four divides would hide it.
        var grid = screen.AddPanel("panel/well").Place(36, 660, 1008, 470).Rect.AddGrid(4, 190, 190, 24, centresLastRow: true).Fill(top: 32);
        foreach (var rarity in rarities)
            AddCard(grid, rarity, $"key/{rarity}", 190);

        var counter = screen.AddNumberPill("currency/gold", "1 250", 760, 150, 260);
        var flights = screen.Object.Add<ParticlePathComponent>().AddPath(ParticleType.Coin, "currency/gold", screen, counter.Transform);
        // Twelve coins start from a part 10 units wide near the bottom and follow the path to the
        // counter.
        flights.CreateParticles(12, ParticleType.Coin, screen.AddPart().CentreAt(540, 1500, 10), needMove: true);
    }

    static SceneObject AddCard(UiRect parent, string rarity, string icon, float size)
    {
        // The icon sits in the middle at 0.7 of the card: a card of 300 gets an icon of 210
        // centred at 150, 150.
        var card = parent.AddPicture($"card/{rarity}").CentreAt(0, 0, size).Rect;
        card.AddIcon(icon, size / 2, size / 2, size * 0.7f);
        return card.Object;
    }
}
