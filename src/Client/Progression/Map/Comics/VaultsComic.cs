using Game.UI.Comics;
using Platform;

namespace Game.UI.Map;

/// <summary>A hook snatches the lantern from under the archer's hands. The kiln in the Ember Vaults wants it for its heart.</summary>
static class VaultsComic
{
    public static readonly Action<ComicPanel>[] Panels = [Hook, Forge, Kiln, Challenge];

    static void Hook(ComicPanel panel)
    {
        const float caught = 2.6f;
        panel.Paint(GardensComic.Sky);
        GardensComic.Garden(panel);
        panel.Add("story/matron-asleep", 330, 560, 600).Pulse(0.01f, 2.4f);
        foreach (var i in Enumerable.Range(0, 3))
            panel.Add("effect/bubble", 470 + i * 50, 640 - i * 70, 40 + i * 16).Pop(0.4f + i * 0.5f).Sway(6, 8, 2.4f);
        panel.Add("ground/lily", 720, 1130, 260);
        panel.Add("story/hook", 720, -700, 170).Move(0, 950, caught - 0.8f, 0.8f, Ease.OutCubic).Move(0, -520, caught + 0.2f, 3);
        panel.AddGroup(720, 860).Move(0, -520, caught + 0.2f, 3).AddLantern(0, 0, 180);
        panel.Add("ground/lily", 300, 1300, 340);
        panel.Add("cast/hero-high", 310, 1110, 420).Move(0, -24, caught, 0.25f, Ease.OutBack);
        panel.Sound(AudioId.MetalHit, caught);
        panel.Camera((640, 1050, 1.25f), (640, 700, 1));
    }

    static void Forge(ComicPanel panel)
    {
        panel.Paint(sky =>
        {
            sky.Fill("#1A1B40", "#5A1C40", "#D2304C", "#FF8A1F");
            sky.Rays(600, 520, 1300, 14, "#FF8A1F50");
            sky.Glow(600, 560, 640, "#FF8A1FA0");
        });
        panel.Add("comic/forge", 600, 560, 760).Sway(0, 8, 5);
        panel.AddGroup(0, 0).AddDragon(200, 760, 420, hasLantern: true).Turn(-14).Move(330, -200, 0, 6, Ease.Linear).Scale(0.45f, 0, 6, Ease.Linear);
        panel.Add("dusk/cloud-near", 820, 1180, 860).Move(-60, 0, 0, 7);
        panel.Add("dusk/cloud-near", 640, 1380, 900).Move(50, 0, 0, 7);
        panel.Add("map/land/gardens", 60, 1560, 760).Tint("#C8B0E0");
        panel.Add("cast/hero-high", 190, 1150, 360).Sway(0, 4, 2);
        panel.Sound(AudioId.WindAttack, 1);
        panel.Camera((200, 1100, 1.2f), (600, 520, 1.08f));
    }

    static void Kiln(ComicPanel panel)
    {
        const float shut = 2.6f;
        panel.Paint(Glow);
        Vault(panel);
        var kiln = panel.Add("story/kiln", 500, 680, 860).Pulse(0.012f, 1.3f);
        kiln.AddGroup(0, -560).Move(0, 610, 0.3f, 2.1f).AddLantern(0, 0, 140);
        kiln.Add("story/bars", 0, 165, 300).Pop(shut);
        foreach (var (index, x) in ((int[])[90, 250, 760, 910]).Index())
            panel.Add("effect/flame", x, 1270, 240).Pop(shut + 0.2f + index * 0.15f).Pulse(0.07f, 0.5f + index * 0.07f);
        panel.Sound(AudioId.MetalHit, shut);
        panel.Sound(AudioId.Blaze, shut + 0.3f);
        panel.Camera((500, 500, 1), (500, 850, 1.2f));
    }

    static void Challenge(ComicPanel panel)
    {
        panel.Paint(Glow);
        Vault(panel);
        var kiln = panel.Add("story/kiln", 690, 560, 480).Pulse(0.015f, 1.3f);
        kiln.AddLantern(0, 30, 76);
        kiln.Add("story/bars", 0, 92, 166);
        panel.Add("map/lava", 720, 1060, 520);
        panel.Add("cast/ouch-flame", 860, 900, 170).Pop(1.2f).Sway(0, 10, 0.7f);
        panel.Add("map/shadow", 290, 1330, 440);
        panel.Add("cast/hero-high", 300, 1030, 600).Sway(0, 4, 2);
        panel.Add("effect/spark", 608, 985, 150).Pop(3.4f).Spin(90).FadeOut(4.6f, 0.6f);
        panel.AddFireflies("#FFC835", (140, 520), (420, 360), (900, 240), (880, 1240));
        panel.Sound(AudioId.AbilityAssigned, 3.4f);
        panel.Camera((690, 600, 1.4f), (400, 900, 1));
    }

    static void Glow(Backdrop sky)
    {
        sky.Fill("#22123C", "#8E2C48", "#F0501A", "#FFC835");
        sky.Rays(560, 600, 1400, 16, "#FFC83540");
    }

    static void Vault(ComicPanel panel)
    {
        panel.Add("map/basalt", 70, 620, 460);
        panel.Add("map/basalt", 960, 660, 400).Flip();
        panel.Add("map/land/vaults", 500, 1520, 1560);
        panel.Add("map/crystals", 70, 900, 200);
    }
}
