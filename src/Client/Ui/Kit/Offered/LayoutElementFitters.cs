using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Offered to templates: asks a row or column for the size that the object's aspect fitter gives it.</summary>
public sealed class LayoutElementFitter : Component, IResized
{
    public void OnResized()
    {
        if (Transform is not UiRect rect || Object.Get<LayoutElement>() is not { } layout || Object.Get<AspectFitter>() is not { } fitter)
            return;

        if (fitter.Mode is AspectFit.WidthLeads or AspectFit.FitInParent)
            layout.Preferred = layout.Preferred with { Y = rect.Size.X / fitter.Ratio };
        else if (fitter.Mode == AspectFit.HeightLeads)
            layout.Preferred = layout.Preferred with { X = rect.Size.Y * fitter.Ratio };
    }

    protected override void OnWake() => OnResized();
}

/// <summary>Offered to templates: asks a row or column for the proportions of the object's sprite.</summary>
public sealed class LayoutElementFitterByImage : Component
{
    public enum Maindimension { Width = 0, Height = 1 }

    /// <summary>The side that is given; the other follows.</summary>
    public Maindimension MainDimension { get; init; }

    public void UpdateSize()
    {
        if (Transform is not UiRect rect || Object.Get<LayoutElement>() is not { } layout || Object.Get<Image>()?.Sprite is not { } sprite)
            return;

        layout.Preferred = MainDimension == Maindimension.Width
            ? layout.Preferred with { Y = rect.Size.X / sprite.AspectRatio() }
            : layout.Preferred with { X = rect.Size.Y * sprite.AspectRatio() };
    }

    protected override void OnWake() => UpdateSize();
}

/// <summary>Offered to templates: asks a row or column for as much room as the children reach over.</summary>
public sealed class LayoutElementResizeByChilds : Component
{
    public bool SetWidth { get; init; } = true;
    public bool SetHeight { get; init; } = true;
    public float MaxHeight { get; init; } = float.MaxValue;
    public bool IgnoreInactive { get; init; } = true;

    public void UpdateSize()
    {
        if (Object.Get<LayoutElement>() is not { } layout)
            return;

        var reach = Transform.Children.OfType<UiRect>()
            .Where(child => child.Object.Active || !IgnoreInactive)
            .Aggregate(Vector2.Zero, (most, child) => Vector2.Max(most, Vector2.Abs(child.Size - child.Anchored)));
        layout.Preferred = new(SetWidth ? reach.X : layout.Preferred.X, SetHeight ? Math.Min(reach.Y, MaxHeight) : layout.Preferred.Y);
    }

    protected override void OnWake() => UpdateSize();
}

/// <summary>Offered to templates: the proportions of a sprite.</summary>
public static class SpriteExtensions
{
    /// <summary>Width over height.</summary>
    public static float AspectRatio(this Sprite sprite) => sprite.Size.X / sprite.Size.Y;
}
