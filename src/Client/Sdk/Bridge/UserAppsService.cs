using Platform;

namespace PellucorSDK;

/// <summary>One of the maker's applications. <c>platformId</c> is its package name in the store; an application that is not out yet has none.</summary>
public sealed record UserApplicationData(short id, string? title, string? platformId, bool isRegistered, string? iconUrl);

/// <summary>Finds and opens the maker's other applications.</summary>
public interface IUserAppsService
{
    bool IsAppInstalled(UserApplicationData application);
    void OpenApp(UserApplicationData application);
}

public sealed class UserAppsAndroidService : IUserAppsService
{
    public bool IsAppInstalled(UserApplicationData application) => NativeManager.IsAppInstalled(application.platformId ?? "");

    public void OpenApp(UserApplicationData application)
    {
        if (IsAppInstalled(application))
            NativeManager.OpenInstalledApp(application.platformId!);
        else
            UserAppsEditorService.OpenStorePage(application);
    }
}

public sealed class UserAppsIosService : IUserAppsService
{
    public bool IsAppInstalled(UserApplicationData application) => true;
    public void OpenApp(UserApplicationData application) { }
}

public sealed class UserAppsEditorService : IUserAppsService
{
    public bool IsAppInstalled(UserApplicationData application) => false;
    public void OpenApp(UserApplicationData application) => OpenStorePage(application);

    /// <summary>The name comes from a server, so it must not be able to change the link.</summary>
    internal static void OpenStorePage(UserApplicationData application) =>
        Device.Open("https://play.google.com/store/apps/details?id=" + Uri.EscapeDataString(application.platformId ?? ""));
}
