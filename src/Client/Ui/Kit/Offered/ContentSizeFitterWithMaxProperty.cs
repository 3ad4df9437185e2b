using Platform;

namespace Game.UI;

/// <summary>Offered to templates: makes its object as large as its content, up to a limit.</summary>
public sealed class ContentSizeFitterWithMaxProperty : Component, ILayoutPlacer, IResized
{
    public enum FitMode { Unconstrained = 0, MinSize = 1, PreferredSize = 2 }

    public FitMode horizontalFit
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }
    public FitMode verticalFit
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }
    public float HorizontalMaxSize { get; init; }
    public float VerticalMaxSize { get; init; }

    public void Place(int axis)
    {
        var (fit, limit) = axis == 0 ? (horizontalFit, HorizontalMaxSize) : (verticalFit, VerticalMaxSize);
        if (fit == FitMode.Unconstrained)
            return;

        var rect = (UiRect)Transform;
        var content = Layout.PreferredExtent(rect, axis);
        rect.SetSize(axis, Math.Min(limit, fit == FitMode.MinSize ? content.Minimum : content.Preferred));
    }

    public void OnResized()
    {
        if (ActiveAndEnabled)
            Layout.Mark((UiRect)Transform);
    }

    protected override void OnEnabled() => OnResized();
}
