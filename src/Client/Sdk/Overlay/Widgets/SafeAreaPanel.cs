using System.Numerics;
using Platform;

namespace PellucorSDK;

/// <summary>Keeps its content clear of notches and rounded corners. Left and right count only on a screen that is turned on its side.</summary>
public sealed class SafeAreaPanel : Component, IUpdate
{
    (Rect SafeArea, ScreenOrientation Orientation, int Width, int Height) last;

    // "Lsr" and "Lsl" are the two landscape orientations, right and left.
    public bool ConformLeftLsr { get; init; } = true;
    public bool ConformLeftLsl { get; init; } = true;
    public bool ConformRightLsr { get; init; } = true;
    public bool ConformRightLsl { get; init; } = true;
    public bool ConformTop { get; init; } = true;
    public bool ConformBottom { get; init; } = true;

    public void Update() => Refresh();

    public void Refresh()
    {
        var now = (Screen.SafeArea, Screen.Orientation, Screen.Width, Screen.Height);
        if (now == last || Transform is not UiRect)
            return;

        last = now;
        ApplySafeArea(now.SafeArea, now.Orientation, now.Width, now.Height);
    }

    public void ApplySafeArea(Rect safeArea, ScreenOrientation orientation, float screenWidth, float screenHeight)
    {
        var panel = (UiRect)Transform;
        var root = panel;
        while (root.Parent is UiRect parent)
            root = parent;

        var (conformLeft, conformRight) = orientation switch
        {
            ScreenOrientation.LandscapeRight => (ConformLeftLsr, ConformRightLsr),
            ScreenOrientation.LandscapeLeft => (ConformLeftLsl, ConformRightLsl),
            _ => (false, false),
        };
        float Across(bool conforms, float pixels) => conforms ? MathF.Ceiling(root.Size.X * pixels / screenWidth) : 0;
        float Up(bool conforms, float pixels) => conforms ? MathF.Ceiling(root.Size.Y * pixels / screenHeight) : 0;

        panel.Lower = new Vector2(Across(conformLeft, safeArea.Corner.X), Up(ConformBottom, safeArea.Corner.Y));
        panel.Upper = new Vector2(Across(conformRight, safeArea.UpperCorner.X - screenWidth), Up(ConformTop, safeArea.UpperCorner.Y - screenHeight));
    }

    protected override void OnWake()
    {
        if (Transform is UiRect)
            return;

        Log.Write(LogType.Error, $"Cannot apply safe area - no RectTransform found on {Object.Name}");
        Scene.Destroy(Object);
    }
}
