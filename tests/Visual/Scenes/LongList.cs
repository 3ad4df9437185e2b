using Platform;

namespace Visual.Scenes;

/// <summary>A scroll view with 1,000 rows, of which one changes in every frame.</summary>
sealed class LongList : InterfaceScene
{
    protected override void Build(UiRect screen)
    {
        AddGround(screen, "1,000 rows");
        var window = screen.AddPanel("panel/well").Place(36, 130, 1008, 1740).Rect;
        var view = window.AddList(padding: new Margins(16)).Fill(10, 10, 60, 10);
        view.VerticalBar = AddBar(window);
        for (var i = 0; i < 1000; i++)
            AddRow(view.Content, i);
        window.Object.Add(new Counting(view.Content.Children[5].Object.Get<Label>(Find.Children)!));
    }

    static void AddRow(UiRect content, int i)
    {
        var row = content.AddPanel("panel/card").PreferredSize(height: 130).Rect;
        row.AddIcon(i % 3 == 0 ? "chest/epic" : i % 3 == 1 ? "menu/trophy" : "item/weapon/bow", 80, 62, 100);
        row.AddText($"Row {i + 1}", Theme.Heading, Alignment.Left).Place(160, 10, 400, 64);
        row.AddText("What it holds", Theme.Note, Alignment.Left).Place(160, 70, 400, 44);
        row.AddButton("green", $"{i * 7 + 10}", Theme.Number, "currency/gold").Place(640, 16, 240, 96);
    }

    static ScrollBar AddBar(UiRect window)
    {
        var track = window.AddPanel("bar/track").Anchor(Alignment.Right, -16, 0, 30, 1680);
        var handle = track.Rect.AddPart("Inside").Fill(4, 4, 4, 4).AddPicture("bar/fill-blue").Fill().Rect;
        return track.Object.Add(new ScrollBar { Handle = handle });
    }

    sealed class Counting(Label label) : Component, IUpdate
    {
        public void Update() => label.Text = $"Frame {Clock.Frame}";
    }
}
