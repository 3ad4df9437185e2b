namespace Platform;

/// <summary>Gives an element its place and returns it, so that templates read as one line for each thing.</summary>
public static class Placing
{
    /// <summary>From the upper left corner of the parent, down. It turns and grows about its middle.</summary>
    public static T Place<T>(this T part, float x, float y, float width, float height) where T : Component
    {
        var rect = (UiRect)part.Transform;
        rect.Anchor(Alignment.TopLeft, x, y, width, height);
        rect.Pivot = new(0.5f);
        rect.Anchored = new(x + width / 2, -y - height / 2);
        return part;
    }

    /// <summary>Centred at a point that counts from the upper left corner of the parent, down.</summary>
    public static T CentreAt<T>(this T part, float x, float y, float size) where T : Component => part.Place(x - size / 2, y - size / 2, size, size);

    /// <summary>
    /// Puts a point of the part, such as its upper right corner, at a distance from the same point of its parent, to the right and down.
    /// </summary>
    public static T Anchor<T>(this T part, Alignment at, float x, float y, float width, float height) where T : Component
    {
        ((UiRect)part.Transform).Anchor(at, x, y, width, height);
        return part;
    }

    /// <summary>All over the parent, less the margins.</summary>
    public static T Fill<T>(this T part, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Component
    {
        ((UiRect)part.Transform).Fill(new Margins(left, top, right, bottom));
        return part;
    }

    /// <summary>Its size in a row or column; a negative side is left to its content. <paramref name="share"/> is its part of the spare width.</summary>
    public static T PreferredSize<T>(this T part, float width = -1, float height = -1, float share = -1) where T : Component
    {
        part.Object.Add(new LayoutElement { Preferred = new(width, height), Minimum = new(width, height), Flexible = new(share, -1) });
        return part;
    }
}
