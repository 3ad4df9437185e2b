/*
 * Draws the lobby's play page: a painted campaign map, the hero on the current mission, tiles at
 * the sides, the play button and the two lobby bars. One road path is the source for both the
 * drawn road and the mission stops, which FindStops measures along it once. PaintMap and the hero
 * then read the same stops, so they stay together when the road changes. AddBars fills the bars
 * with fixed example values and stands apart as a public method, so other screens can show them
 * with another page chosen.
 */
using Platform;
using SkiaSharp;

namespace Visual.Scenes;

/// <summary>The play page: the campaign map with the way into the next battle.</summary>
sealed class LobbyScreen : InterfaceScene
{
    const int MissionCount = 8;
    /// <summary>
    /// Counted from 0, so this is the fifth mission. The caption "Mission 5 of 8" is plain text and
    /// must be changed along with these two constants.
    /// </summary>
    const int Mission = 4;

    static readonly SKPath road = SKPath.ParseSvgPathData(
        "M196 1000 C290 1120 470 1120 506 1010 C530 920 330 900 400 810 C470 740 620 880 800 800");
    /// <summary>
    /// Must stay below the road: static fields are set in the order they are written, and FindStops
    /// reads the road.
    /// </summary>
    static readonly SKPoint[] stops = FindStops();

    protected override void Build(UiRect screen)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage { Paint = PaintMap });
        screen.AddIcon("mark/lock", 430, 530, 110);
        // The picture is 160 wide and 208 high, so these offsets centre it on the stop and put its
        // lower edge 12 below.
        var hero = screen.AddPicture("hero/archer").Place(stops[Mission].X - 80, stops[Mission].Y - 196, 160, 208);
        // The jump ends where it began, so the hero can repeat it on the spot without drifting
        // off.
        Motions.Jump(hero.Rect, hero.Rect.Position, 12, 1, 1.05f).Loops(-1);

        screen.AddBanner("violet", "Whispering Woods").Style = Theme.Heading;
        // Moves the banner through the last child, since the value returned above is its label. It
        // has to follow the banner at once.
        screen.Children[^1].Place(230, 172, 620, 104);
        screen.AddText("Chapter 3  ·  Mission 5 of 8", Theme.Label).Place(230, 280, 620, 44);

        (string Icon, string Label, float X, float Y, string Badge)[] tiles =
        [
            ("menu/quests", "Quests", 36, 250, "3"), ("menu/gift", "Gifts", 36, 430, "!"), ("menu/clan", "Clan", 36, 610, ""),
            ("menu/settings", "Settings", 920, 250, ""), ("menu/mail", "Mail", 920, 430, "12"),
        ];
        foreach (var (icon, label, x, y, badge) in tiles)
        {
            var tile = screen.AddTile(icon, label).Place(x, y, 124, 140);
            // An empty text means no badge. The badge hangs on the tile's first child, whose
            // coordinates its position uses.
            if (badge != "")
                ((UiRect)tile.Transform.Children[0]).AddBadge("red", badge, 112, 10);
        }

        var play = screen.AddButton("gold", "").Place(270, 1440, 540, 210);
        Motions.Scale(play.Transform, 1.012f, 0.8f).Ease(Ease.InOutSine).Loops(-1, backAndForth: true);
        // The button has no caption of its own. Its text, energy icon and price are laid out by
        // hand on its first child, so they grow and shrink with it.
        var face = (UiRect)play.Transform.Children[0];
        face.AddText("Play", Theme.Giant).Place(0, 12, 540, 106);
        face.AddIcon("currency/energy", 240, 148, 66);
        face.AddText("5", Theme.Heading, Alignment.Left).Place(278, 118, 60, 60);
        screen.AddButton("blue", "", icon: "menu/clan").Place(840, 1476, 170, 174);
        // Comes last so that the bars lie over the map and the tiles. Page 2 is Play.
        AddBars(screen, 2);
    }

    /// <summary>
    /// Adds both bars with example values and chooses a page of the dock, counted from 0 to 4.
    /// Another number is out of range.
    /// </summary>
    public static void AddBars(UiRect screen, int page)
    {
        var bar = ResourceBar.Add(screen);
        (bar.Level.Text, bar.Gold.Text, bar.Crystals.Text, bar.Energy.Text, bar.NextEnergy.Text) = ("23", "128.4K", "1 250", "15/20", "+1 in 04:32");
        bar.Experience.Fill = 0.68f;
        // Switching the toggle on runs the callback set in Dock.AddPage, which gives the page its
        // chosen look.
        Dock.Add(screen).Buttons[page].On = true;
    }

    /// <summary>
    /// Paints from back to front: sky, far clouds and islands, the road, the scenery, the mission
    /// nodes, and last the near clouds over the lower part. Moving a step changes what covers what.
    /// </summary>
    static void PaintMap(Backdrop backdrop)
    {
        backdrop.Fill("#2B3FA6", "#4A7DE2", "#79C1F8", "#C4ECFF", "#EAF8FF");
        backdrop.Glow(540, 620, 620, "#FFFFFF60");
        backdrop.Place(
            new("map/cloud", 120, 800, 380), new("map/cloud", 980, 760, 340), new("map/cloud", 880, 420, 260),
            new("map/island", 430, 680, 400, true), new("map/pine", 310, 482, 70, true), new("map/pine", 360, 470, 80, true),
            new("map/tower", 450, 470, 80, true), new("map/tree", 550, 480, 84, true),
            new("map/island", 540, 1440, 1000));

        // Three strokes of the same path, each narrower than the last, leave two borders 5 wide on
        // either side of the light middle.
        backdrop.Line(road, "#7A5230", 46);
        backdrop.Line(road, "#D9A862", 36);
        backdrop.Line(road, "#F8DDA0", 26);
        backdrop.Place(
            new("map/pond", 690, 1010, 230), new("map/flowers", 330, 985, 80), new("map/flowers", 840, 930, 80),
            new("map/flowers", 600, 870, 70), new("map/tuft", 270, 900, 46), new("map/tuft", 880, 1010, 46),
            new("map/tuft", 430, 1000, 40), new("map/tuft", 560, 780, 40), new("map/pine", 300, 780, 100),
            new("map/pine", 220, 830, 120), new("map/tree", 150, 910, 140), new("map/tree", 480, 736, 90),
            new("map/bush", 104, 966, 90), new("map/tower", 830, 800, 190), new("map/rock", 950, 856, 80),
            new("map/tree", 960, 960, 130), new("map/tree", 610, 1140, 130), new("map/bush", 730, 1120, 110),
            new("map/rock", 300, 1124, 70));
        for (var i = 0; i < MissionCount; i++)
        {
            // Missions 0 to 3 are green, 4 is gold and larger, 5 to 7 are gray.
            var node = i < Mission ? "map/node/green" : i == Mission ? "map/node/gold" : "map/node/gray";
            backdrop.Place(new Prop(node, stops[i].X, stops[i].Y + 32, i == Mission ? 104 : 72));
        }
        backdrop.Place(
            new("map/cloud", 60, 1440, 460), new("map/cloud", 1030, 1430, 480), new("map/cloud", 300, 1560, 620),
            new("map/cloud", 860, 1580, 680), new("map/cloud", 100, 1700, 720), new("map/cloud", 1000, 1730, 760),
            new("map/cloud", 540, 1800, 900));
    }

    /// <summary>
    /// Spreads the stops evenly by length along the road, not by horizontal distance. The 0.2 moves
    /// them off the start: the first lies at 2.5% of the length and the last at 90%. The array is
    /// filled before the measure is disposed.
    /// </summary>
    static SKPoint[] FindStops()
    {
        using var measure = new SKPathMeasure(road);
        return [.. Enumerable.Range(0, MissionCount).Select(i => measure.GetPosition(measure.Length * (i + 0.2f) / MissionCount))];
    }
}
