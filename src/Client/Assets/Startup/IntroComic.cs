using Game.UI;
using Game.UI.Comics;
using Platform;

namespace Game;

/// <summary>Why the archer sets out: the lantern of her wood is stolen in the night and carried off towards the forge.</summary>
public static class IntroComic
{
    public const string Path = "Comics/Intro";

    const string Daylight = "#FFFFFF", Moonlight = "#A8A8E8", Darkness = "#5C5CA8";

    /// <summary>Where the lantern hangs in the wood.</summary>
    const float HookX = 742, HookY = 590;

    public static SceneObject Build(Platform.Assets assets) => Comic.Build(assets, CanvasLayers.Loading, Evening, Night, Theft, Dark, Flight, Dawn);

    static void Evening(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#4A44A0", "#A86FC4", "#FF9F8C", "#FFC98A", "#FFB9A6");
            sky.Rays(840, 880, 1300, 20, "#FFFFFF30");
            sky.Place(new("dusk/sun", 840, 1060, 380), new("dusk/cloud-far", 860, 1090, 560), new("dusk/cloud-far", 120, 1050, 520));
        });
        Wood(panel, Daylight);
        panel.AddGroup(0, 0).AddLantern(HookX, HookY, 150);
        panel.Add("map/shadow", 500, 1268, 260);
        panel.Add("intro/archer-glad", 500, 1085, 360).Sway(0, 4, 2);
        panel.Add("intro/friend-sapphire", 760, 1190, 140).Sway(0, 12, 0.8f);
        panel.Add("intro/friend-venom", 880, 1130, 100).Sway(0, 10, 0.7f);
        panel.AddFireflies("#FFF2A6", (600, 760), (900, 700), (140, 820), (860, 930), (250, 1010));
        panel.Camera((742, 640, 1.3f), (742, 640, 1));
    }

    static void Night(ComicPanel panel)
    {
        panel.Paint(sky => NightSky(sky, moonX: 790, moonY: 230));
        panel.AddGroup(0, 0).AddDragon(860, 150, 150, hasLantern: false).Flip().Turn(-12).Move(-60, 160, 0, 6).Scale(2.6f, 0, 6);
        Wood(panel, Moonlight, treeX: 250);
        panel.AddGroup(0, 0).AddLantern(HookX - 150, HookY, 150);
        panel.Add("map/shadow", 580, 1206, 380);
        panel.Add("intro/archer-asleep", 560, 1060, 420).Tint("#E8DCF0").Pulse(0.012f, 2.4f);
        foreach (var i in Enumerable.Range(0, 3))
            panel.Add("effect/bubble", 610 + i * 56, 1010 - i * 50, 36 + i * 16).Pop(0.6f + i * 0.5f).Sway(6, 8, 2.4f);
        panel.Sound(AudioId.WindAttack, 3.5f);
        panel.Camera((520, 1200, 1.25f), (800, 200, 1.04f));
    }

    static void Theft(ComicPanel panel)
    {
        const float snap = 1.2f;
        panel.Paint(sky =>
        {
            sky.Fill("#35126F", "#8442CE", "#D2304C");
            sky.Rays(430, 860, 1400, 16, "#FFE9A050");
            sky.Glow(430, 860, 700, "#FFC835A0");
        });
        panel.Add("intro/crown-pine", 60, 1300, 800).Tint(Moonlight);
        panel.Add("intro/crown-leaf", 880, 1390, 760).Tint(Moonlight);
        panel.Add("intro/branch", 130, 800, 560).Tint("#E8DCF0").Rock(2, 0.5f);
        panel.Add("effect/flash", 400, 760, 420).Pop(snap).FadeOut(snap + 0.3f, 0.4f);
        panel.AddGroup(0, 0).AddDragon(430, 520, 860, hasLantern: true).Turn(-8).Move(110, -70, snap, 4.5f, Ease.OutCubic);

        (float X, float Y)[] leaves = [(-260, 240), (-120, 380), (260, 330), (420, 200), (-300, -260), (90, 470)];
        foreach (var (index, (x, y)) in leaves.Index())
            panel.Add("intro/leaf", 390, 780, 90).Pop(snap).Move(x, y, snap, 3.5f, Ease.OutCubic)
                .Move(0, 90, snap, 5).Turn(index * 70).Spin(index % 2 == 0 ? 50 : -40);
        panel.Sound(AudioId.WoodHit, snap);
        panel.Sound(AudioId.FireBreath, snap + 0.4f);
        panel.Camera((420, 820, 1.2f), (560, 500, 1));
    }

    static void Dark(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#12122E", "#23254F", "#35387A");
            sky.Glow(500, 900, 620, "#6A4CB480");
        });
        Wood(panel, Darkness);
        panel.Add("cast/bat", 820, 330, 220).Tint(Moonlight).Turn(-12).Pop(2.6f).Sway(8, 16, 1.2f);
        panel.Add("cast/bat", 190, 470, 170).Tint(Moonlight).Turn(14).Pop(3.2f).Sway(6, 12, 1);
        foreach (var (index, (x, y)) in new[] { (520, 250), (900, 800), (100, 780), (640, 440) }.Index())
            panel.Add("intro/eyes", x, y, 110).Pop(1.2f + index * 0.4f);

        panel.Add("intro/archer-startled", 490, 1040, 720).Move(0, -26, 0.4f, 0.25f, Ease.OutBack);
        panel.Add("intro/alarm", 790, 700, 190).Turn(28).Pop(0.5f).Pulse(0.06f, 0.5f);
        panel.Add("cast/slime-amethyst", 1090, 1250, 300).Tint("#C8C0F0").Move(-230, 0, 2.2f, 1.4f).Sway(0, 8, 0.9f);
        panel.Add("cast/slime-venom", -100, 1290, 240).Flip().Tint("#C8C0F0").Move(220, 0, 2.9f, 1.4f).Sway(0, 8, 0.8f);
        panel.Sound(AudioId.Unhide, 1.2f);
        panel.Sound(AudioId.Spawn_monster, 2.6f);
        panel.Camera((520, 900, 1.35f), (520, 900, 1));
    }

    static void Flight(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            NightSky(sky, moonX: 170, moonY: 200);
            sky.Glow(720, 520, 640, "#FF8A1FA0");
            sky.Rays(720, 440, 800, 14, "#FF8A1F40");
        });
        panel.Add("dusk/cloud-near", 760, 230, 300).Move(70, -50, 0, 7).Scale(1.3f, 0, 7);
        panel.Add("comic/forge", 720, 600, 520).Sway(0, 8, 5);
        panel.Add("dusk/cloud-mid", 820, 940, 620).Tint("#D8A8C8").Move(-30, 0, 0, 7);
        panel.Add("dusk/cloud-mid", 260, 1010, 720).Tint(Moonlight).Move(40, 0, 0, 7);
        panel.Add("dusk/cloud-near", 800, 1170, 860).Move(-60, 0, 0, 7);
        panel.Add("dusk/cloud-near", 180, 1270, 900).Move(70, 0, 0, 7);
        panel.Add("dusk/cloud-near", 760, 1390, 900).Move(-90, 0, 0, 7);
        foreach (var i in Enumerable.Range(0, 7))
            panel.Add("effect/spark", 90 + i * 62, 1150 - i * 66 + i % 2 * 26, 84 - i * 8).Tint("#FFE169").Pop(i * 0.7f - 0.8f).Pulse(0.2f, 0.9f + i * 0.1f);
        panel.AddGroup(0, 0).AddDragon(230, 850, 480, hasLantern: true).Turn(-18).Move(300, -290, -0.5f, 7, Ease.Linear).Scale(0.45f, -0.5f, 7, Ease.Linear);
        panel.Camera((200, 1000, 1.1f), (720, 520, 1.15f));
    }

    static void Dawn(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#38A4F5", "#8CE0FF", "#FFF2A6", "#FFB9A6", "#E58A9E");
            sky.Rays(330, 560, 1400, 20, "#FFFFFF48");
            sky.Place(new("dusk/sun", 330, 780, 440), new("dusk/cloud-far", 180, 860, 620), new("dusk/cloud-far", 720, 900, 700));
            sky.Place(new("dusk/cloud-far", 420, 1010, 640), new("dusk/cloud-mid", 900, 1200, 720), new("dusk/cloud-mid", 760, 1420, 900));
        });
        panel.Add("effect/glow", 810, 230, 420).Tint("#FF8A1FC0").Pulse(0.1f, 1.6f);
        panel.Add("comic/forge", 810, 290, 270).Sway(0, 5, 5);
        Islet(panel, 640, 560, 190, "map/pine").Sway(0, 7, 4.2f);
        Islet(panel, 830, 800, 290, "map/tree").Sway(0, 9, 3.6f);
        (float X, float Y)[] trail = [(700, 1010), (790, 930), (740, 660), (690, 470), (730, 410)];
        foreach (var (index, (x, y)) in trail.Index())
            panel.Add("effect/spark", x, y, 90 - index * 12).Tint("#FFE32E").Pop(1 + index * 0.4f).Pulse(0.2f, 1 + index * 0.1f);

        panel.Add("map/island", 230, 1430, 1000);
        panel.Add("map/flowers", 600, 1220, 110);
        panel.Add("map/shadow", 320, 1250, 400);
        panel.Add("cast/hero-high", 330, 960, 560).Sway(0, 5, 2);
        panel.Add("map/bush", 30, 1290, 200);
        panel.Add("effect/spark", 618, 918, 130).Pop(3.6f).Spin(90).FadeOut(4.6f, 0.6f);
        panel.Sound(AudioId.AbilityAssigned, 3.6f);
        panel.Camera((810, 260, 1.35f), (400, 900, 1));
    }

    static void Wood(ComicPanel panel, string light, float treeX = 400)
    {
        panel.Add("map/island", 500, 1440, 1360).Tint(light);
        panel.Add("map/pine", 930, 930, 250).Tint(light);
        panel.Add("map/pine", 40, 920, 280).Tint(light);
        panel.Add("intro/tree", treeX, 590, 1000).Tint(light);
        panel.Add("map/flowers", 200, 1260, 130).Tint(light);
        panel.Add("map/tuft", 700, 1320, 70).Tint(light);
        panel.Add("map/bush", 50, 1180, 210).Tint(light);
        panel.Add("map/bush", 940, 1320, 240).Tint(light);
    }

    static ComicProp Islet(ComicPanel panel, float x, float y, float width, string tree)
    {
        var islet = panel.Add("map/island", x, y, width);
        islet.Add(tree, -width * 0.14f, -width * 0.33f, width * 0.4f);
        islet.Add("map/rock", width * 0.2f, -width * 0.16f, width * 0.2f);
        return islet;
    }

    static void NightSky(Backdrop sky, float moonX, float moonY)
    {
        sky.Fill("#1A1B40", "#2B2E80", "#6A4CB4", "#7A56B4");
        var random = new Random(7);
        for (var i = 0; i < 36; i++)
            sky.Place(new Prop("effect/spark", random.Next(1000), random.Next(900), random.Next(10, 30)));
        sky.Glow(moonX, moonY, 380, "#B5EEFF70");
        sky.Place(new Prop("comic/moon", moonX, moonY + 140, 280));
    }
}
