using System.Numerics;
using Platform;

namespace Visual.Scenes;

/// <summary>Every widget in all its states; they can be played with.</summary>
sealed class Widgets : InterfaceScene
{
    static readonly string[] colours = ["gold", "green", "blue", "violet", "red", "gray"];

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Widgets");
        AddButtons(screen);
        AddToggles(screen);
        AddValues(screen);
        AddFields(screen);
        AddMarks(screen);
    }

    /// <summary>In rest, held, and disabled.</summary>
    static void AddButtons(UiRect screen)
    {
        for (var i = 0; i < colours.Length; i++)
        {
            var x = 40 + i * 168;
            screen.AddButton(colours[i], colours[i], Theme.Label).Place(x, 130, 156, 96);
            var held = screen.AddButton(colours[i], "held", Theme.Label).Place(x, 242, 156, 96);
            held.OnPressed(new PointerInfo());
            var disabled = screen.AddButton(colours[i], "off", Theme.Label, i % 2 == 0 ? "currency/crystal" : null).Place(x, 354, 156, 96);
            disabled.Interactable = false;
        }
        screen.AddButton("blue", "", icon: "glyph/pause").Place(560, 490, 116, 116);
        screen.AddButton("gold", "A label that is much too long", icon: "currency/advert").Place(700, 490, 340, 116);
    }

    static void AddToggles(UiRect screen)
    {
        screen.AddSwitch().Place(60, 660, 138, 68);
        screen.AddSwitch().Place(220, 660, 138, 68).On = true;
        var group = screen.AddPart("Group").Object.Add<ToggleGroup>();
        for (var i = 0; i < 3; i++)
            screen.AddTab(group, $"Tab {i + 1}").Place(440 + i * 200, 640, 190, 92).On = i == 1;
        screen.AddPanel("panel/card").Place(420, 728, 620, 24);
    }

    static void AddValues(UiRect screen)
    {
        screen.AddSlider().Place(80, 800, 420, 44).Value = 0.3f;
        var disabled = screen.AddSlider().Place(80, 890, 420, 44);
        disabled.Value = 1;
        disabled.Interactable = false;
        var range = screen.AddRangeSlider().Place(580, 800, 420, 44);
        (range.High, range.Low) = (0.8f, 0.25f);
        string[] bars = ["gold", "green", "red", "blue"];
        for (var i = 0; i < bars.Length; i++)
            screen.AddBar(bars[i]).Place(580 + i % 2 * 220, 880 + i / 2 * 50, 200, 40).Show(0.2f + i * 0.2f, i == 2 ? 0.15f : 0);
    }

    static void AddFields(UiRect screen)
    {
        screen.AddField("A hint").Place(60, 1010, 460, 80);
        screen.AddField("").Place(560, 1010, 460, 80).Text = "Written <b>as it is</b>";
        var chosen = screen.AddField("").Place(60, 1110, 460, 80);
        chosen.Text = "A long text that has moved so that its end shows";
        var many = screen.AddField("", manyLines: true).Place(560, 1110, 460, 180);
        many.Text = "Several lines, which break at the edge of the field\nor where the player wants";
        many.Focused = true;
    }

    static void AddMarks(UiRect screen)
    {
        screen.AddBadge("red", "3", 100, 1260);
        screen.AddBadge("green", "New", 200, 1260);
        screen.AddBadge("blue", "Worn already", 360, 1260);
        screen.AddNumberPill("currency/gold", "128.4K", 90, 1330, 220);
        screen.AddNumberPill("currency/energy", "15/20", 380, 1330, 220);
        var window = screen.AddWindow("A window").Place(60, 1440, 460, 420).Rect;
        window.AddCloseButton();
        window.AddPicture("panel/paper").Place(34, 110, 392, 110);
        window.AddPicture("panel/well").Place(34, 240, 392, 140);
        var faded = screen.AddWindow("Faded group").Place(560, 1440, 460, 420);
        faded.Object.Add(new CanvasGroup { Alpha = 0.5f, Interactable = false });
        faded.Rect.AddButton("green", "Off").Place(110, 150, 240, 110);
        var turned = faded.Rect.AddPicture("currency/crystal").CentreAt(230, 330, 120);
        turned.Rect.LocalEuler = new Vector3(0, 0, 30);
        turned.Rect.LocalScale = new Vector3(-1, 1, 1);
    }
}
