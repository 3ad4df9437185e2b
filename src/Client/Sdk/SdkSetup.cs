using Platform;

namespace PellucorSDK;

/// <summary>The SDK outlasts every restart of the game; it begins with the program.</summary>
public static class SdkSetup
{
    public static void Install()
    {
        NativeClass.StandIn(Pellucor.AndroidClassPath, new NativeStandIn().Answer);
        OrvellSettings.Instance = new();
        Pellucor.Reset();
        RemoteConfigs.Reset();
        OrvellId.Reset();
        LocalizationManager.Install();
        OverlayTemplates.Register();
    }
}
