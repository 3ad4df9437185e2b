using System.Collections;
using Newtonsoft.Json;
using Server.Players;
using Shared.Json;
using Shared.Protocol.Lobby;

namespace Server.Http;

/// <summary>One address with the request that is sent to it.</summary>
abstract record Route(string Path, Type Request)
{
    const int MaxListLength = 1000, MaxBodySize = 1 << 20, MaxResultSize = 16 << 20;

    /// <summary>A battle's result is never refused: it would stay first in the client's queue for ever. Its handler ignores what is too much.</summary>
    readonly bool isBattleResult = Request.IsAssignableTo(typeof(BattleCompleteRequest));

    /// <summary>In bytes. A longer body is refused.</summary>
    public int LongestBody => isBattleResult ? MaxResultSize : MaxBodySize;

    /// <summary>The request record; a body that isn't one is refused.</summary>
    public object Read(string body)
    {
        try
        {
            if (ProtocolJson.Read(body, Request) is { } request && !HasOverlongList(request))
                return request;
        }
        catch (JsonException)
        {
            // The reader's message may quote a secret, so it is told to nobody.
        }

        throw new Refusal(ErrorCode.UnknownError);
    }

    bool HasOverlongList(object request) =>
        !isBattleResult && Request.GetProperties().Any(property => property.GetValue(request) is ICollection { Count: > MaxListLength });
}

/// <summary>Anyone may call it; a token that comes along is ignored.</summary>
sealed record OpenRoute(string Path, Type Request, Func<UnitOfWork, object, object> Handler) : Route(Path, Request);

/// <summary>The token alone says who calls.</summary>
sealed record PlayerRoute(string Path, Type Request, Func<Player, object, object> Handler) : Route(Path, Request)
{
    /// <summary>A call of clans, chat or competitions, which a banned character may not make.</summary>
    public bool IsSocial { get; } = Path.Split('/').Any(part => part is "clans" or "chat" or "pvp" or "ladder");
}
