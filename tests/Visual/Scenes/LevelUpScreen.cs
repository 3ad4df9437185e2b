/*
 * Draws the level-up choice as a still picture: a painted backdrop, the new level, a banner, three
 * reels and a button for a new offer. Build places the large parts at fixed positions and calls
 * AddReel once for each offer. A reel shows the offered ability in the middle and its two
 * neighbours half cut off, as if it had just stopped. Parts added later lie over earlier ones, so
 * the order of the calls is part of the picture.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>The choice of an ability after a level-up, when the reels have come to rest.</summary>
sealed class LevelUpScreen : InterfaceScene
{
    const float ReelWidth = 326;
    /// <summary>
    /// Distance between icon centres on a reel. The middle icon of 146 and a neighbour of 120 need
    /// 133, so 43 stay free between them.
    /// </summary>
    const float IconStep = 176;

    /// <summary>An offered ability and its neighbours on the reel.</summary>
    readonly record struct Offer(string Name, string Text, string Frame, string Above, string Icon, string Below);

    /// <summary>
    /// One entry for each reel, from left to right. The third is in Cyrillic, so the fonts need
    /// those letters as well.
    /// </summary>
    static readonly Offer[] offers =
    [
        new("Multi-shot", "Fires <color=#FFD75E>one more</color> arrow with every shot", "round", "shield", "multi-shot", "bomb"),
        new("Frost arrows", "Arrows slow enemies for <color=#FFD75E>2 seconds</color>", "hexagon", "poison", "freeze", "vampire"),
        new("Рикошет", "Стрела отскакивает в <color=#FFD75E>соседнего</color> врага", "round", "attack", "ricochet", "extra-life"),
    ];

    protected override void Build(UiRect screen)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage { Paint = PaintRays });
        screen.AddIcon("currency/experience", 540, 320, 270);
        screen.AddText("8", Theme.Giant with { Size = 120 }).Place(440, 266, 200, 130);
        screen.AddBanner("gold", "New level!");
        // Places the banner just added, as the last child. Anything added between these two lines
        // would be moved in its stead.
        screen.Children[^1].Place(160, 432, 760, 132);
        screen.AddText("Choose an ability", Theme.Heading).Place(140, 600, 800, 70);
        // Reels start at 34, 377 and 720 and are 326 wide, which leaves 17 between them and 34 at
        // both edges of a screen 1080 wide. A fourth offer would not fit.
        for (var i = 0; i < offers.Length; i++)
            AddReel(screen.AddPart($"Reel {i}").Place(34 + i * 343, 700, ReelWidth, 730), offers[i]);
        screen.AddButton("violet", "New offer", icon: "glyph/video").Place(270, 1500, 540, 140);
    }

    static void AddReel(UiRect reel, Offer offer)
    {
        reel.AddPanel("panel/card").Fill();
        var well = reel.AddPicture("panel/well").Place(24, 24, ReelWidth - 48, 430).Rect;
        // Read after Place, because the size comes from there: 278 by 430, so the middle is 139,
        // 215.
        var (middle, centre) = (well.Size.X / 2, well.Size.Y / 2);
        var window = well.AddPart("Icons").Fill();
        // The neighbours lie at heights 39 and 391 and reach past the well, so the mask cuts them.
        // Rim, frame and chosen icon go into the well itself and stay whole.
        window.Object.Add(new Mask { Padding = new Margins(10) });
        window.AddIcon($"ability/{offer.Above}", middle, centre - IconStep, 120).Colour = Colour.White.Fade(0.55f);
        window.AddIcon($"ability/{offer.Below}", middle, centre + IconStep, 120).Colour = Colour.White.Fade(0.55f);
        window.AddPicture("reel/shade").Fill();
        well.AddPicture("reel/rim").Fill();
        well.AddIcon($"frame/{offer.Frame}", middle, centre, 240);
        well.AddIcon($"ability/{offer.Icon}", middle, centre, 146);
        reel.AddText(offer.Name, Theme.Heading).Place(20, 466, ReelWidth - 40, 66);
        reel.AddText(offer.Text, Theme.Note, wraps: true).Place(26, 536, ReelWidth - 52, 170);
    }

    /// <summary>
    /// Paints from back to front: the battle arena, a dark and nearly opaque cover, then rays and
    /// glow around one centre. The cover must come before the light or it would dim that too.
    /// </summary>
    static void PaintRays(Backdrop backdrop)
    {
        BattleScreen.PaintArena(backdrop);
        backdrop.Cover("#1D1450E0");
        backdrop.Rays(540, 420, 1000, 16, "#B67DFF70");
        backdrop.Glow(540, 420, 560, "#C896FFA0");
    }
}
