using System.Net.Http;
using System.Reflection;
using System.Text;
using Shared.Json;
using Shared.Protocol;
using Shared.Protocol.Identity;
using Shared.Protocol.Lobby;
using Shared.Types.Dtos;

namespace Server.Tests;

/// <summary>Speaks to a server over HTTP, as any program could.</summary>
sealed class Caller(string address) : IDisposable
{
    public HttpClient Http { get; } = new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new(address), Timeout = TimeSpan.FromMinutes(1) };
    public string? Token { get; set; }

    /// <summary>The id of the next calls, which makes them resends; empty for none. While it is null each call gets its own.</summary>
    public string? CallId { get; set; }

    public RegistrationResponse Account { get; private set; } = new();

    /// <summary>Sees each successful answer, as record and as text.</summary>
    public Action<object, string>? OnAnswer { get; set; }

    public static async Task<Caller> Join(string address, string device = "a device")
    {
        var caller = new Caller(address);
        caller.Account = await caller.Ask(new RegistrationRequest { DeviceId = device });
        await caller.SignIn();
        return caller;
    }

    public static string AddressOf(Type request) => request.GetCustomAttribute<HttpCallAttribute>()!.Address;

    public async Task<AuthenticationResponse> SignIn(GuestAuthenticationRequest? request = null)
    {
        request ??= new();
        request.AccountId = Account.AccountId;
        request.Secret = Account.Secret;
        var answer = await Ask(request);
        Token = answer.AccessToken;
        return answer;
    }

    /// <summary>The status and the body, whatever they are.</summary>
    public Task<(int Status, string Body)> Post(object request) => Post(AddressOf(request.GetType()), ProtocolJson.Write(request));

    public async Task<(int Status, string Body)> Post(string path, string body, string contentType = "application/json")
    {
        using var message = new HttpRequestMessage(System.Net.Http.HttpMethod.Post, path) { Content = new StringContent(body, Encoding.UTF8, contentType) };
        if (Token is not null)
            message.Headers.Authorization = new("Bearer", Token);
        if (CallId != "")
            message.Headers.Add(ClientHeaders.CallId, CallId ?? $"{Guid.NewGuid():N}");
        using var answer = await Http.SendAsync(message);
        return ((int)answer.StatusCode, await answer.Content.ReadAsStringAsync());
    }

    /// <summary>Throws unless the call succeeds.</summary>
    public async Task<TResponse> Ask<TResponse>(IRequest<TResponse> request)
    {
        var (status, body) = await Post(request);
        if (status != 200)
            throw new InvalidOperationException($"{request.GetType().Name}: {status} {ProtocolJson.Read<ErrorResponse>(body)?.Code}");

        var answer = ProtocolJson.Read<TResponse>(body)!;
        OnAnswer?.Invoke(answer, body);
        return answer;
    }

    public async Task<CharacterDto> Profile() => (await Ask(new ProfileRequest())).Character;

    /// <summary>Begins a battle, in the first mission unless the result names another, and tells its result.</summary>
    public async Task<BattleCompleteResponse> Fight(BattleCompleteRequest result)
    {
        if (result.Chapter == 0)
            (result.Chapter, result.Mission) = (1, 1);
        result.BattleId = (await Ask(new BattleBeginRequest { Chapter = result.Chapter, Mission = result.Mission })).BattleId;
        return await Ask(result);
    }

    public void Dispose() => Http.Dispose();
}
