using System.Numerics;

namespace Platform;

public enum AspectFit { None, WidthLeads, HeightLeads, FitInParent, CoverParent }

/// <summary>Offered to templates: keeps the proportion of width to height.</summary>
public sealed class AspectFitter : Component, ILayoutPlacer, IResized
{
    AspectFit mode;
    float ratio = 1;
    bool isFitting;

    public AspectFit Mode
    {
        get => mode;
        set
        {
            mode = value;
            Fit();
        }
    }

    /// <summary>Width divided by height.</summary>
    public float Ratio
    {
        get => ratio;
        set
        {
            ratio = Math.Max(0.001f, value);
            Fit();
        }
    }

    public void Place(int axis)
    {
        if (axis == 1)
            Fit();
    }

    public void OnResized() => Fit();

    protected override void OnEnabled() => Fit();

    void Fit()
    {
        if (isFitting || mode == AspectFit.None || Object?.Transform is not UiRect rect)
            return;

        isFitting = true;
        if (mode == AspectFit.WidthLeads)
            rect.SetSize(1, rect.Size.X / ratio);
        else if (mode == AspectFit.HeightLeads)
            rect.SetSize(0, rect.Size.Y * ratio);
        else if (rect.Parent is UiRect above)
        {
            var room = above.Size;
            var widthLeads = room.X / ratio <= room.Y == (mode == AspectFit.FitInParent);
            rect.AnchorMin = Vector2.Zero;
            rect.AnchorMax = Vector2.One;
            rect.Anchored = Vector2.Zero;
            rect.SetSize(0, widthLeads ? room.X : room.Y * ratio);
            rect.SetSize(1, widthLeads ? room.X / ratio : room.Y);
        }
        isFitting = false;
    }
}
