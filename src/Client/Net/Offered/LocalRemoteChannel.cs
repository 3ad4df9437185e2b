using System.Text;
using Shared.Json;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Enums;

namespace Game.Net;

/// <summary>Offered to authors: answers the calls of the start without any server, after a while; knows no others.</summary>
public sealed class LocalRemoteChannel(TimerController timers, Lifetime lifetime, float delay, float jitter) : IChannel
{
    public Task<Response> Send(Request request)
    {
        object? answer = request.RequestObject switch
        {
            MetadataRequest => new MetadataResponse { UpdateRequirement = UpdateRequirement.Ok },
            GuestAuthenticationRequest => new AuthenticationResponse { AccessToken = Guid.NewGuid().ToString("N"), CharacterId = ObjectId.New() },
            RegistrationRequest => new RegistrationResponse(),
            ProfileRequest => new ProfileResponse(),
            _ => null,
        };

        var (status, body) = answer is null ? (ResponseStatusCode.NotFound, "") : (ResponseStatusCode.Ok, ProtocolJson.Write(answer));
        var completion = new TaskCompletionSource<Response>();
        var response = new Response(request, new Dictionary<string, string>(), Encoding.UTF8.GetBytes(body), status, isNetworkError: false);
        timers.Delay(lifetime, TimeSpan.FromSeconds(delay + Random.Shared.NextSingle() * jitter), () => completion.SetResult(response));
        return completion.Task;
    }
}
