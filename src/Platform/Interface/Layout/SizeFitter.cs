namespace Platform;

public enum SizeFit { Free, Minimum, Preferred }

/// <summary>Makes its object as large as its content wants.</summary>
public sealed class SizeFitter : Component, ILayoutPlacer
{
    SizeFit width, height;

    public SizeFit Width
    {
        get => width;
        set
        {
            width = value;
            Mark();
        }
    }
    public SizeFit Height
    {
        get => height;
        set
        {
            height = value;
            Mark();
        }
    }

    public void Place(int axis)
    {
        var fit = axis == 0 ? width : height;
        if (fit == SizeFit.Free)
            return;

        var rect = (UiRect)Transform;
        var wanted = Layout.PreferredExtent(rect, axis);
        rect.SetSize(axis, fit == SizeFit.Minimum ? wanted.Minimum : wanted.Preferred);
    }

    protected override void OnEnabled() => Mark();

    void Mark() => Layout.MarkOf(this);
}
