using Game.Net;
using Platform;
using Shared.Protocol.Identity;

namespace Game;

public enum SocialPlatformKind { None = 0, GooglePlay = 1, GameCenter = 2, Facebook = 3, Orvell = 4 }

/// <summary>Signs the player in to one outside service, and shows that sign-in to the game's server.</summary>
public interface ISocialPlatformProvider
{
    SocialPlatformKind SocialPlatformKind { get; }

    /// <summary>Somebody has signed in during this run.</summary>
    bool Authenticated { get; }

    /// <summary>The game account is linked to this service.</summary>
    bool IsLinked { get; }

    ISignalSubsribe OnSuccess { get; }
    ISignalSubsribe OnFailed { get; }

    /// <summary>The player has closed the sign-in; neither of the other signals fires then.</summary>
    ISignalSubsribe OnCancel { get; }

    string? UserId { get; }

    /// <summary>The proof that the server checks; never logged.</summary>
    string? Token { get; }

    void Authenticate();

    /// <summary>The next attempt asks again who the player is.</summary>
    void Forget();

    /// <summary>Links the service, also away from another game account.</summary>
    IAsyncResponse<SocialConnectResponse> LinkAccount();

    /// <summary>Asks to which game account the service leads, and changes nothing.</summary>
    IAsyncResponse<SocialConnectResponse> CheckLinkAccount();
}

/// <summary>The provider of the device's own game service.</summary>
public interface INativeSocialProvider : ISocialPlatformProvider;

public abstract class SocialPlatformProvider : Controller, ISocialPlatformProvider
{
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly ServerAuthorizationModel authorization = null!;

    Signal onSuccess = null!, onFailed = null!, onCancel = null!;

    public abstract SocialPlatformKind SocialPlatformKind { get; }
    public abstract bool IsLinked { get; }
    public virtual bool Authenticated { get; private set; }
    public virtual string? UserId { get; private set; } = "";
    public virtual string? Token { get; private set; } = "";
    public ISignalSubsribe OnSuccess => onSuccess;
    public ISignalSubsribe OnFailed => onFailed;
    public ISignalSubsribe OnCancel => onCancel;

    protected ServerAuthorizationModel Authorization => authorization;

    public abstract void Authenticate();
    public void Forget() => Authenticated = false;
    public IAsyncResponse<SocialConnectResponse> LinkAccount() => Connect(isCheckOnly: false);
    public IAsyncResponse<SocialConnectResponse> CheckLinkAccount() => Connect(isCheckOnly: true);

    protected abstract IAsyncResponse<SocialConnectResponse> Connect(bool isCheckOnly);

    protected override void OnPreinitialize()
    {
        onSuccess = new(Lifetime);
        onFailed = new(Lifetime);
        onCancel = new(Lifetime);
    }

    protected IAsyncResponse<SocialConnectResponse> Send(SocialConnectRequest request, bool isCheckOnly)
    {
        request.Override = !isCheckOnly;
        request.IsCheckOnly = isCheckOnly;
        return rpc.Rpc.Request(request);
    }

    /// <summary>Calls back with the service's answer. A question that is still open goes with the run that asked it.</summary>
    protected void Await(Operation<SignInAnswer> asking, Action<SignInAnswer> onAnswer)
    {
        var open = Lifetime.DefineNested();
        open.Lifetime.AddAction(asking.Stop);
        asking.Finished += () =>
        {
            open.Terminate();
            onAnswer(asking.Result!);
        };
    }

    protected void SignedIn(string? userId, string token)
    {
        UserId = userId;
        Token = token;
        Authenticated = true;
        Succeed();
    }

    protected void Succeed() => onSuccess.Fire();
    protected void Fail() => onFailed.Fire();
    protected void Cancel() => onCancel.Fire();
}
