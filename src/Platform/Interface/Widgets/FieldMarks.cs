namespace Platform;

/// <summary>The caret of a text field, or the ground of its selected text. It lies on the field's label and is as large.</summary>
sealed class FieldMarks(Action resized) : Graphic
{
    List<Rect> areas = [];
    Colour tone;

    /// <summary>Areas count from the upper left corner, down.</summary>
    public void Set(List<Rect> areas, Colour tone)
    {
        this.areas = areas;
        this.tone = tone;
        Redraw();
    }

    internal override Rect Covered => Rect.Parent!.Object.Get<Label>()!.Covered;

    public override void OnResized() => resized();

    protected override void Build(DrawList list)
    {
        foreach (var area in areas)
        {
            var upright = new Rect(Rect.Local.Left + area.X, Rect.Local.Top - area.Y - area.Height, area.Width, area.Height);
            list.Add(new PictureItem { Area = upright, Top = tone, Bottom = tone });
        }
    }
}
