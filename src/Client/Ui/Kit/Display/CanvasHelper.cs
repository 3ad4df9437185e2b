using System.Numerics;
using Platform;

namespace Game.UI;

/// <summary>Keeps a rectangle inside the screen's safe area, and gives the canvas beside it back the height that is cut off.</summary>
public sealed class CanvasHelper : Component
{
    (ScreenOrientation Orientation, Rect SafeArea, Vector2 Size) last;
    Canvas canvas = null!;
    Vector2 reference;

    public required UiRect SafeAreaTransform { get; init; }

    public UiEvent onOrientationChange { get; } = new();
    public UiEvent onResolutionChange { get; } = new();

    public bool isLandscape => Screen.Orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;
    public Vector2 ReferenceResolution => canvas.Reference;
    public Rect SafeArea => Screen.SafeArea;

    /// <summary>The safe area is cut at the top.</summary>
    public bool HaveShift => SafeAreaTransform.AnchorMax.Y < 1;

    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    protected override void OnWake()
    {
        canvas = Object.Get<Canvas>()!;
        reference = canvas.Reference;
        last = (Screen.Orientation, SafeArea, ScreenSize);
        Screen.Changed += OnScreenChanged;
        Apply();
    }

    protected override void OnDestroyed() => Screen.Changed -= OnScreenChanged;

    void OnScreenChanged()
    {
        var (orientation, safeArea, size) = last;
        last = (Screen.Orientation, SafeArea, ScreenSize);
        Apply();
        if (safeArea != SafeArea)
            Report($"Safe Area changed from {safeArea} to {SafeArea.Size}");
        if (orientation != Screen.Orientation)
        {
            Report($"Orientation changed from {orientation} to {Screen.Orientation}");
            onOrientationChange.Raise();
        }
        else if (size != ScreenSize)
        {
            Report($"Resolution changed from {size} to ({Screen.Width}, {Screen.Height})");
            onResolutionChange.Raise();
        }
    }

    void Apply()
    {
        var (min, max) = (SafeArea.Corner / ScreenSize, (SafeArea.Corner + SafeArea.Size) / ScreenSize);
        if (!float.IsFinite(min.X + min.Y + max.X + max.Y))
            return;

        SafeAreaTransform.AnchorMin = min;
        SafeAreaTransform.AnchorMax = max;
        canvas.Reference = reference + new Vector2(0, Screen.Height - SafeArea.Height);
    }

    void Report(string change) => Log.Write(LogType.Log, $"{change} at {Clock.Now}", this);
}

/// <summary>Makes the helper of the game's interface known.</summary>
public sealed class MainCanvasHelperManager : Component
{
    public static MainCanvasHelperManager? Instance { get; private set; }

    public CanvasHelper? MainHelper => Object.Get<CanvasHelper>();

    protected override void OnWake() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }
}

/// <summary>Lets a background that fills the safe area reach the edges of a screen with a notch.</summary>
public sealed class BackgroundShiftScaler : RectTransformBehaviour
{
    protected override void OnEnabled()
    {
        if (MainCanvasHelperManager.Instance?.MainHelper is not { HaveShift: true } helper)
            return;

        var unitsPerPixel = helper.ReferenceResolution.Y / Screen.Height;
        var (below, above) = (helper.SafeArea.Y, Screen.Height - helper.SafeArea.Y - helper.SafeArea.Height);
        rectTransform.Anchored = new(0, (above - below) / 2 * unitsPerPixel);
        rectTransform.SizeDelta = new(0, (above + below) * unitsPerPixel);
    }
}
