namespace Game.UI.Comics;

/// <summary>The figures and things that appear in more than one comic, each with moves of its own.</summary>
public static class ComicCast
{
    /// <summary>The lantern of the wood in its light. It swings round the group's place, where its ring hangs.</summary>
    public static ComicProp AddLantern(this ComicProp parent, float x, float y, float width)
    {
        var lantern = parent.AddGroup(x, y).Rock(5, 2.6f);
        var middle = width * 0.72f;
        lantern.Add("effect/glow", 0, middle, width * 5).Tint("#FFD75EB0").Pulse(0.06f, 1.3f);
        lantern.Add("comic/rays", 0, middle, width * 4.2f).Spin(6);
        lantern.Add("comic/lantern", 0, middle, width);
        return lantern;
    }

    /// <summary>The dragon in flight to the right, with or without the lantern in its claws.</summary>
    public static ComicProp AddDragon(this ComicProp parent, float x, float y, float width, bool hasLantern)
    {
        var unit = width / 600;
        var dragon = parent.AddGroup(x, y).Sway(0, 12 * unit, 0.9f);
        dragon.Add("comic/wing", 10 * unit, -20 * unit, 520 * unit).Tint("#C8A0B8").Turn(34).Rock(16, 0.9f);
        if (hasLantern)
            dragon.AddLantern(-10 * unit, 172 * unit, 150 * unit);
        dragon.Add("comic/dragon", 0, 0, width);
        dragon.Add("comic/wing", -30 * unit, 0, 600 * unit).Turn(-4).Rock(20, 0.9f);
        return dragon;
    }

    /// <summary>Small lights that drift about these places.</summary>
    public static void AddFireflies(this ComicPanel panel, string colour, params (float X, float Y)[] places)
    {
        foreach (var (index, (x, y)) in places.Index())
            panel.Add("effect/mote", x, y, 54 + index % 3 * 14)
                .Tint(colour).Sway(22, 0, 3.1f + index * 0.4f).Sway(0, 16, 2.2f + index * 0.3f).Pulse(0.25f, 1.1f + index * 0.2f);
    }
}
