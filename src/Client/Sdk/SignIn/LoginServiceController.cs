using Platform;

namespace PellucorSDK;

/// <summary>An outside service by which the player signs in. Its requests are handed out unsent.</summary>
public interface ILoginServiceController
{
    string GetServiceType();

    /// <summary>Asks the service for a proof. Never rejected: after a cancel or a failure it is resolved with none.</summary>
    IPromise<string?> GetLinkToken();

    IServerRequest<ServiceAuthResponseData> Auth(string linkToken);
    IServerRequest<UserServiceData> LinkService(string linkToken);
    IServerRequest<object> UnlinkService(string? serviceId);

    /// <summary>Signs the device out of the outside service.</summary>
    void SignOut();
}

public abstract class LoginServiceController(OverlayController overlay, string serviceType) : ILoginServiceController
{
    protected OverlayController Overlay => overlay;
    protected OrvellIdServer Server => overlay.OrvellIdService.Server;

    public string GetServiceType() => serviceType;
    public abstract IPromise<string?> GetLinkToken();
    public abstract IServerRequest<ServiceAuthResponseData> Auth(string linkToken);
    public abstract IServerRequest<UserServiceData> LinkService(string linkToken);
    public IServerRequest<object> UnlinkService(string? serviceId) => Server.UnlinkService(serviceId, serviceType);
    public virtual void SignOut() { }
}

/// <summary>Asks an outside service, and after a failure that may pass lets the player choose between asking again and giving up.</summary>
public abstract class LoginRequestController<T> : Promise<T>
{
    readonly IWindowManager windowManager;
    readonly Func<IPromise<T>> ask;
    readonly Predicate<T> offersRetry;

    /// <summary>Asks at once.</summary>
    protected LoginRequestController(IWindowManager windowManager, Func<IPromise<T>> ask, Predicate<T> offersRetry)
    {
        this.windowManager = windowManager;
        this.ask = ask;
        this.offersRetry = offersRetry;
        Send();
    }

    /// <summary>Lets the player cancel by a tap on the overlay, until the answer has come.</summary>
    protected static IPromise<T> CancelledByTap(IWindowManager windowManager, IPromise<T> answer, Action cancel)
    {
        var canvas = windowManager.Canvas;
        canvas.UpdateOverlayButtonVisibility(true);
        canvas.OverlayButtonClickEvent.Add(cancel);
        answer.Done(_ =>
        {
            canvas.UpdateOverlayButtonVisibility(false);
            canvas.OverlayButtonClickEvent.Remove(cancel);
        });
        return answer;
    }

    void Send() => ask().Done(answer =>
    {
        if (offersRetry(answer))
            windowManager.OpenNoConnectionWindow(cancelable: true, Send, () => Resolve(answer));
        else
            Resolve(answer);
    });
}

/// <summary>Which services a kind of device offers, in the order of their buttons.</summary>
public interface ISocialLoginFactory
{
    List<ILoginServiceController> CreateLoginControllers(OverlayController overlay);
}

public sealed class AndroidSocialLoginService : ISocialLoginFactory
{
    public List<ILoginServiceController> CreateLoginControllers(OverlayController overlay)
    {
        var settings = OrvellSettings.Instance;
        List<ILoginServiceController> services = [];
        if (settings.IsGoogleAuthAndroidEnabled)
            services.Add(new GoogleLoginServiceController(overlay, new GoogleSignInService(settings.GoogleClientId)));
        if (settings.IsGooglePlayAuthEnabled)
            services.Add(new GooglePlayLoginServiceController(overlay, new GooglePlayLoginService()));
        services.Add(new FacebookLoginServiceController(overlay));
        return services;
    }
}

public sealed class IosSocialLoginService : ISocialLoginFactory
{
    public List<ILoginServiceController> CreateLoginControllers(OverlayController overlay)
    {
        var settings = OrvellSettings.Instance;
        List<ILoginServiceController> services = [];
        if (settings.IsAppleAuthEnabled && Device.Kind == DeviceKind.Apple)
            services.Add(new AppleLoginServiceController(overlay, new AppleSignInService()));
        services.Add(new FacebookLoginServiceController(overlay));
        if (settings.IsGoogleAuthIosEnabled)
            services.Add(new GoogleLoginServiceController(overlay, new GoogleSignInService(settings.GoogleClientId)));
        return services;
    }
}

public sealed class EditorSocialLoginService : ISocialLoginFactory
{
    public List<ILoginServiceController> CreateLoginControllers(OverlayController overlay) => [new FacebookLoginServiceController(overlay)];
}
