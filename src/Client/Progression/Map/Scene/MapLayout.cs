using System.Numerics;
using Kalvo.Engine.Descriptions.Chapters;
using Platform;

namespace Game.UI.Map;

/// <summary>The three strokes of a road, from its edge to its middle.</summary>
public sealed record RoadColours(string Edge, string Side, string Middle);

/// <summary>An island of the map. Places count from the upper left corner of its land, down; props are listed from the back.</summary>
/// <param name="Middle">Where the land's middle lies on the map, y up.</param>
/// <param name="Way">The road as an SVG path; the missions are spread evenly from its start to its end.</param>
public sealed record Island(ChapterId Chapter, Vector2 Middle, float Size, string Land, RoadColours Road, string Way, int Missions, Prop[] Props)
{
    public int[] Bosses { get; init; } = [];
    public (int Mission, float X, float Y)[] Dungeons { get; init; } = [];
}

/// <summary>Where everything lies on the campaign map. The way leads upwards, from island to island.</summary>
public static class MapLayout
{
    /// <summary>The part of the map that the camera may show.</summary>
    public static readonly Rect Bounds = new(-760, -1950, 1520, 5750);

    static readonly RoadColours sand = new("#7A5230", "#D9A862", "#F8DDA0");

    public static readonly Island Tutorial = new(ChapterId.Chapter1, new(-90, -1050), 700, "map/land/wood", sand, "M230 320 C300 370 400 340 440 260", 2,
    [
        new("map/pine", 250, 110, 110), new("map/tree", 160, 170, 130), new("map/hut", 470, 180, 190), new("map/lantern", 345, 170, 50),
        new("map/pine", 610, 240, 110), new("map/target", 90, 270, 72), new("map/flowers", 260, 230, 80), new("map/tuft", 520, 380, 44),
        new("map/bush", 590, 330, 84), new("map/flowers", 350, 425, 70),
    ]);

    public static readonly Island[] Chapters =
    [
        new(ChapterId.Chapter1, new(0, 0), 1040, "map/land/wood", sand,
            "M270 545 C380 625 620 625 745 545 C860 460 750 385 570 405 C420 425 235 410 240 310 C245 215 420 205 560 228 C630 238 690 228 735 200", 10,
        [
            new("map/pine", 470, 70, 110), new("map/tree", 580, 90, 130), new("map/pine", 385, 100, 130),
            new("map/tower", 790, 165, 190), new("map/lantern", 665, 160, 52), new("map/flowers", 500, 150, 80), new("map/pine", 150, 215, 120),
            new("map/tree", 915, 255, 140), new("map/pine", 75, 300, 110), new("map/pond", 610, 362, 190), new("map/tuft", 400, 325, 46),
            new("map/flowers", 925, 380, 80), new("map/tree", 100, 440, 150), new("map/lantern", 195, 500, 56), new("map/flowers", 430, 530, 84),
            new("map/tuft", 590, 520, 46), new("map/rock", 935, 500, 70), new("map/bush", 850, 585, 100), new("map/tuft", 340, 635, 40),
        ]) { Bosses = [5, 10], Dungeons = [(51, 815, 330), (52, 275, 135)] },

        new(ChapterId.Chapter2, new(70, 1200), 1040, "map/land/gardens", new("#1C5860", "#B4866C", "#E0B488"),
            "M760 550 C640 630 420 620 300 540 C190 455 300 385 470 410 C620 432 800 410 795 310 C790 215 560 215 380 225", 8,
        [
            new("map/willow", 520, 100, 150), new("map/willow", 670, 110, 130), new("map/toadstool", 780, 150, 110), new("map/fountain", 280, 190, 230),
            new("map/reeds", 440, 150, 56), new("map/willow", 905, 270, 160), new("map/willow", 100, 310, 150), new("map/mire", 530, 378, 210),
            new("map/reeds", 400, 350, 54), new("map/toadstool", 215, 440, 76), new("map/cold-halo", 950, 440, 170), new("map/toadstool", 945, 430, 104),
            new("map/toadstool", 890, 470, 66), new("map/willow", 120, 490, 130), new("map/mire", 560, 560, 160), new("map/reeds", 660, 520, 50),
            new("map/reeds", 230, 590, 58), new("swamp/leaves", 860, 560, 70),
        ]) { Bosses = [4, 8], Dungeons = [(51, 195, 345)] },

        new(ChapterId.Chapter3, new(-60, 2400), 1040, "map/land/vaults", new("#38205C", "#B394D6", "#E2C8F0"),
            "M280 550 C400 630 620 620 740 540 C850 455 740 385 570 410 C420 432 240 410 245 310 C250 215 480 215 660 228", 8,
        [
            new("map/basalt", 420, 90, 130), new("map/crystals", 530, 100, 84), new("map/basalt", 270, 150, 140), new("map/halo", 770, 260, 380),
            new("map/furnace", 770, 190, 230), new("map/brazier", 610, 160, 54), new("map/basalt", 935, 300, 140), new("map/crystals", 130, 260, 100),
            new("map/lava", 520, 378, 210), new("forge/crack", 720, 320, 90), new("map/basalt", 95, 420, 140), new("map/brazier", 880, 430, 62),
            new("map/crystals", 945, 470, 80), new("map/lava", 470, 558, 160), new("forge/cinders", 620, 530, 70), new("map/brazier", 180, 520, 60),
            new("map/crystals", 830, 595, 70),
        ]) { Bosses = [4, 8], Dungeons = [(51, 825, 340)] },
    ];

    /// <summary>The middles of the clouds between the islands, and their widths.</summary>
    public static readonly (float X, float Y, float Width)[] Clouds =
    [
        (470, -1200, 460), (-600, -640, 380), (480, -520, 340), (-520, 620, 400), (560, 560, 300), (-560, 1330, 320), (600, 1850, 420),
        (-560, 1830, 300), (620, 2600, 340), (-480, 3150, 420), (420, 3230, 480),
    ];

    /// <summary>Where the map says that the way will go on: close above the last island, beside its highest flame, so that both are seen at once.</summary>
    public static readonly Vector2 End = new(-120, 3035);
}
