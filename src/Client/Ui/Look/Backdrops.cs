using Platform;

namespace Game.UI;

/// <summary>Painted pictures that lie behind more than one screen.</summary>
static class Backdrops
{
    /// <summary>The hero on his island, in the evening sky.</summary>
    public static void Dusk(Backdrop backdrop)
    {
        backdrop.Fill("#3A3F9E", "#7A56B4", "#E58A8E", "#FFC98A", "#6E5BA8", "#3A2F74");
        backdrop.Glow(540, 980, 760, "#FFE9A080");
        backdrop.Rays(540, 980, 1300, 22, "#FFFFFF1C");
        backdrop.Place(new("map/cloud", 190, 620, 300), new("map/cloud", 880, 520, 340), new("map/cloud", 700, 760, 220));
        backdrop.Place(
            new("map/island", 540, 1560, 900), new("map/tower", 250, 1120, 170), new("map/pine", 860, 1130, 190), new("map/tree", 740, 1110, 170),
            new("map/pine", 380, 1090, 150), new("map/rock", 900, 1210, 120), new("map/bush", 210, 1230, 130), new("map/flowers", 690, 1230, 90),
            new("map/shadow", 540, 1262, 190), new("hero/archer", 540, 1250, 260));
    }
}
