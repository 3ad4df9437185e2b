using Platform;

namespace Game.UI;

/// <summary>Offered to templates: colours the graphic beside it from its lowest point to its highest.</summary>
public sealed class CustomGradient : Component, IDrawEffect
{
    public Colour topColor = Colour.White, bottomColor = Colour.Black;

    public void SwapColors()
    {
        (topColor, bottomColor) = (bottomColor, topColor);
        Redraw();
    }

    public void Change(DrawList list)
    {
        if (list.Items.Count == 0)
            return;

        var bottom = list.Items.Min(item => item.Area.Y);
        var height = list.Items.Max(item => item.Area.Y + item.Area.Height) - bottom;
        foreach (var item in list.Items)
        {
            item.Bottom = At(item.Area.Y);
            item.Top = At(item.Area.Y + item.Area.Height);
        }

        Colour At(float y) => height > 0 ? Colour.Lerp(bottomColor, topColor, (y - bottom) / height) : topColor;
    }

    protected override void OnEnabled() => Redraw();
    protected override void OnDisabled() => Redraw();

    void Redraw() => Object.Get<Graphic>()?.Redraw();
}
