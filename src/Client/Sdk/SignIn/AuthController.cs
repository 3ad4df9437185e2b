namespace PellucorSDK;

/// <summary>Stands for an outside account that belongs to no user yet. A sign-in by e-mail that carries the token links the account.</summary>
public sealed record AuthLinkToken(string serviceType, string value);

public interface IAuthControllerListener
{
    void StartAuthLoading();
    void FinishAuthLoading();
    void AuthSuccess(UserResponseData userResponseData);
    void ServiceNotLinked(AuthLinkToken linkToken);
}

/// <summary>Signs in through the outside service whose button is pressed, one attempt at a time.</summary>
public sealed class AuthController(OverlayController overlay, IAuthView view, IAuthControllerListener listener)
{
    bool isEnabled;

    public bool IsBusy { get; private set; }

    public void Enable()
    {
        isEnabled = true;
        view.UpdateServiceButtonVisibility(overlay.GetSupportedLoginServices());
        view.ConnectViaServiceButtonClickEvent.Add(Connect);
    }

    public void Disable()
    {
        isEnabled = false;
        view.ConnectViaServiceButtonClickEvent.Remove(Connect);
    }

    public void UpdateVisibility(bool value) => view.UpdateVisibility(value);

    void Connect(string serviceType)
    {
        if (IsBusy || overlay.GetLoginServiceControllerByType(serviceType) is not { } service)
            return;

        IsBusy = true;
        view.StartServiceAuthLoading(serviceType);
        listener.StartAuthLoading();
        service.GetLinkToken().Done(token =>
        {
            if (token == null || !isEnabled)
                Finish(serviceType, null);
            else
                overlay.CreateServerRequestController(new SocialServerRequestDecorator<ServiceAuthResponseData>(service.Auth(token), service))
                    .Done(response => Finish(serviceType, response.data));
        });
    }

    void Finish(string serviceType, ServiceAuthResponseData? answer)
    {
        IsBusy = false;
        view.FinishServiceAuthLoading(serviceType);
        listener.FinishAuthLoading();
        if (!isEnabled)
            return;

        if (answer?.token != null)
            listener.AuthSuccess(answer);
        else if (answer?.linkToken is { } linkToken)
            listener.ServiceNotLinked(new(serviceType, linkToken));
    }
}
