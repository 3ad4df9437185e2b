namespace Platform;

/// <summary>A large picture that is painted once for its size in the window: what lies behind a screen.</summary>
public sealed class PaintedImage : Graphic
{
    Texture? texture;

    /// <summary>Paints in canvas units; called again when the picture is shown larger or smaller.</summary>
    public required Action<Backdrop> Paint { get; init; }

    protected override void Build(DrawList list)
    {
        // Its own scale does not count: that changes while a window springs open.
        var scale = Canvas.Above(Rect)?.ScaleFactor ?? 1;
        var (width, height) = ((int)MathF.Round(Rect.Size.X * scale), (int)MathF.Round(Rect.Size.Y * scale));
        if (width <= 0 || height <= 0)
            return;
        if (texture?.Width != width || texture.Height != height)
        {
            Scene.Destroy(texture);
            texture = PaintAt(width, height, scale);
        }
        list.Add(new PictureItem { Area = Rect.Local, Texture = texture });
    }

    /// <summary>A window that keeps its proportions changes no size in canvas units, but the pixels that they take.</summary>
    protected override void OnEnabled()
    {
        Screen.Changed += Redraw;
        Redraw();
    }

    protected override void OnDisabled() => Screen.Changed -= Redraw;

    protected override void OnDestroyed() => Scene.Destroy(texture);

    Texture PaintAt(int width, int height, float scale)
    {
        var painting = new Painting(width, height, canvas =>
        {
            canvas.Scale(scale);
            Paint(new Backdrop(canvas, Rect.Size.X, Rect.Size.Y));
        });
        Painting.Finish([painting]);
        return new Texture(width, height, painting.Pixels) { IsPremultiplied = true, IsOnlyShown = true };
    }
}
