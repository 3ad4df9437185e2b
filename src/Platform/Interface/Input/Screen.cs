namespace Platform;

public enum ScreenOrientation { Portrait = 1, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp }

/// <summary>The window as the game sees it. What only phones have can be set, to try layouts.</summary>
public static class Screen
{
    static (int Width, int Height, Rect SafeArea, ScreenOrientation Orientation) last;
    static Rect? safeArea;

    public static int Width => FrameLoop.Host.Width;
    public static int Height => FrameLoop.Host.Height;
    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.Portrait;

    /// <summary>Frames a second; -1 is the display's own number.</summary>
    public static int FrameRate { get; set; } = -1;

    /// <summary>0 is the simplest drawing, 2 the richest.</summary>
    public static int Quality
    {
        get;
        set
        {
            var before = field;
            field = Math.Clamp(value, 0, 2);
            if (field != before)
                Guard.Raise(QualityChanged);
        }
    } = 2;

    public static event Action? QualityChanged;

    /// <summary>The pixels that no notch or rounded corner hides; the whole window until it is set.</summary>
    public static Rect SafeArea { get => safeArea ?? new Rect(0, 0, Width, Height); set => safeArea = value; }

    public static bool KeyboardShown { get; set; }
    public static bool KeepAwake { get; set; }

    /// <summary>Size, safe area or orientation are others than in the frame before.</summary>
    public static event Action? Changed;

    /// <summary>Saves what shows now as a PNG file. Without a window, cameras and what they see are left out.</summary>
    public static void Save(string pngPath) => FrameLoop.Host.SavePicture(pngPath);

    internal static void Reset()
    {
        QualityChanged = null;
        Changed = null;
        safeArea = null;
        Orientation = ScreenOrientation.Portrait;
        FrameRate = -1;
        Quality = 2;
        KeyboardShown = false;
        KeepAwake = false;
        last = (Width, Height, SafeArea, Orientation);
    }

    internal static void Watch()
    {
        var now = (Width, Height, SafeArea, Orientation);
        if (now == last)
            return;

        last = now;
        Canvas.FitAll();
        Guard.Raise(Changed);
    }
}
