using Platform;

namespace Visual.Scenes;

/// <summary>The display over a running battle.</summary>
sealed class BattleScreen : InterfaceScene
{
    const int Stages = 5;
    const int Stage = 3;

    protected override void Build(UiRect screen)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage { Paint = PaintArena });
        screen.AddPicture("enemy/king").Place(400, 494, 290, 305);
        screen.AddIcon("enemy/slime", 216, 866, 124);
        screen.AddIcon("enemy/slime", 850, 606, 124);
        screen.AddPicture("hero/archer").Place(462, 1130, 156, 203);
        screen.AddIcon("part/arrow", 540, 980, 96);
        screen.AddIcon("part/arrow", 540, 866, 96);

        screen.AddPicture("bar/shade").Place(0, 0, 1080, 250);
        screen.AddButton("blue", "", icon: "glyph/pause").Place(36, 30, 116, 116);
        AddProgress(screen, 310, 44, 420);
        screen.AddNumberPill("currency/gold", "342", 824, 52, 210);

        screen.AddText("King Morel", Theme.Heading).Place(170, 176, 740, 56);
        screen.AddBar("red").Place(170, 236, 740, 56).Show(0.62f, 0.08f);
        screen.AddIcon("mark/skull", 164, 262, 116);

        AddHealth(screen, 540, 1092, 820, 1100);
        AddFloating(screen, "248", Theme.Damage, 740, 560);
        AddFloating(screen, "1 024!", Theme.Critical, 540, 420);
        AddFloating(screen, "+35", Theme.Healing, 690, 1200);

        screen.AddIcon("stick/base", 540, 1640, 320).Colour = Colour.White.Fade(0.9f);
        screen.AddIcon("stick/knob", 582, 1586, 140);
    }

    /// <summary>The hero's level with its experience, and the stages of the mission as dots.</summary>
    static void AddProgress(UiRect screen, float x, float y, float width)
    {
        screen.AddBar("blue").Place(x + 20, y + 4, width - 20, 50).Value = 0.55f;
        screen.AddIcon("currency/experience", x, y + 28, 118);
        screen.AddText("7", Theme.Heading).Place(x - 40, y + 2, 80, 60);
        for (var i = 0; i < Stages; i++)
            screen.AddIcon(i < Stage ? "dot/gold" : "dot/gray", x + 100 + i * 58, y + 82, 42);
    }

    static void AddHealth(UiRect screen, float x, float y, int health, int maximum)
    {
        const float width = 200;
        const int healthPerPart = 200;
        screen.AddBar("green").Place(x - width / 2, y, width, 36).Value = health / (float)maximum;
        for (var part = healthPerPart; part < maximum; part += healthPerPart)
            screen.AddPicture("bar/divider").Place(x - width / 2 + 3 + (width - 10) * part / maximum, y + 5, 4, 26);
        screen.AddText($"{health}", Theme.Mark).Place(x - width / 2, y - 36, width, 36);
    }

    /// <summary>Pops up, rises and fades, again and again.</summary>
    static void AddFloating(UiRect screen, string text, TextStyle style, float x, float y)
    {
        var number = screen.AddText(text, style).Place(x - 200, y - 50, 400, 100);
        var start = number.Rect.Anchored;
        Motions.Sequence()
            .Then(Motions.Scale(number.Rect, 1, 0.2f).Ease(Ease.OutBack))
            .With(Motions.MoveAnchored(number.Rect, start + new System.Numerics.Vector2(0, 70), 1.2f).Ease(Ease.OutCubic))
            .Loops(-1);
    }

    /// <summary>A stand-in for the battle world.</summary>
    public static void PaintArena(Backdrop backdrop)
    {
        const int tile = 120;
        backdrop.Fill("#86CB60", "#79BE58");
        for (var row = 0; row * tile < 1920; row++)
            for (var column = row % 2; column * tile < 1080; column += 2)
                backdrop.Box(column * tile + 3, row * tile + 3, tile - 6, tile - 6, 14, "#95D869");
        backdrop.Place(
            new("map/pond", 260, 1130, 300), new("map/flowers", 800, 1010, 90), new("map/flowers", 470, 520, 90),
            new("map/flowers", 420, 1480, 90), new("map/tuft", 640, 960, 50), new("map/tuft", 170, 840, 50),
            new("map/tuft", 900, 1390, 50), new("map/tuft", 330, 1580, 50));
        for (var x = 20; x < 1160; x += 130)
            backdrop.Place(new Prop("map/pine", x, 210, 170));
        for (var y = 330; y < 2080; y += 150)
            backdrop.Place(new Prop("map/tree", 4, y, 170), new Prop("map/tree", 1076, y, 170));
        backdrop.Place(
            new("map/rock", 850, 900, 130), new("map/bush", 170, 700, 130), new("map/rock", 240, 1390, 120),
            new("map/bush", 890, 1230, 130), new("map/shadow", 540, 820, 300), new("map/shadow", 540, 1322, 150),
            new("map/shadow", 216, 924, 130), new("map/shadow", 850, 664, 130));
    }
}
