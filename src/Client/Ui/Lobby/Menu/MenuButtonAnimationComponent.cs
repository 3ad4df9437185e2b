using System.Numerics;
using Platform;

namespace Game.UI.Views;

/// <summary>A button of the dock. That of the current page rises and grows.</summary>
public sealed class MenuButtonAnimationComponent : Component, IPageButton
{
    const float Seconds = 0.25f, IconSize = 150, RestingScale = 0.72f, Rise = 35, GroundRise = 200;

    UiRect ground = null!, icon = null!;
    Label label = null!;
    bool isActive;

    /// <summary>Where a badge sits.</summary>
    public UiRect Corner { get; private init; } = null!;

    public static MenuButtonAnimationComponent Add(UiRect dock, MenuPageType page, string sprite, Action onClick)
    {
        var count = Enum.GetValues<MenuPageType>().Length;
        var root = dock.AddPart($"{page} page").Fill();
        (root.AnchorMin, root.AnchorMax) = (new((float)page / count, 0), new(((float)page + 1) / count, 1));
        root.Object.Add<Blank>();
        root.Object.Add<Button>().Clicked.Wire(onClick);
        var button = new MenuButtonAnimationComponent
        {
            ground = root.AddPicture("dock/page").Fill(-12, -34, -12, -28).Rect,
            icon = root.AddPicture(sprite).Anchor(Alignment.Top, 0, 0, IconSize, IconSize).Rect,
            label = root.AddText(() => ScriptLocalization.Get($"Menu_{page}"), Theme.Heading).AlongBottom(8, 56),
            Corner = root.AddPart("Corner").Anchor(Alignment.Top, 30, 14, 84, 84),
        };
        button.icon.Pivot = new(0.5f);
        button.Show(0);
        return root.Object.Add(button);
    }

    public void AnimateOnValueChanged(bool isCurrent)
    {
        if (isCurrent == isActive)
            return;

        isActive = isCurrent;
        Motions.KillAll(this);
        Motions.Value(isActive ? 0f : 1f, isActive ? 1f : 0f, Seconds, Show, this).Ease(isActive ? Ease.OutBack : Ease.OutCubic).On(MotionClock.Real);
    }

    void Show(float share)
    {
        ground.Object.Active = share > 0;
        ground.Anchored = new(0, 3 - GroundRise * (1 - Math.Min(1, share)));
        icon.Anchored = new(0, -70 + Rise * share);
        icon.LocalScale = new Vector3(float.Lerp(RestingScale, 1, share));
        label.Rect.LocalScale = new Vector3(float.Lerp(RestingScale, 1, share));
    }
}
