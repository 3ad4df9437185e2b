using Platform;

namespace Visual.Scenes;

/// <summary>All styles, tags, alignments, wrapping and shrinking, and letters of other scripts.</summary>
sealed class Texts : InterfaceScene
{
    static readonly (string Name, TextStyle Style)[] styles =
    [
        ("Giant", Theme.Giant), ("Title", Theme.Title), ("Heading", Theme.Heading), ("Number 1 250", Theme.Number), ("Label", Theme.Label),
        ("Mark", Theme.Mark), ("Note", Theme.Note), ("Small", Theme.Small), ("1 024", Theme.Critical), ("248", Theme.Damage), ("+35", Theme.Healing),
    ];

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Texts");
        for (var i = 0; i < styles.Length; i++)
            screen.AddText(styles[i].Name, styles[i].Style).Place(30 + i % 4 * 255, 120 + i / 4 * 110, 250, 100);

        var paper = screen.AddPicture("panel/paper").Place(40, 470, 1000, 330).Rect;
        paper.AddText("Tags: <color=#C2571A>colour</color>, <color=purple>names</color>, <size=54>size</size> and <size=22>small</size>, "
            + "<color=#8A3FD1>one <color=green>in</color> another</color>, and <b>unknown ones</b> stay.", Theme.Paper, wraps: true).Place(30, 10, 940, 160);
        var literal = paper.AddText("Players write <color=red>as they like</color> <3", Theme.Paper).Place(30, 170, 940, 60);
        literal.Literal = true;
        paper.AddText("A long text on one line becomes smaller until it fits into the room that it has, down to 55 %", Theme.Paper).Place(30, 240, 940, 60);

        for (var i = 0; i < 9; i++)
            screen.AddPicture("panel/well").Place(40 + i % 3 * 336, 820 + i / 3 * 130, 326, 120).Rect
                .AddText($"{(Alignment)i}\ntwo lines", Theme.Label, (Alignment)i).Fill(10, 8, 10, 8);

        string[] scripts =
        [
            "Съешь ещё этих мягких булок", "Příliš žluťoučký kůň · Ångström · Ő", "Ελληνικά · Tiếng Việt", "שלום עולם · مرحبا بالعالم",
            "日本語のテキスト · 한국어", "Emoji 😀 👍🏽 ❤ ★ \U000F1234", "ไทย · हिन्दी · ქართული",
        ];
        for (var i = 0; i < scripts.Length; i++)
            screen.AddText(scripts[i], i % 2 == 0 ? Theme.Heading : Theme.Note with { Size = 44 }).Place(40, 1230 + i * 84, 1000, 76);
        screen.AddText("Unbreakablewordsbreakinside whentheyarelongerthanaline", Theme.Small, Alignment.TopLeft, wraps: true).Place(40, 1830, 300, 80);
    }
}
