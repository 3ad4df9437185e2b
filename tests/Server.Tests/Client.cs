using System.Net.Http;
using System.Reflection;
using System.Text;
using Shared.Json;
using Shared.Protocol;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Types;
using Shared.Types.Dtos;

namespace Server.Tests;

/// <summary>Speaks to a server over HTTP, as any program could.</summary>
sealed class Client(string address) : IDisposable
{
    readonly HttpClient http = new() { Timeout = TimeSpan.FromSeconds(20) };

    public string? Token { get; set; }
    public RegistrationResponse Account { get; private set; } = new();

    public static async Task<Client> SignIn(string address, string device = "a device")
    {
        var client = new Client(address);
        client.Account = await client.Ask(new RegistrationRequest { DeviceId = device });
        client.Token = (await client.Ask(new GuestAuthenticationRequest { AccountId = client.Account.AccountId, Secret = client.Account.Secret })).AccessToken;
        return client;
    }

    /// <summary>The status and the body, whatever they are.</summary>
    public async Task<(int Status, string Body)> Post(object request, string contentType = "application/json", string? body = null)
    {
        var call = request.GetType().GetCustomAttribute<HttpCallAttribute>()!;
        using var message = new HttpRequestMessage(System.Net.Http.HttpMethod.Post, $"{address}/{call.Service}/api/{call.Version}{call.Path}".ToLowerInvariant());
        message.Content = new StringContent(body ?? ProtocolJson.Write(request), Encoding.UTF8, contentType);
        if (Token is not null) message.Headers.Authorization = new("Bearer", Token);
        using var answer = await http.SendAsync(message);
        return ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync());
    }

    public async Task<TResponse> Ask<TResponse>(IRequest<TResponse> request)
    {
        var (status, body) = await Post(request);
        if (status != 200) throw new InvalidOperationException($"{request.GetType().Name}: {status} {body}");
        return ProtocolJson.Read<TResponse>(body)!;
    }

    public async Task<CharacterDto> Profile() => (await Ask(new ProfileRequest())).Character;

    /// <summary>Begins a battle and wins it.</summary>
    public async Task<BattleCompleteResponse> Win(int chapter, int mission, BattleCompleteRequest result)
    {
        result.BattleId = (await Ask(new BattleBeginRequest { Chapter = chapter, Mission = mission })).BattleId;
        (result.Chapter, result.Mission) = (chapter, mission);
        return await Ask(result);
    }

    public void Dispose() => http.Dispose();
}
