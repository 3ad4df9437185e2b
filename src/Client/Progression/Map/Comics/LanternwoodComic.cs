using Game.UI.Comics;
using Platform;

namespace Game.UI.Map;

/// <summary>The archer follows the lantern's sparks through her wood, past the king of the plums, to the tower where the dragon rests.</summary>
static class LanternwoodComic
{
    const string Dusk = "#D0C0F0";

    public static readonly Action<ComicPanel>[] Panels = [Trail, King, Shot, Tower];

    static void Trail(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#38A4F5", "#8CE0FF", "#FFF2A6", "#FFC98A");
            sky.Rays(780, 520, 1300, 20, "#FFFFFF48");
            sky.Place(new("dusk/sun", 780, 720, 380), new("map/cloud", 180, 330, 420), new("map/cloud", 860, 220, 300));
        });
        Wood(panel, "#FFFFFF");
        panel.Add("map/lantern", 850, 900, 130);
        (float X, float Y)[] sparks = [(560, 1150), (660, 1080), (700, 980), (620, 900), (560, 830), (580, 760)];
        foreach (var (index, (x, y)) in sparks.Index())
            panel.Add("effect/spark", x, y, 120 - index * 14).Tint("#FFE32E").Pop(0.5f + index * 0.45f).Pulse(0.2f, 1 + index * 0.1f);
        panel.Add("map/shadow", 130, 1290, 320).Move(170, -30, 0, 5);
        panel.Add("cast/hero", 130, 1080, 440).Move(170, -30, 0, 5).Sway(0, 8, 0.6f);
        panel.Sound(AudioId.CoinsAbsorbed, 0.5f);
        panel.Camera((250, 1100, 1.25f), (580, 760, 1.05f));
    }

    static void King(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#2B2E80", "#8442CE", "#D878A8", "#FFC98A");
            sky.Rays(500, 760, 1400, 16, "#FFE9A040");
        });
        Wood(panel, Dusk);
        panel.Add("map/shadow", 500, 1170, 720);
        panel.Add("story/king", 500, -400, 640).Move(0, 1240, 0.5f, 0.7f, Ease.InQuad).Pulse(0.02f, 1.2f);
        foreach (var side in (int[])[-1, 1])
            panel.Add("effect/puff", 500 + side * 260, 1160, 260).Pop(1.2f).Move(side * 160, -30, 1.2f, 1, Ease.OutCubic).FadeOut(1.6f, 0.6f);
        panel.Add("cast/slime-venom", 130, 1250, 240).Flip().Pop(2).Sway(0, 12, 0.8f);
        panel.Add("cast/slime-sapphire", 870, 1260, 260).Pop(2.4f).Sway(0, 12, 0.7f);
        panel.Add("cast/bat", 820, 330, 230).Turn(-12).Pop(2.8f).Sway(8, 16, 1.2f);
        panel.Sound(AudioId.Explosion, 1.2f);
        panel.Sound(AudioId.Spawn_monster, 2);
        panel.Camera((500, 900, 1), (500, 900, 1.12f));
    }

    static void Shot(ComicPanel panel)
    {
        const float hit = 1.7f;
        panel.Paint(sky =>
        {
            sky.Fill("#F0760F", "#FFC835", "#FFF2A6");
            sky.Rays(760, 520, 1500, 18, "#FFFFFF70");
        });
        panel.Add("map/island", 300, 1560, 1400);
        panel.Add("effect/burst", 760, 480, 620).Pop(hit).Spin(12);
        panel.Add("cast/slime-amethyst", 760, 500, 340).Sway(0, 14, 0.8f).FadeOut(hit, 0.05f);
        panel.Add("cast/ouch-amethyst", 760, 500, 360).FadeIn(hit, 0.05f).Turn(18).Move(50, -60, hit, 3, Ease.OutCubic);
        foreach (var (index, (x, y)) in new[] { (-230, -200), (150, -290), (170, 220), (-60, -340) }.Index())
            panel.Add("effect/star", 760, 500, 100).Pop(hit).Move(x, y, hit, 2, Ease.OutCubic).Spin(index % 2 == 0 ? 80 : -70);
        panel.Add("cast/arrow", 480, 880, 420).Turn(-50).FadeIn(hit - 0.3f, 0.05f).Move(200, -270, hit - 0.3f, 0.3f, Ease.Linear).FadeOut(hit + 0.4f, 0.3f);
        panel.Add("map/shadow", 260, 1320, 420);
        panel.Add("cast/hero-high", 270, 1020, 600).Sway(0, 4, 2);
        panel.Sound(AudioId.ArrowShot, hit - 0.3f);
        panel.Sound(AudioId.Death_enemy, hit);
        panel.Camera((260, 1000, 1.2f), (600, 700, 1));
    }

    static void Tower(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#1A1B40", "#4A44A0", "#A86FC4", "#FF9F8C");
            sky.Glow(560, 380, 560, "#FFC835A0");
            sky.Place(new Prop("comic/moon", 150, 320, 240));
        });
        panel.Add("map/tower", 700, 760, 520).Tint(Dusk);
        Wood(panel, Dusk, hasFarTrees: false);
        panel.AddGroup(0, 0).AddDragon(520, 260, 560, hasLantern: true).Flip().Sway(30, 14, 4);
        panel.Add("map/shadow", 240, 1320, 300);
        panel.Add("cast/hero-high", 250, 1120, 400).Sway(0, 4, 2);
        panel.AddFireflies("#FFF2A6", (480, 900), (900, 760), (120, 700));
        panel.Sound(AudioId.FireBreath, 2.5f);
        panel.Camera((250, 1200, 1.35f), (520, 400, 1));
    }

    static void Wood(ComicPanel panel, string light, bool hasFarTrees = true)
    {
        panel.Add("map/land/wood", 500, hasFarTrees ? 1500 : 1760, 1560).Tint(light);
        if (hasFarTrees)
            foreach (var (sprite, x, y, width) in new[] { ("pine", 330, 640, 280), ("tree", 770, 680, 280), ("pine", 950, 700, 320), ("tree", 90, 690, 360) })
                panel.Add($"map/{sprite}", x, y, width).Tint(light);
        panel.Add("map/flowers", 760, 1240, 150).Tint(light);
        panel.Add("map/tuft", 540, 1330, 80).Tint(light);
        panel.Add("map/bush", 960, 1310, 240).Tint(light);
    }
}
