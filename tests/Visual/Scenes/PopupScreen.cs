/*
 * Fills a tall screen with typical popups and controls, from top to bottom: a question, a reward,
 * a shop row, a chat and settings. Build adds the backdrop first, so that the rest lies over it,
 * then places each window or panel and hands its rectangle to a helper that fills it. Positions
 * count from the parent, so moving a window carries its contents along; the settings tabs are the
 * exception, as they hang on the screen itself.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>Popups and controls side by side.</summary>
sealed class PopupScreen : InterfaceScene
{
    /// <summary>
    /// 36 on either side of 1008 makes a screen width of 1080.
    /// </summary>
    const float Left = 36;
    const float Width = 1008;

    /// <summary>
    /// The spacing in AddReward suits five entries: cards start at 40 + i * 188, so the last runs
    /// from 792 to 968 and leaves 40 on the right, as on the left. A sixth would reach past the
    /// window.
    /// </summary>
    static readonly (string Icon, string Rarity, string Count)[] loot =
    [
        ("currency/gold-bag", "legendary", "5 000"), ("currency/crystal-pile", "rare", "60"), ("key/epic", "epic", "2"),
        ("chest/mythic", "mythic", "1"), ("item/scroll/emerald", "uncommon", "15"),
    ];

    protected override void Build(UiRect screen)
    {
        screen.AddPart("Backdrop").Fill().Object.Add(new PaintedImage
        {
            Paint = backdrop =>
            {
                backdrop.Fill("#3A4BB4", "#2B3080", "#20235A");
                backdrop.Rays(540, 300, 1300, 18, "#FFFFFF14");
            },
        });
        AddMessage(screen.AddWindow("Recycle items?").Place(Left, 30, Width, 438).Rect);
        AddReward(screen.AddWindow("").Place(Left, 528, Width, 364).Rect);
        AddShopRow(screen.AddPanel("panel/card").Place(Left, 976, Width, 152).Rect);
        AddChat(screen.AddPanel("panel/well").Place(Left, 1154, Width, 272).Rect);
        AddSettings(screen);
    }

    static void AddMessage(UiRect window)
    {
        window.AddPicture("panel/paper").Place(34, 108, Width - 68, 168).Rect
            .AddText("You get <color=#C2571A>12 400 gold</color> for <color=#8A3FD1>3 epic items</color>. This cannot be undone.", Theme.Paper, wraps: true)
            .Fill(46, 0, 46);
        window.AddButton("red", "Cancel").Place(50, 296, 440, 116);
        window.AddButton("green", "Recycle").Place(518, 296, 440, 116);
        window.AddCloseButton();
    }

    static void AddReward(UiRect window)
    {
        window.AddBanner("gold", "Daily reward");
        // The banner is reached as the window's last child, so this has to follow AddBanner
        // directly, before anything else joins the window.
        window.Children[^1].Place(184, -40, 640, 112);
        for (var i = 0; i < loot.Length; i++)
        {
            var cell = window.AddPicture($"card/{loot[i].Rarity}").Place(40 + i * 188, 96, 176, 176).Rect;
            cell.AddIcon(loot[i].Icon, 88, 72, 118);
            cell.AddText(loot[i].Count, Theme.Number).Place(0, 124, 176, 44);
        }
        window.AddButton("gold", "Collect").Place(294, 300, 420, 120);
    }

    static void AddShopRow(UiRect row)
    {
        row.AddIcon("chest/legendary", 94, 72, 144);
        row.AddText("Golden chest", Theme.Heading, Alignment.Left).Place(190, 14, 470, 64);
        row.AddIcon("glyph/clock", 212, 108, 42);
        row.AddText("Ends in 02:14:33", Theme.Note, Alignment.Left).Place(246, 82, 400, 50);
        row.AddButton("green", "300", icon: "currency/crystal").Place(720, 18, 260, 112);
        row.AddBadge("red", "-40%", 736, 16);
    }

    static void AddChat(UiRect well)
    {
        well.AddPicture("card/epic").Place(24, 24, 124, 124).Rect.AddPicture("hero/archer").Place(22, 12, 80, 104);
        var bubble = well.AddPicture("panel/bubble").Place(164, 20, 820, 136).Rect;
        bubble.AddText("<color=#8A3FD1>Willow</color>", Theme.Paper, Alignment.Left).Place(42, 8, 400, 54);
        bubble.AddText("12:04", Theme.PaperSmall, Alignment.Right).Place(636, 8, 160, 54);
        var message = bubble.AddText("Who can lend me some energy? <3", Theme.Paper with { Size = 30 }, Alignment.Left).Place(42, 62, 750, 56);
        // The message holds "<3", which could otherwise be read as the start of a tag like those
        // in the name above.
        message.Literal = true;
        well.AddField("Write to your clan…").Place(24, 174, 836, 80);
        well.AddButton("blue", "", icon: "glyph/send").Place(880, 168, 104, 94);
    }

    static void AddSettings(UiRect screen)
    {
        var window = screen.AddWindow("").Place(Left, 1522, Width, 370).Rect;
        // The group lives on the window, but the tabs are children of the screen, added after the
        // window so that they overlap its upper edge: they end at 1540, and it begins at 1522.
        var group = window.Object.Add<ToggleGroup>();
        string[] tabs = ["Settings", "Account", "Support"];
        for (var i = 0; i < tabs.Length; i++)
            screen.AddTab(group, tabs[i]).Place(Left + 44 + i * 280, 1448, 270, 92).On = i == 0;
        AddSlider(window, "glyph/musicNote", "Music", 36, 0.7f);
        AddSlider(window, "glyph/volumeHigh", "Sound", 134, 0.4f);
        AddSwitch(window, "Vibration", 60, 242, true);
        AddSwitch(window, "Battery saver", 520, 242, false);
    }

    static void AddSlider(UiRect window, string icon, string label, float y, float value)
    {
        window.AddIcon(icon, 92, y + 40, 64);
        window.AddText(label, Theme.Heading, Alignment.Left).Place(144, y, 230, 80);
        // The 18 centres the slider on its label's height: (80 - 44) / 2.
        window.AddSlider().Place(380, y + 18, 560, 44).Value = value;
    }

    static void AddSwitch(UiRect window, string label, float x, float y, bool isOn)
    {
        window.AddText(label, Theme.Label, Alignment.Left).Place(x, y, 260, 72);
        // The 2 centres the switch on its label in the same way: (72 - 68) / 2.
        window.AddSwitch().Place(x + 270, y + 2, 138, 68).On = isOn;
    }
}
