using Platform;

namespace PellucorSDK;

/// <summary>What the account service asks of the native library; it need not have been started.</summary>
public static class NativeManager
{
    static NativeClass Native => new(Pellucor.AndroidClassPath);

    public static string? GetDeviceId() => Native.Call<string>(MethodNames.GetDeviceId);
    public static string? GetAdvertiseId() => Native.Call<string>(MethodNames.GetAdvertiseId);
    public static bool IsAppInstalled(string packageName) => Native.Call<bool>(MethodNames.IsAppInstalled, packageName);
    public static void OpenInstalledApp(string packageName) => Native.Call(MethodNames.OpenInstalledApp, packageName);
}
