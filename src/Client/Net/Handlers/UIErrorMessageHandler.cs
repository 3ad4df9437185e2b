using Platform;
using Shared.Types.Enums;

namespace Game.Net;

public sealed record UiErrorInfo(ResponseStatusCode ResponseCode, ErrorCode ErrorCode, Type ResponseType);

/// <summary>Tells the interface about calls. It reports a 401 as well, though the call may still succeed after a new sign-in.</summary>
public sealed class UIErrorMessageHandler : Handler
{
    Signal onSendRequest = null!, onReceiveResponse = null!;
    Signal<UiErrorInfo> onError = null!;

    public ISignalSubsribe OnSendRequest => onSendRequest;
    public ISignalSubsribe OnReceiveResponse => onReceiveResponse;
    public ISignalSubsribe<UiErrorInfo> OnError => onError;

    public void Init(Lifetime lifetime)
    {
        var own = lifetime.DefineNested().Lifetime;
        onSendRequest = new(own);
        onReceiveResponse = new(own);
        onError = new(own);
    }

    public override Task<Request> OnRequest(Request request)
    {
        Guard.Run(onSendRequest.Fire);
        return Task.FromResult(request);
    }

    public override Task<Response> OnReceive(Response response)
    {
        Guard.Run(onReceiveResponse.Fire);
        var isRepeated = response.Request.Flags.IsRepeated() && response.ResponseCode != ResponseStatusCode.BadRequest;
        if (response.ResponseCode != ResponseStatusCode.Ok && !isRepeated)
            Guard.Run(onError.Fire, new UiErrorInfo(response.ResponseCode, response.Error, response.ResponseType));
        return Task.FromResult(response);
    }
}
