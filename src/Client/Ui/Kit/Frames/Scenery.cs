using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>
/// Pictures behind whole screens. Skies fill a window of any shape; what stands before them is placed on a stage of the
/// canvas's own size in the middle.
/// </summary>
public static class Scenery
{
    const float StageWidth = 1080, StageHeight = 1920;

    public static UiRect AddStage(this UiRect screen, string name) => screen.AddPart(name).Anchor(Alignment.Centre, 0, 0, StageWidth, StageHeight);

    /// <summary>Stands a sprite on a stage by the middle of its foot.</summary>
    public static UiRect AddProp(this UiRect stage, string sprite, float x, float foot, float width, float turn = 0)
    {
        var picture = stage.AddPicture(sprite);
        var height = width * picture.Sprite!.Size.Y / picture.Sprite.Size.X;
        picture.Place(x - width / 2, foot - height, width, height).Rect.LocalEuler = new(0, 0, -turn);
        return picture.Rect;
    }

    /// <inheritdoc cref="Floating"/>
    public static UiRect Floats(this UiRect part, float across, float up, float seconds)
    {
        part.Object.Add(new Floating { Reach = new(across, up), Seconds = seconds });
        return part;
    }

    /// <summary>Deep indigo, with rays round a point that lies so far above the middle.</summary>
    public static void AddNight(this UiRect screen, float above) => screen.AddSky((sky, size) =>
    {
        var light = new Vector2(size.X / 2, size.Y / 2 - above);
        sky.Fill("#3A4BB4", "#2B3080", "#20235A");
        sky.Rays(light.X, light.Y, 1400, 20, "#FFFFFF1C");
        sky.Glow(light.X, light.Y, 820, "#B15BF070");
    });

    /// <summary>The evening sun over a sea of clouds.</summary>
    public static void AddDusk(this UiRect screen) => screen.AddSky((sky, size) =>
    {
        var (x, y) = (size.X / 2, size.Y / 2);
        sky.Fill("#2B2E80", "#6A4CB4", "#D878A8", "#FFC98A", "#FFB9A6", "#E58A9E");
        sky.Rays(x, y + 20, 1500, 22, "#FFFFFF26");
        sky.Glow(x, y + 20, 800, "#FFE9A0A0");
        sky.Place(new("dusk/sun", x, y + 330, 620), new("dusk/far-island", x - 390, y - 130, 230), new("dusk/far-island", x + 440, y + 260, 150));
        sky.Box(0, y + 560, size.X, size.Y, 0, "#7A56B4");
        CloudBank(sky, size, "dusk/cloud-far", y + 490, 520);
        CloudBank(sky, size, "dusk/cloud-far", y + 590, 440);
        for (var row = 0; y + 700 + row * 120 < size.Y - 100; row++)
            CloudBank(sky, size, "dusk/cloud-mid", y + 700 + row * 120, row % 2 == 0 ? 660 : 580);
    });

    /// <summary>Dark clouds along the lower edge, before all else: a ground for texts.</summary>
    public static void AddNearClouds(this UiRect screen)
    {
        var bank = screen.AddSky((sky, size) =>
        {
            sky.Box(0, 380, size.X, size.Y, 0, "#2B2E72");
            CloudBank(sky, size, "dusk/cloud-near", 440, 820);
            CloudBank(sky, size, "dusk/cloud-near", 620, 1040);
        });
        (bank.AnchorMax, bank.Upper) = (new(1, 0), new(0, 470));
    }

    /// <summary>A backdrop all over the screen, painted for its size.</summary>
    public static UiRect AddSky(this UiRect screen, Action<Backdrop, Vector2> paint)
    {
        var sky = screen.AddPart("Sky").Fill();
        sky.Object.Add(new PaintedImage { Paint = backdrop => paint(backdrop, sky.Size) });
        return sky;
    }

    /// <summary>A row of clouds from edge to edge, the same round the middle however wide the window is.</summary>
    static void CloudBank(Backdrop sky, Vector2 size, string cloud, float foot, float width)
    {
        var step = width * 0.6f;
        var count = (int)(size.X / 2 / step) + 1;
        for (var i = -count; i <= count; i++)
            sky.Place(new Prop(cloud, size.X / 2 + (i + 0.3f) * step, foot + (i % 2 == 0 ? width * 0.07f : 0), width));
    }
}
