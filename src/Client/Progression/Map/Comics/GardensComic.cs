using Game.UI.Comics;
using Platform;

namespace Game.UI.Map;

/// <summary>The beaten dragon lets the lantern fall. It sinks into the Drowned Gardens, whose matron keeps what falls there.</summary>
static class GardensComic
{
    public static readonly Action<ComicPanel>[] Panels = [Blow, Fall, Crossing, Matron];

    /// <summary>The gardens' ground with its willows, round a pool.</summary>
    public static void Garden(ComicPanel panel, string light = "#FFFFFF")
    {
        panel.Add("map/land/gardens", 500, 1520, 1560).Tint(light);
        panel.Add("map/willow", 90, 640, 420).Tint(light).Rock(1, 4);
        panel.Add("map/willow", 920, 680, 380).Tint(light).Rock(1, 5);
        panel.Add("map/mire", 500, 1170, 1040).Tint(light);
        panel.Add("map/toadstool", 930, 930, 200).Tint(light);
        panel.Add("map/reeds", 50, 1010, 150).Tint(light).Rock(3, 3);
    }

    public static void Sky(Backdrop sky)
    {
        sky.Fill("#241260", "#7440E0", "#F08CB8", "#7FE8D0");
        sky.Glow(500, 560, 620, "#B8FFF070");
    }

    static void Blow(ComicPanel panel)
    {
        const float hit = 1;
        panel.Paint(sky =>
        {
            sky.Fill("#35126F", "#D2304C", "#FFC98A");
            sky.Rays(600, 420, 1500, 18, "#FFE9A060");
        });
        panel.Add("map/island", 100, 1600, 1100);
        panel.Add("effect/burst", 600, 440, 700).Pop(hit).Spin(10).FadeOut(3, 1.5f);
        panel.AddGroup(0, 0).AddDragon(480, 470, 640, hasLantern: false).Turn(24).Move(90, -90, hit, 4, Ease.OutCubic).Rock(5, 1.1f);
        foreach (var (x, y) in new[] { (-300, -180), (240, 200), (-80, -300) })
            panel.Add("effect/star", 620, 400, 110).Pop(hit).Move(x, y, hit, 2, Ease.OutCubic).Spin(70);
        panel.AddGroup(640, 600).Move(150, 420, hit, 5, Ease.InQuad).AddLantern(0, 0, 190);
        panel.Add("cast/arrow", 380, 900, 380).Turn(-60).Move(170, -350, hit - 0.3f, 0.3f, Ease.Linear).FadeIn(hit - 0.3f, 0.05f).FadeOut(hit, 0.2f);
        panel.Add("cast/hero-high", 210, 1100, 460).Sway(0, 4, 2);
        panel.Sound(AudioId.ArrowShot, hit - 0.3f);
        panel.Sound(AudioId.MetalHit, hit);
        panel.Camera((600, 420, 1.2f), (600, 900, 1));
    }

    static void Fall(ComicPanel panel)
    {
        panel.Paint(Sky);
        var island = panel.Add("map/land/gardens", 500, 1330, 760).Scale(1.25f, 0, 6);
        island.Add("map/willow", -230, -330, 170);
        island.Add("map/fountain", 30, -400, 190);
        island.Add("map/toadstool", 250, -280, 120);
        island.Add("map/mire", 0, -130, 380);
        foreach (var (index, (x, y, width)) in new[] { (100, 500, 560), (920, 760, 600), (840, 260, 420), (40, 1000, 520) }.Index())
            panel.Add("dusk/cloud-mid", x, y, width).Move(index % 3 == 0 ? -80 : 80, -260, 0, 6, Ease.Linear);
        foreach (var i in Enumerable.Range(0, 6))
            panel.Add("effect/spark", 470 + i % 2 * 60, 130 + i * 120, 50 + i * 8).Tint("#FFE169").Pop(0.8f + i * 0.7f).Pulse(0.2f, 1);
        panel.AddGroup(500, 60).Move(0, 900, 0, 6, Ease.Linear).Scale(0.55f, 0, 6).AddLantern(0, 0, 240);
        panel.Sound(AudioId.WindAttack, 0.8f);
        panel.Camera((500, 200, 1.15f), (500, 1100, 1.1f));
    }

    static void Crossing(ComicPanel panel)
    {
        panel.Paint(Sky);
        panel.Add("effect/glow", 560, 620, 620).Tint("#FFC835D0").Pulse(0.1f, 1.6f);
        panel.Add("map/fountain", 540, 590, 380);
        Garden(panel);
        panel.Add("cast/morel", 790, 850, 190).Pop(2.4f).Sway(0, 8, 0.9f);
        panel.Add("cast/morel", 240, 860, 150).Flip().Pop(3).Sway(0, 8, 0.8f);
        var raft = panel.AddGroup(220, 1250).Move(230, -50, 0, 6, Ease.Linear).Sway(0, 6, 2.2f);
        raft.Add("ground/lily", 0, 0, 380);
        raft.Add("cast/hero", 0, -190, 420);
        panel.AddFireflies("#B8FFF0", (300, 520), (820, 420), (700, 1000), (120, 860));
        panel.Sound(AudioId.Unhide, 2.4f);
        panel.Camera((260, 1150, 1.25f), (540, 700, 1));
    }

    static void Matron(ComicPanel panel)
    {
        const float wakes = 2;
        panel.Paint(sky =>
        {
            Sky(sky);
            sky.Rays(520, 560, 1400, 16, "#F08CB850");
        });
        Garden(panel, "#B8B0E8");
        panel.Add("story/matron-asleep", 540, 620, 860).FadeOut(wakes + 0.1f, 0.05f);
        panel.Add("story/matron", 540, 620, 860).FadeIn(wakes, 0.1f);
        panel.AddGroup(0, 0).AddLantern(880, 560, 160);
        panel.Add("ground/lily", 200, 1310, 300);
        panel.Add("cast/hero-high", 210, 1150, 350).Sway(0, 5, 2.2f);
        panel.Sound(AudioId.WoodHit, wakes);
        panel.Camera((880, 660, 1.4f), (520, 760, 1));
    }
}
