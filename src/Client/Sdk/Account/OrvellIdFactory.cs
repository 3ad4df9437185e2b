using Game;
using Platform;

namespace PellucorSDK;

/// <summary>Makes the parts of the account service.</summary>
public interface IOrvellIdFactory
{
    OrvellIdLocalStorage CreateLocalStorage(bool isProduction);
    OrvellIdServer CreateServer(short applicationId, bool isProduction);
    ICanvasManager CreateCanvasManager();
    IUserAppsService CreateUserAppsService();
    ISocialLoginFactory CreateSocialLoginFactory();
}

public sealed class OrvellIdFactory : IOrvellIdFactory
{
    public OrvellIdLocalStorage CreateLocalStorage(bool isProduction) => new(isProduction);

    public OrvellIdServer CreateServer(short applicationId, bool isProduction) =>
        new(isProduction ? SettingsHelper.OrvellIdUrl : SettingsHelper.OrvellIdTestUrl, applicationId, new OrvellIdServerRequestFactory());

    public ICanvasManager CreateCanvasManager() => new CanvasManager();

    public IUserAppsService CreateUserAppsService() => Device.Kind switch
    {
        DeviceKind.Android => new UserAppsAndroidService(),
        DeviceKind.Apple => new UserAppsIosService(),
        _ => new UserAppsEditorService(),
    };

    public ISocialLoginFactory CreateSocialLoginFactory() => Device.Kind switch
    {
        DeviceKind.Android => new AndroidSocialLoginService(),
        DeviceKind.Apple => new IosSocialLoginService(),
        _ => new EditorSocialLoginService(),
    };
}
