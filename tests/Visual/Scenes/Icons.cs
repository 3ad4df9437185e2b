using Platform;

namespace Visual.Scenes;

/// <summary>All icons with their names.</summary>
sealed class Icons : VisualScene
{
    const int Columns = 9;

    public override void Build()
    {
        var canvas = UiRect.New("Canvas");
        canvas.Object.Add(new Canvas());
        UiRect.New("Back", canvas).Fill().Object.Add(new Image { Colour = Colour.Parse("#3D4291") });
        string[] names = [.. SpriteBook.Standard.Names.Where(name => SpriteBook.Standard[name] is { IsStretchable: false, Width: 100, Height: 100 })];
        for (var i = 0; i < names.Length; i++)
        {
            var cell = UiRect.New(names[i], canvas).Hang(Alignment.TopLeft, 8 + i % Columns * 118, -8 - i / Columns * 125, 118, 125);
            UiRect.New("Icon", cell).Hang(Alignment.Top, 0, -4, 84, 84).Object.Add(new Image { Sprite = Sprite.Of(names[i]) });
            UiRect.New("Name", cell).Hang(Alignment.Bottom, 0, 0, 114, 34).Object
                .Add(new Label { Text = names[i][(names[i].IndexOf('/') + 1)..], Style = new TextStyle(FontWeight.SemiBold, 17, Colour.White) });
        }
    }
}
