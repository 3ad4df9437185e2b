using Platform;

namespace PellucorSDK;

public interface ICanvasManager
{
    IWindowManager GetCurrentWindowManager();
}

/// <summary>Each orientation has its own canvas and windows. The flatter the screen, the fewer sign-in buttons fit below the address.</summary>
public sealed class CanvasManager : ICanvasManager
{
    WindowManager? landscapeWindowManager, portraitWindowManager;

    static float Ratio => Screen.Width / (float)Screen.Height;

    public IWindowManager GetCurrentWindowManager() => WindowAnimatorController.IsPortraitOrientation
        ? portraitWindowManager ??= new(new ResourceMapperPortrait(), SplitsInPortrait)
        : landscapeWindowManager ??= new(new ResourceMapperLandscape(), SplitsInLandscape);

    static bool SplitsInLandscape(int serviceCount) => serviceCount switch { 1 => Ratio > 1.5f, 2 => Ratio > 1.35f, _ => true };
    static bool SplitsInPortrait(int serviceCount) => serviceCount switch { 1 => Ratio > 0.6f, 2 => Ratio > 0.53f, 3 => Ratio > 0.48f, _ => true };
}
