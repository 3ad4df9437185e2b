using Newtonsoft.Json;
using Server.Http;
using Server.Storage;
using Shared.Json;
using Shared.Protocol;

namespace Server.OrvellId;

/// <summary>
/// The maker's account service, which knows nothing of the game. Every installation is a guest of it until its player signs in, by a code or by
/// an outside service. Each call is one transaction; a refusal is an answer like any other, so a wrong code stays counted.
/// </summary>
sealed class AccountService(ServerContext context, DateTime now, ServiceRequest request)
{
    public const string Path = LocalHost.AccountServicePath;

    static readonly (string Path, string Service, ServiceError Invalid)[] Providers =
    [
        ("facebook", OutsideAccount.Facebook, ServiceError.FacebookTokenNotValid),
        ("google", OutsideAccount.Google, ServiceError.GoogleTokenNotValid),
        ("googleplay", OutsideAccount.GooglePlay, ServiceError.GoogleTokenNotValid),
        ("apple", OutsideAccount.Apple, ServiceError.AppleTokenNotValid),
        ("gamecenter", OutsideAccount.GameCenter, ServiceError.AppleTokenNotValid),
    ];

    static readonly Dictionary<string, Func<AccountService, Answer>> Calls = ListCalls();

    readonly Database database = context.Database;
    readonly Users users = new(context.Database, now);
    readonly EmailCodes codes = new(context, now);

    public static bool Knows(string path) => Calls.ContainsKey(path);

    public static Answer Run(ServerContext context, string path, string body) =>
        context.Database.InTransaction(() => Calls[path](new AccountService(context, context.Now, Read(body))));

    static Dictionary<string, Func<AccountService, Answer>> ListCalls()
    {
        var calls = new Dictionary<string, Func<AccountService, Answer>>
        {
            ["init"] = service => service.Init(),
            ["me"] = service => service.Me(),
            ["auth"] = service => service.SendCode(),
            ["code"] = service => service.CheckCode(),
            ["logout"] = service => service.LogOut(),
            ["service-unlink"] = service => service.Unlink(),
        };
        foreach (var (path, type, invalid) in Providers)
        {
            calls[path] = service => service.WithProof(type, invalid, service.SignInWith);
            calls[$"{path}-link"] = service => service.WithProof(type, invalid, service.Link);
        }

        return calls.ToDictionary(call => $"{Path}v1/{call.Key}", call => call.Value);
    }

    /// <summary>Reads a request; one that can't be read counts as empty.</summary>
    static ServiceRequest Read(string body)
    {
        try
        {
            return ProtocolJson.Read<ServiceRequest>(body) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }

    static Answer Json(object answer, int status = 200) => Answer.Json(JsonConvert.SerializeObject(answer), status);

    static Answer Refuse(ServiceError error, string? message = null) => Json(new { code = (int)error, msg = message ?? error.ToString() }, 400);

    /// <summary>The start of the game waits for this answer, so it never fails.</summary>
    Answer Init()
    {
        if (users.FindSession(request.Token) is { } session)
            return Resume(session);

        var (id, token) = users.FindGuest(request.Token) is { } guest ? (guest, request.Token!) : users.AddGuest(request.DeviceId);
        return Describe(id, token, email: null);
    }

    Answer Me()
    {
        if (users.FindSession(request.Token) is { } session)
            return Resume(session);

        return users.FindByRecoveryToken(request.Token) is { } user ? SignIn(user) : Refuse(ServiceError.InvalidToken);
    }

    Answer SendCode()
    {
        if (EmailCodes.Normalize(request.Email) is not { } email)
            return Refuse(ServiceError.InvalidInput);
        if (codes.MinutesLocked(email) is { } minutes)
            return Refuse(ServiceError.TooManyWrongCodes, $"{minutes}");

        return Json(new { requestId = codes.Send(email, request.LinkToken) });
    }

    Answer CheckCode()
    {
        if (codes.Check(request.RequestId, request.Code, out var error, out var minutes) is not { } proved)
            return Refuse(error, minutes?.ToString());

        // A link that has become impossible meanwhile does not keep the owner of the address out.
        var user = users.FindOrAdd(proved.Email);
        if (database.TakeLinkOffer(proved.LinkOffer, now) is { } outside && WhyNotLink(user, outside) is null)
            AddLink(user, outside);
        return SignIn(user);
    }

    Answer LogOut()
    {
        if (users.FindSession(request.Token) is not { User: var user })
            return Refuse(ServiceError.InvalidToken);

        if (request.LogOutFromAllDevices)
            users.EndAllTokens(user);
        else
            users.EndToken(request.Token!);
        var (id, token) = users.AddGuest(request.DeviceId);
        return Json(new { recoveryToken = users.AddRecoveryToken(user), id, token });
    }

    Answer WithProof(string service, ServiceError invalid, Func<OutsideAccount, Answer> act)
    {
        var outside = service switch
        {
            OutsideAccount.Facebook => OutsideAccount.Verify(service, request.FacebookToken),
            OutsideAccount.GameCenter => OutsideAccount.Verify(service, request.TeamPlayerSignature?.Signature, request.TeamPlayerSignature?.PlayerId),
            _ => OutsideAccount.Verify(service, request.Code),
        };
        return outside is null ? Refuse(invalid) : act(outside);
    }

    Answer SignInWith(OutsideAccount outside) =>
        database.FindLinkedUser(outside) is { } user ? SignIn(user) : Json(new { linkToken = database.AddLinkOffer(outside, now) });

    Answer Link(OutsideAccount outside)
    {
        if (users.FindSession(request.Token) is not { User: var user })
            return Refuse(ServiceError.InvalidToken);
        if (WhyNotLink(user, outside) is { } error)
            return Refuse(error);

        AddLink(user, outside);
        return Json(database.ReadLinks(user).Single(link => link.type == outside.Service));
    }

    Answer Unlink()
    {
        if (users.FindSession(request.Token) is not { User: var user })
            return Refuse(ServiceError.InvalidToken);

        database.RemoveLink(user, request.Type, request.ServiceId);
        users.MarkChanged(user);
        return Json(new { });
    }

    ServiceError? WhyNotLink(long user, OutsideAccount outside) => database.FindLinkedUser(outside) switch
    {
        null when database.ReadLinks(user).Exists(link => link.type == outside.Service) => ServiceError.AnotherServiceAccountLinked,
        { } owner when owner != user => ServiceError.LinkedToAnotherUser,
        _ => null,
    };

    void AddLink(long user, OutsideAccount outside)
    {
        database.AddLink(user, outside);
        users.MarkChanged(user);
    }

    Answer SignIn(long user) => Describe(user, users.AddToken(user), users.EmailOf(user));

    /// <summary>A device that already has the account's latest state is not sent it again.</summary>
    Answer Resume(Session session)
    {
        users.Renew(request.Token!);
        return session.IsUpToDate && !request.ForceReturn
            ? Json(new { id = session.User, token = request.Token, cached = true, isRegistered = true })
            : Describe(session.User, request.Token!, users.EmailOf(session.User));
    }

    /// <summary>A guest has no address.</summary>
    Answer Describe(long id, string token, string? email) => Json(new
    {
        id,
        applicationId = request.ApplicationId,
        token,
        email,
        applications = Applications.Describe(context.Address, isRegistered: email is not null),
        links = database.ReadLinks(id),
        cached = false,
        isRegistered = email is not null,
    });
}
